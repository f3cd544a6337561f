/*
 * Builds a page from its collection's record and runs what happens when the page comes to the
 * front. BeginSequence gathers the unseen stamps and works out the timing; a complete collection
 * that is not yet shown as such is first sent for scoring, and the page turns when the answer
 * arrives. Both ways meet in doPostCompletionLogic, which starts the turn, the reveals and the
 * celebration on timers. _sequence carries the plan from one step to the next, so its times must
 * be set before the request goes out.
 */
#include "features/albums/screens/AlbumStampCollection.h"

#include "core/NumberText.h"
#include "core/OfLogin.h"
#include "core/log.h"
#include "engine/basics/Color.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/records/EnumNames.h"
#include "engine/records/Record.h"
#include "engine/widgets/Layout.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/StampCollectionService.h"
#include "features/albums/screens/AlbumController.h"
#include "features/albums/screens/AlbumStamp.h"
#include "features/albums/screens/StampAlbumMainScreen.h"
#include "kit/AskUntilAnswered.h"
#include "network/httpAPICommand.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/prizes/StampRules.h"
#include "records/player/BalanceRecords.h"
#include "screens/ConnectionPopups.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(AlbumStampCollection);
REGISTER_RECORD(AlbumStampCollection::DisplayedStampsResponse);

namespace {
constexpr float SecondsUntilUpright = 0.38f;  // half a turn: from then on the new page lies on top
}

// ---- What it shows

void AlbumStampCollection::SetCollection(AlbumController& controller, const Collection& collection,
                                         const Ref<Object>& stampLayout) {
  albumController = controller;
  _collection = collection;
  // Copied once for the page's life, though SetCollection runs for each new answer; MakeStamps
  // empties and refills the same layout.
  if (!_layoutObject) _layoutObject = Object::Copy(stampLayout, RightSideLayoutContainer);
  // What this page has already celebrated stays shown even if a new answer still says completed
  // but not collected. A fresh page starts with false, so the same record leaves it to be scored
  // and celebrated.
  isShownCompleted = collection->completed && (collection->collected || isShownCompleted);
  isCompleted = collection->WaitsForScore();

  CompletionParticles->SetActive(collection->completed);
  // A refresh in the middle of a celebration must not switch to the claimed look early; the
  // _celebration timer does that.
  ToggleCompletionObjects(isShownCompleted && !IsCelebrating());
  ShowReward();
  ShowLogoAndColor();
  MakeStamps();
  CheckForStampsDuplications();
  ConvertDuplicationButton->OnPress.AddOnly(
      this, [this] { albumController->onConvertAllClickHandler(ConvertDuplicationButton, GetCollectionID()); });
}

void AlbumStampCollection::ShowReward() {
  bool isShort = _collection->isSticky && _collection->totalWin >= 1;
  for (auto& label : CoinsAmountText)
    label->Set(isShort ? Utils::ToNumberFormatted(_collection->totalWin, 2)
                       : AlbumHelp::PrizeText(_collection->totalWin, _collection->totalWinStr));
}

void AlbumStampCollection::ShowLogoAndColor() {
  auto logo = StampCollectionService::Instance().IconOf(_collection->logoFileName);
  if (!logo) log::Error("AlbumStampCollection: Missing sprite name '" + _collection->logoFileName + "' for stamp!");
  CollectionLogo->SetSprite(logo);
  // The fallback is parsed and dereferenced on each call, even if reColorHex is good, so that
  // literal has to remain a colour ParseColor accepts.
  Color color = ParseColor(_collection->reColorHex).value_or(*ParseColor("#57320E"));
  for (auto& image : ReColorImages) image->color = color;
  for (auto& label : ReColorTexts) label->color = color;
}

void AlbumStampCollection::MakeStamps() {
  _layoutObject->DestroyChildren();
  collectionStamps.clear();
  for (auto& stamp : _collection->stamps) {
    bool isDiamond = StampRules::GetStampRarityType(stamp->stampType) == StampType::Diamond;
    auto view = Object::Copy(isDiamond ? _diamondStampPrefab : _regularStampPrefab, _layoutObject);
    // One bad stamp doesn't cost the page the others: its view is hidden and stays out of
    // collectionStamps, so reveals, genie and button toggles pass it by.
    try {
      view->SetStamp(stamp, {albumController.Get(), &AlbumController::onStampClickHandler});
      collectionStamps.push_back(view);
    } catch (const std::exception& error) {
      log::Error("{0}: Error initializing stamps containers with stamp's data! ex -> {1}", "AlbumStampCollection",
                 ExceptionText(error));
      view->GetObject().SetActive(false);
    }
  }
  // More rows than there is room for make all of them smaller.
  float rows = _layoutObject->Get<Layout>()->NeededSize().y;
  // With 600 of height and 800 needed the scale is 0.75; with 400 needed the ratio is 1.5 and the
  // cap keeps it at 1. An empty layout that needs 0 divides to infinity and also ends at 1.
  _layoutObject->place.SetLocalScale(std::min(1.f, RightSideLayoutContainer->place.Height() / rows));
}

