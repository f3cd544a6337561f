/*
 * Fills the leaves of the story book and passes their buttons on to the controller. A story leaf
 * gets its data in Init, then OnShown sets it up for the reader; a challenge leaf the player has
 * yet to finish also gets Setup, which polls the machine's download and then offers the start
 * button. The finish page works apart from these: Setup stores the prize, Collect asks the
 * controller, and OnCollected pays once the server has agreed. The difficulty panel fills its
 * entries by position, and its names serve the finish page too.
 */
#include "features/story/StoryPages.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/story/VoraBookController.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "shell/packages/CacheManager.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/Utils.h"

namespace VoraStoryBook {

REGISTER_COMPONENT(VoraStoryPageMono);
REGISTER_COMPONENT(VoraBookMainChapterPage);
REGISTER_COMPONENT(VoraStoryChallengePage);
REGISTER_COMPONENT(VoraBookFinishPage);
REGISTER_COMPONENT(VoraBookDifficultyPanel);

namespace {

// Leaves the image as it is when there is no image or no entry for the index, so callers may pass
// an index from the server unchecked. std::ssize is signed, which keeps a negative index from
// comparing as a huge number.
void ShowEntry(const Ref<Image>& image, const std::vector<SpritePtr>& pictures, int index) {
  if (image && index >= 0 && index < std::ssize(pictures)) image->SetSprite(pictures[index]);
}

}  // namespace

// ---- Every page

void VoraStoryPageMono::Init(const Ref<VoraBookController>& book, const VoraStoryPage& page) {
  controller = book;
  pageServerID = page.pageId;
  pageChapter = page.chapter;
  pageType = PageTypeOf(page.pageType);
  // Without client data the text stays empty, and OnShown then never starts the typewriter.
  if (page.clientData) pageTxt = page.clientData->pageText;
  SetupSprites();
}

void VoraStoryPageMono::SetupSprites() {
  if (chapterTitle) chapterTitle->Set(Format("CHAPTER {0}", pageChapter));
  ShowOfChapter(chapterIcon, chapterIcons);
}

// Can run twice for one page: when it is made, and again when the cover opens. With the cover shut
// it types nothing, so the text starts when the reader can see it.
void VoraStoryPageMono::OnShown() {
  if (textWriter && !pageTxt.empty() && !controller->IsCoverShut()) textWriter->RunTyper(pageTxt);
}

// A null picture, which the controller gives for a page without one, keeps the image already on
// the leaf.
void VoraStoryPageMono::SetNextPageImgType(const SpritePtr& picture) {
  if (storyImg && picture) storyImg->SetSprite(picture);
}

void VoraStoryPageMono::ShowOfChapter(const Ref<Image>& image, const std::vector<SpritePtr>& pictures) const {
  // Chapters count from 1 and pictures from 0: chapter 3 shows entry 2, and chapter 0 gives -1,
  // which shows nothing new.
  ShowEntry(image, pictures, pageChapter - 1);
}

// The page the server stands on is not old. With the server on page 5, page 4 is old and page 5 is
// not.
bool VoraStoryPageMono::GetIsOldChapterState() const {
  return pageServerID < controller->GetCurrentServerId();
}

void VoraStoryPageMono::OnClick_Next() {
  // The first press during typing completes the text, and the next press turns the page.
  if (textWriter && textWriter->currentlyTyping) return textWriter->SkipToFullText();
  controller->OnClick_Next();
}

void VoraStoryPageMono::OnClick_Back() {
  controller->OnClick_Back();
}

// Does not call the base version, so a chapter's title leaf runs no typewriter. It runs after
// SetNextPageImgType and so its chapter picture replaces the page's one. The first chapter has no
// way back.
void VoraBookMainChapterPage::OnShown() {
  ShowOfChapter(storyImg, chapter);
  backBtn->SetActive(GetPageChapter() > 1);
}

// ---- A challenge

void VoraStoryChallengePage::OnShown() {
  // A challenge still to be played cannot be paged past. An old one gets its next button back and
  // loses what belongs to starting and downloading.
  TurnOnNextBtn(GetIsOldChapterState());
  if (!GetIsOldChapterState()) return;
  prizeText->Set("COMPLETED");
  prizeCaption->SetActive(false);
  startBtn->SetActive(false);
  downloadIndicator->SetActive(false);
}

// After a failed download the start button is offered too: the machine's tile then tries again.
void VoraStoryChallengePage::Setup(std::int64_t prize, int gameId) {
  prizeText->Set(ToText(prize, "N0"));
  storyImg->SetSprite(LobbySlotIcons::GetSlotIconSprite(gameId));
  auto machine = LobbyStage::GetSlotDataById(std::to_string(gameId));
  auto cache = World::FindFirst<CacheManager>();
  // With no machine, no bundle or no cache there is nothing to poll, so the start button is
  // offered at once.
  if (!machine || !machine->sceneBundle || !cache) return FinishedDownloadingSlotInBackground();
  auto package = machine->sceneBundle;
  downloadIndicator->Get<FadeGroup>()->SetAlpha(0);
  Tween::Fade(downloadIndicator->Get<FadeGroup>(), 1, 0.4);
  // Ends the poll of an earlier Setup, so that two never write to the same indicator.
  _download.Kill();
  _download = Every({.every = 0.1}, this, [this, cache, package] {
    bool isThere = cache->IsScenesOnCache(package) == ASSET_BUNDLE_DOWNLOAD_STATUS::COMPLETE;
    float progress = cache->GetDownloadProgress(package->slotHash);
    // Negative progress counts as the end of the download just as a finished one does, otherwise
    // the poll would run on and the start button would never come.
    isThere || progress < 0 ? FinishedDownloadingSlotInBackground() : UpdateDownloadProgress(progress);
  });
  cache->PreloadSlotBundle(package);  // its tile may be fetching it already
}

void VoraStoryChallengePage::UpdateDownloadProgress(float progress) {
  // The cast cuts off the fraction: 0.456 shows as 45%, and 100% appears only at a full 1.
  PrecentText->Set(Format("{0}%", static_cast<int>(progress * 100)));
  fillAmount->SetFill(progress);
}

void VoraStoryChallengePage::FinishedDownloadingSlotInBackground() {
  log::logMsg(LogLevel::Log, "!----------Slot in background have finished downloading----------!");
  _download.Kill();
  // The lambda holds the indicator itself rather than the page, and hides it only once the fade is
  // over. The start button below does not wait for that.
  Tween::Fade(downloadIndicator->Get<FadeGroup>(), 0, 0.3).OnDone([sign = downloadIndicator] {
    sign->SetActive(false);
  });
  startBtn->SetActive(true);
}

void VoraStoryChallengePage::OnClick_RewatchStory() {
  controller->OnClick_RewatchStory();
}

void VoraStoryChallengePage::OnClick_StartGame() {
  controller->OnClick_StartMission();
}

// ---- The end

void VoraBookFinishPage::Setup(std::int64_t prize, int difficulty) {
  winAmount = prize;
  // The controller looks at this active state when the cover opens, to decide whether to
  // celebrate.
  GetObject().SetActive(true);
  scratchCardsIcon->SetActive(difficulty == static_cast<int>(VoraStoryDiffucltyTypes::HARD));
  diffucltyName->Set(VoraBookDifficultyPanel::GetDiffucltyName(difficulty));
  ShowEntry(diffucltyIcon, diffucltySprites, difficulty);
  ShowEntry(storyBadage, voraBadgesSprites, difficulty);
  ShowEntry(prizeIcon, prizeIconsSprites, difficulty);
  ShowEntry(waitingInInboxIcon, waitingInInboxSprites, difficulty);
}

void VoraBookFinishPage::CountPrize() {
  // Uses the amount stored by Setup, so Setup has to come first.
  Utils::TweenTextEffect(prizeText, winAmount, 1.5f);
}

// Pays nothing yet. The controller sends the request, and the coins move in OnCollected.
void VoraBookFinishPage::OnClick_Collect() {
  GetInParents<VoraBookController>()->CollectFinishPage();
}

// Called after the server reports success. The coins take their order from the server's answer,
// and the badge is added only if the answer brings one.
void VoraBookFinishPage::OnCollected(const VoraAdvanceNextToPage& end) {
  if (auto& badge = end.advanceNextPageResponse.addedBadge) GameState::user->AddBadge(*badge);
  New<SetVoraCoinsCommand>()
      ->WithDeltaVoraCoins(winAmount)
      .Of(end.answerOrder)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(collectButton->GetObject()))
      .Execute();
  // Keeps the book open for 1.5 seconds, so the flying coins have time to be seen before the page
  // goes.
  After(1.5, this, [this] { GetInParents<VoraBookController>()->UnloadAndDestroy(); });
}

// ---- The beginning

void VoraBookDifficultyPanel::Set(const std::vector<VoraStoryDifficulty>& difficulties) {
  // Entries and difficulties are matched by position, so with differing counts the panel is left
  // untouched rather than half filled.
  if (difficulties.size() != voraStoryDiffuclty.size()) return;
  for (size_t i = 0; i < difficulties.size(); ++i) {
    auto& entry = voraStoryDiffuclty[i];
    entry.DiffucltyText->Set(GetDiffucltyName(difficulties[i].difficulty));
    entry.PrizeText->Set("$" + ToText(difficulties[i].rewardOnComplete, "N0"));
    entry.LockedObj->SetActive(!difficulties[i].enable);
    entry.Btn->SetInteractable(difficulties[i].enable);
  }
}

// Gives an empty text outside the known range: 1 is "MEDIUM", while 3 and -1 are "".
std::string VoraBookDifficultyPanel::GetDiffucltyName(int difficulty) {
  constexpr std::array Names{"EASY", "MEDIUM", "HARD"};
  return difficulty >= 0 && difficulty < std::ssize(Names) ? Names[difficulty] : "";
}

}  // namespace VoraStoryBook
