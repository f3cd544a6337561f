/*
 * Draws the glossy collections with their prizes and countdowns, and collects what a completed one
 * has won. The card fills itself in SetButton; the page is filled by SetGlossyData, which the book
 * calls after each turn of the page and each refresh of the album. Both use
 * GlossyAvailablePrize::Fill for the prizes and ShowCountdown for the end date. The tutorial at
 * the end points its light at a card and finds a new one when the album is refreshed.
 */
#include "features/albums/screens/GlossyCollections.h"

#include "core/ConstPlayerPrefs.h"
#include "core/NumberText.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/basics/DateTime.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Spotlight.h"
#include "engine/platform/Preferences.h"
#include "engine/records/Record.h"
#include "features/albums/screens/StampAlbumMainScreen.h"
#include "network/httpAPICommand.h"
#include "player/balance/PrizeMessageService.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/Money.h"
#include "records/albums/AlbumRecords.h"
#include "records/prizes/PrizeRecords.h"

REGISTER_COMPONENT(GlossyAvailablePrize);
REGISTER_COMPONENT(StampsCollectionGlossyButton);
REGISTER_COMPONENT(GlossyStampCollection);
REGISTER_COMPONENT(GlossyAlbumController);
REGISTER_COMPONENT(GlossyCollection_Tutorial);
REGISTER_RECORD(GlossyStampCollection::StickyStampCollectionResponse);
REGISTER_MONEY(GlossyStampCollection::StickyStampCollectionResponse,
               {.total = Balance::Of(it.voraCoins, it.voraCoinsStr)});

using objectLogic::StampsGlossyCollection;

namespace {

// The area is hidden when there is no end, or it has passed.
Guid ShowCountdown(const Ref<Object>& area, const Ref<Text>& label, const DateTime& end) {
  // When nothing is left, no timer is started and the returned Guid is empty.
  auto left = MillisecondsUntil(end);
  area->SetActive(left > 0);
  if (left <= 0) return {};
  return TimerUtils::SetTimer({.timerName = "Glossy Album Timer",
                               .timerType = TimerUtils::EVENT,
                               .timeLeftInterval = left,
                               .text = label,
                               .includeDays = true,
                               .pauseOnDisable = true,
                               .amountOfTimeParams = 3});
}

}  // namespace

// ---- A prize

void GlossyAvailablePrize::Fill(const Ref<Object>& row, const Ref<GlossyAvailablePrize>& prefab, const Prizes& prizes) {
  // The row is emptied first, because a page is filled again with each refresh and would otherwise
  // repeat its prizes.
  row->DestroyChildren();
  for (auto& prize : prizes) Object::Copy(prefab, row)->Init(prize);
}

void GlossyAvailablePrize::Init(const Shared<objectLogic::AvailablePrizesData>& prize) {
  // A prize that can't be converted removes only its own object, so the others in the row remain.
  try {
    auto [text, picture] = AvailablePrizesUtils::ConvertAvailablePrizeData(prize);
    prizeAmount->Set(text);
    prizeImage->SetSprite(picture);
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Exception, Format("{0} - Could not set prize {1}\n{2}", "GlossyAvailablePrize",
                                            prize ? prize->title : "", ExceptionText(error)));
    GetObject().Destroy();
  }
}

// ---- The button

void StampsCollectionGlossyButton::SetButton(int collectionIndex, const Collection& collection, Action<> onClick,
                                             const SpritePtr& completedSprite) {
  StampsCollectionButton::SetButton(collectionIndex, collection, std::move(onClick), completedSprite);
  SetCoinPrize(collection->totalWin, collection->totalWinStr);
  // The cast to a reference throws std::bad_cast for a collection that isn't glossy, so this
  // button must be given glossy ones only.
  auto& glossy = dynamic_cast<StampsGlossyCollection&>(*collection);
  GlossyAvailablePrize::Fill(availablePrizeParent, availablePrizePrefab, glossy.availablePrizesData);
  ShowCountdown(timerParent, timerText, glossy.sticky.endDate);
}