void AlbumStampCollection::CheckForStampsDuplications() {
  int duplicates = _collection->CountDuplicates();
  // The main screen's data is consulted only when the claw is switched on; with it off, having
  // duplicates is enough.
  bool canConvert =
      !AlbumHelp::IsClawSwitchedOn() || albumController->GetMainScreenController()->GetData()->CanUseClaw();
  // The parent of the first label is what appears or vanishes, so the list needs at least one
  // entry: at(0) throws on an empty one.
  AmountOfStampsText.at(0)->GetObject().Parent()->SetActive(duplicates > 0 && canConvert);
  for (auto& label : AmountOfStampsText) label->Set(ToText(duplicates, "N0"));
}

void AlbumStampCollection::ToggleButtonsInteraction(bool areOn) {
  ConvertDuplicationButton->SetInteractable(areOn);
  for (auto& stamp : collectionStamps) stamp->GetButton()->SetInteractable(areOn);
}

// ---- Coming to the front

void AlbumStampCollection::BeginSequence(PageSequence sequence, float pause) {
  _sequence = std::move(sequence);
  // Set before either branch below, because SecondsToCelebration reads it, both for the coins and
  // for the celebration.
  _sequence.revealSeconds = CheckForNewStampsAnimation() + pause;
  if (!IsNeedToBeCollected() || albumController->IsWildGenieMode()) return doPostCompletionLogic();
  // A value above 0 makes IsCelebrating true while the answer is awaited, so a refresh in between
  // leaves the reward unclaimed on screen.
  _sequence.completionSeconds = Utils::GetAnimationDuration(CompletionAnimator, "Collection_Completed_Intro") + 1;
  PostCompletedCollectionDataToServer();
}

void AlbumStampCollection::doPostCompletionLogic() {
  // Must be read before the exchange empties _sequence: with 3 seconds of reveals it gives 3.2,
  // afterwards it would give 0.2.
  float untilCelebration = SecondsToCelebration();
  auto sequence = std::exchange(_sequence, {});
  // A page that is reopened while still turning away has a pending hide from ClosePage, which
  // would switch it off in full view.
  _hiding.Kill();
  GetObject().SetActive(true);
  DoStampCollectAnimation();
  sequence.onStart();
  if (sequence.completionSeconds > 0) doCollectionCompletedAnimation(untilCelebration);
  float turning = SetPageAnimator(sequence.turn);
  After(SecondsUntilUpright, this, [this] { GetObject().MoveLast(); });
  // The three lengths are added up, so the end is reported after the reveals, the turn and any
  // celebration. The page's own onEnd runs before the shared event.
  After(sequence.revealSeconds + turning + sequence.completionSeconds, this, [onEnd = sequence.onEnd] {
    onEnd();
    OnFinishedPageAnimationSequence();
  });
}

void AlbumStampCollection::ClosePage(bool isForward) {
  float turning = SetPageAnimator(isForward ? PageState::NextOutro : PageState::BackOutro);
  _hiding = After(turning, this, [this] { GetObject().SetActive(false); });
}

float AlbumStampCollection::SetPageAnimator(PageState turn) {
  if (turn == PageState::NONE) return 0;
  PageAnimator->SetTrigger(NameOf(turn));
  // The length of this one clip stands for all four turns, so a page going out and a page coming
  // in are timed alike.
  return Utils::GetAnimationDuration(PageAnimator, "PageTurn_Next_Intro");
}

// ---- New stamps

float AlbumStampCollection::CheckForNewStampsAnimation() {
  newStampsList.clear();
  std::vector<int> ids;
  for (auto& stamp : collectionStamps) {
    if (!stamp->IsDisplayed()) continue;
    newStampsList.push_back(stamp);
    ids.push_back(stamp->GetStampID());
  }
  if (ids.empty()) return 0;
  // The stamps are reported as seen here, before their reveal has played; closing the album
  // halfway doesn't hold the report back.
  SendDisplayedStampsIDsToServer(ids);
  // For 3 new stamps and an intro of 1.5 seconds this gives 1.5 + 0.9 + 1 = 3.4. The first stamp's
  // intro stands for the others' too, and front() exists because ids is not empty.
  return collectionStamps.front()->GetCollectAnimationDuration() +
         STAMP_DELAY_ANIMATION_TIME * static_cast<float>(ids.size()) + 1;
}

void AlbumStampCollection::DoStampCollectAnimation() {
  repeatJob.Kill();
  if (newStampsList.empty()) return;
  // Stamps start one by one: three of them at 1, 1.3 and 1.6 seconds. Each run takes the front
  // entry off the list.
  repeatJob = Every({.every = STAMP_DELAY_ANIMATION_TIME, .first = 1, .times = static_cast<int>(newStampsList.size())},
                    this, [this] {
                      if (newStampsList.empty()) return;
                      // The Ref is tested because MakeStamps may have destroyed this view since
                      // the list was filled.
                      if (auto stamp = newStampsList.front()) stamp->PlayCollectAnimation();
                      newStampsList.erase(newStampsList.begin());
                    });
}

