// The leaves of the story book. Each covers the whole open book.
#pragma once

#include "engine/content/Designed.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/story/StoryRecords.h"
#include "ui/widgets/TextWriterEffect.h"

namespace VoraStoryBook {

// A forward declaration is enough for the references below; the source includes the full type to
// call it.
class VoraBookController;

// The base of the story leaves. Init must come before OnShown and before the buttons are used,
// because these go through the controller that Init stores.
class VoraStoryPageMono : public Designed {
 public:
  void Init(const Ref<VoraBookController>& book, const VoraStoryPage& page);
  // May be called more than once for the same page, so an override has to set a state rather than
  // add to one.
  virtual void OnShown();
  void SetNextPageImgType(const SpritePtr& picture);
  // Uses nextBtn without a check, so a leaf on which this is called needs that button in its
  // content.
  void TurnOnNextBtn(bool state = true) { nextBtn->SetActive(state); }
  int GetPageID() const { return pageServerID; }
  int GetPageChapter() const { return pageChapter; }
  VoraStoryPageTypes GetPageType() const { return pageType; }
  bool GetIsOldChapterState() const;

  void OnClick_Next();
  void OnClick_Back();

 protected:
  void ShowOfChapter(const Ref<Image>& image, const std::vector<SpritePtr>& pictures) const;

  Ref<Object> nextBtn, backBtn;
  Ref<Image> storyImg, chapterIcon;
  Ref<Text> chapterTitle;
  Ref<TextWriterEffect> textWriter;
  std::vector<SpritePtr> chapterIcons;
  // Empty until Init. GetIsOldChapterState, OnShown and the click handlers rely on it.
  Ref<VoraBookController> controller;

 private:
  void SetupSprites();
  int pageServerID = 0, pageChapter = 0;
  VoraStoryPageTypes pageType = VoraStoryPageTypes::NEXT;
  std::string pageTxt;
  // Reflection sees the handlers as public and the widgets as protected members. The page's ID,
  // type and text are not listed, as they come from the server's record in Init.
  BOOST_DESCRIBE_CLASS(VoraStoryPageMono, (Designed), (OnClick_Next, OnClick_Back),
                       (nextBtn, backBtn, storyImg, chapterIcon, chapterTitle, textWriter, chapterIcons), ())
};

// The title leaf of a chapter, chosen by a flag in the page's client data rather than by its page
// type.
class VoraBookMainChapterPage : public VoraStoryPageMono {
 public:
  void OnShown() override;

 private:
  std::vector<SpritePtr> chapter;
  BOOST_DESCRIBE_CLASS(VoraBookMainChapterPage, (VoraStoryPageMono), (), (), (chapter))
};

// A leaf with two faces: a finished challenge reads as completed and lets the reader go on, while
// the current one shows its prize and the machine's download. Setup is called for the current one
// only, after OnShown.
class VoraStoryChallengePage : public VoraStoryPageMono {
 public:
  void OnShown() override;
  void Setup(std::int64_t prize, int gameId);  // fetches the machine, and then offers to start
  void UpdateDownloadProgress(float progress);
  void FinishedDownloadingSlotInBackground();
  void OnClick_RewatchStory();
  void OnClick_StartGame();

 private:
  Ref<Text> prizeText, PrecentText;
  Ref<Object> prizeCaption, startBtn, downloadIndicator;
  Ref<Image> fillAmount;
  // The repeating poll of the download. It is held here so that the end of the download, or
  // another Setup, can stop it.
  Job _download;
  BOOST_DESCRIBE_CLASS(VoraStoryChallengePage, (VoraStoryPageMono), (OnClick_RewatchStory, OnClick_StartGame), (),
                       (prizeText, prizeCaption, PrecentText, startBtn, downloadIndicator, fillAmount))
};

// Not a story leaf: it has no page ID and is not made from a page record. The controller keeps one
// and turns to it, while the last story page stays its shown page.
class VoraBookFinishPage : public Designed {
 public:
  void Setup(std::int64_t prize, int difficulty);
  void CountPrize();
  void OnClick_Collect();
  void OnCollected(const VoraAdvanceNextToPage& end);

 private:
  Ref<Button> collectButton;
  Ref<Image> storyBadage, diffucltyIcon, prizeIcon, waitingInInboxIcon;
  Ref<Text> prizeText, diffucltyName;
  Ref<Object> scratchCardsIcon;
  // One for each difficulty.
  std::vector<SpritePtr> diffucltySprites, voraBadgesSprites, waitingInInboxSprites, prizeIconsSprites;
  // Set by Setup and used twice, for the count on the page and for the coins added on collecting,
  // so the two agree.
  std::int64_t winAmount = 0;
  BOOST_DESCRIBE_CLASS(VoraBookFinishPage, (Designed), (OnClick_Collect), (),
                       (collectButton, storyBadage, diffucltyIcon, prizeIcon, waitingInInboxIcon, prizeText,
                        diffucltyName, scratchCardsIcon, diffucltySprites, voraBadgesSprites, waitingInInboxSprites,
                        prizeIconsSprites))
};

struct VoraStoryDiffuclty {
  Ref<Button> Btn;
  Ref<Text> DiffucltyText, PrizeText;
  Ref<Object> LockedObj;
  BOOST_DESCRIBE_CLASS(VoraStoryDiffuclty, (), (Btn, DiffucltyText, PrizeText, LockedObj), (), ())
};

// Shows the choice of difficulty. A locked one keeps its name and prize visible, but its button
// cannot be pressed.
class VoraBookDifficultyPanel : public Designed {
 public:
  void Set(const std::vector<VoraStoryDifficulty>& difficulties);
  // Static, because the finish page and the controller's log need the names without a panel.
  static std::string GetDiffucltyName(int difficulty);

 private:
  // The position is the difficulty's place in the server's list, and Set fills nothing unless both
  // have the same length.
  std::vector<VoraStoryDiffuclty> voraStoryDiffuclty;
  BOOST_DESCRIBE_CLASS(VoraBookDifficultyPanel, (Designed), (), (), (voraStoryDiffuclty))
};

}  // namespace VoraStoryBook