void StampsCollectionGlossyButton::SetCoinPrize(std::int64_t totalWin, const std::string& totalWinStr) {
  // A total of 0 with an empty text hides the coins; a text alone is enough to show them. Where
  // both are given, the server's text wins over the formatted number.
  voraCoinsParent->SetActive(totalWin >= 1 || !totalWinStr.empty());
  voraCoinsText->Set(totalWinStr.empty() ? Utils::ToNumberFormatted(totalWin, 2) : totalWinStr);
}

// ---- The page

void GlossyStampCollection::SetGlossyData() {
  auto& glossy = dynamic_cast<StampsGlossyCollection&>(*GetCollection());
  GlossyAvailablePrize::Fill(prizesContainer, prizePrefab, glossy.availablePrizesData);
  // The former countdown goes before a new one starts, else two timers would write to the same
  // label.
  TimerUtils::RemoveTimer(_timerGuid);
  // A collection that wants no timer passes an empty date, which hides the area.
  _timerGuid = ShowCountdown(timerParent, timerText, glossy.sticky.isShowTimer ? glossy.sticky.endDate : DateTime());
}

const char* GlossyStampCollection::SeenEndpoint() const {
  return httpAPICommand::SET_STICKY_STAMP_IS_DISPLAYED;
}

void GlossyStampCollection::PostCompletedCollectionDataToServer() {
  // The seconds are taken now, when the request is made, and not when the answer comes. The lambda
  // keeps a Ref to the page's object and not the page itself.
  auto pay = [page = Ref<Object>(GetObject()),
              wait = SecondsToCelebration()](const StickyStampCollectionResponse& win) {
    ShowCoins(wait, win.voraCoins, win.voraCoinsStr);
    for (auto& message : win.messages) {
      // Each message has its own try, so one prize that fails doesn't keep the later ones from
      // being handed out.
      try {
        PrizeMessageService::Instance().HandlePrizeMessage(message, page);
      } catch (const std::exception& error) {
        log::logMsg(LogLevel::Exception, Format("{0} - Could not collect prize {1}.\n{2}", "GlossyStampCollection",
                                                message->id, ExceptionText(error)));
      }
    }
  };
  Score<StickyStampCollectionResponse>(httpAPICommand::SCORE_STICKY_STAMPS_IS_DISPLAYED, pay);
}

// ---- The book

objectLogic::StampsCollections GlossyAlbumController::GetCollections() const {
  return GetMainScreenController()->GetData()->Glossy();
}

void GlossyAlbumController::movePage() {
  // The base turns the page first; ShowGlossyData then fills whichever page is in front.
  AlbumController::movePage();
  ShowGlossyData();
}

void GlossyAlbumController::OnAlbumDataRefreshed() {
  AlbumController::OnAlbumDataRefreshed();
  ShowGlossyData();
}

void GlossyAlbumController::ShowGlossyData() {
  // A front page without the glossy component is passed over.
  if (auto page = frontStampCollection->Get<GlossyStampCollection>()) page->SetGlossyData();
}

void GlossyCollection_Tutorial::OnStart() {
  StepTutorial::OnStart();
  // The light is looked up once, but the card each time, since the main screen destroys its cards
  // and makes new ones when it redraws the row. With no card the light stays where it was.
  auto lightCard = [this, light = GetInChildren<Spotlight>()] {
    if (auto card = GetObject().Parent()->GetInChildren<StampsCollectionGlossyButton>())
      light->Follow(card->GetObject());
  };
  lightCard();
  GetInParents<StampAlbumMainScreen>()->OnAlbumDataRefreshedEvent.Add(this, lightCard);  // it brings new cards
}

void GlossyCollection_Tutorial::OnCompleted() {
  // The main screen asks only whether this key exists. It is written on completion, so a tutorial
  // that was broken off can come again.
  Preferences::SetInt(ConstPlayerPrefs::COMPLETED_GLOSSY_ALBUM_TUTORIAL, 1);
}