const char* AlbumStampCollection::SeenEndpoint() const {
  return httpAPICommand::SET_STAMPS_IS_DISPLAYED;
}

void AlbumStampCollection::SendDisplayedStampsIDsToServer(std::vector<int> stampIds) const {
  auto body = std::make_shared<DisplayedStampsResponse>();
  body->stampIds = std::move(stampIds);
  // The body and the endpoint are captured by value, so a repeat sends the same ids without asking
  // the page for anything.
  AskUntilAnswered({PresentLogin::Get(), [body, endpoint = SeenEndpoint()](Action<> onFailed) {
                      HttpProvider::PostData<convertableObjects>(endpoint, body, http::requestType::Regular, true)
                          ->disableNetworkPopup()
                          ->onNetworkError([onFailed](auto) { onFailed(); })
                          ->Send();
                    }});
}

// ---- A complete collection

void AlbumStampCollection::PostCompletedCollectionDataToServer() {
  // The wait is worked out now and kept in the lambda, so that paying needs neither the page nor
  // its _sequence.
  Score<objectLogic::VoraCoinsWin>(httpAPICommand::SCORE_STAMPS_COLLECTION, [wait = SecondsToCelebration()](auto& win) {
    ShowCoins(wait, win.totalVoraCoins, win.voraCoinsStr);
  });
}

void AlbumStampCollection::ShowCoins(float wait, std::int64_t total, const std::string& totalText) {
  // Tied to the login instead of the page, and [=] copies the text itself, so the coins still show
  // when the page and the answer are gone.
  After(wait, nullptr, {PresentLogin::Get(), [=] {
                          New<SetVoraCoinsCommand>()->WithVoraCoinsStr(totalText).WithTotalVoraCoins(total).Execute();
                        }});
}

void AlbumStampCollection::collectionCompletedResponse(const std::string& problem) {
  using Type = StampAlbumMainScreen::CollectionType;
  if (!problem.empty()) {
    log::Error("{0}: Error completing collection ID -> {1} | Error -> {2}", ClassNameOf(*this), GetCollectionID(),
               problem);
    albumController->ClosePopup(false);
    return UIlogic::TellOfRefusal();
  }
  if (auto& main = albumController->GetMainScreenController())
    main->UpdateCollectionDataAsCompleted(GetCollectionID(), _collection->isSticky ? Type::Glossy : Type::Regular);
  // Set before the sequence goes on: from here IsNeedToBeCollected is false, and coming to the
  // front again doesn't score the collection twice.
  isShownCompleted = true;
  doPostCompletionLogic();
}

void AlbumStampCollection::doCollectionCompletedAnimation(float delay) {
  After(delay, this, [this] {
    CompletionAnimator->SetTrigger(COMPLETION);
    CompletionParticles->SetActive(true);
    CoinsParticles->SetActive(true);
    PlayEffect(CollectionCompletedSound);
    PlayEffect(CollectionCompletedCoinsSound, 0.5f);
  });
  // Kept as a job so that IsCelebrating stays true from now until the claimed look replaces the
  // offer, 3 seconds after the effects start.
  _celebration = After(delay + 3, this, [this] {
    ToggleCompletionObjects(true);
    CoinsParticles->SetActive(false);
  });
}

void AlbumStampCollection::ToggleCompletionObjects(bool isShown) {
  HeadlineText->Set(isShown ? "REWARD CLAIMED" : "COMPLETE TO WIN");
  for (auto& each : CompletedObjects) each->SetActive(isShown);
  for (auto& each : TurnOffObjects) each->SetActive(!isShown);
}

// ---- The genie

void AlbumStampCollection::SetStampsLogicForWildGenie(bool isAlbumCompleted, WildGenieType genie) {
  for (auto& stamp : collectionStamps)
    isAlbumCompleted ? stamp->SetAsGenieReplaceableStamp() : stamp->WithGenieType(genie).SetAsGenieDisabledStamp();
}

void AlbumStampCollection::EndGenieState() {
  for (auto& stamp : collectionStamps) stamp->setStampButtonPostWildGenie();
  CheckForStampsDuplications();  // in a complete album the wish was for one more
}

void AlbumStampCollection::CompleteByWish(Action<> onEnd) {
  // Also written to the record, not just to the page. Scoring is then called directly, since
  // BeginSequence would skip it in genie mode. With no reveals planned, the celebration follows
  // 0.2 seconds after the answer is handled.
  isCompleted = _collection->completed = true;
  _sequence = {.onEnd = std::move(onEnd),
               .completionSeconds = Utils::GetAnimationDuration(CompletionAnimator, "Collection_Completed_Intro")};
  PostCompletedCollectionDataToServer();
}
