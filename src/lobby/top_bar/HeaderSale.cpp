/*
 * Fills the top bar's sale area: a countdown copied from a template while a hot sale has time
 * left, two ribbons from the lobby design, and a mark that is on while some coin package holds a
 * wheel. OnStart ties each of them to the event that refreshes it, and AfterInit brings ribbons
 * and countdown up to date before it calls header::CheckCoinsStatus. The countdown and _saleEnd
 * are set together, and SecondsLeft reads the end only while there is a countdown.
 */
#include "lobby/top_bar/HeaderSale.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "player/balance/Neighbours.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/design/LobbyDesign.h"
#include "records/design/ManagerDesignUnity.h"
#include "records/design/PopupDesign.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/DynamicPopupTriggers.h"
#include "services/Analytics.h"
#include "services/Pictures.h"
#include "shell/startup/GameManager.h"
#include "ui/Utils.h"

using objectLogic::ManagerDesignUnity;
using namespace std::chrono;

REGISTER_COMPONENT(HeaderSale);

namespace {

// False while there is no purchase manager. Null packages and null prizes are passed over.
bool StoreSellsWheel() {
  if (!GameManager::iAPManager) return false;
  auto isWheel = [](auto& prize) { return prize && prize->giftType == AvailablePrizes::WHEEL; };
  return std::ranges::any_of(GameManager::iAPManager->iAPstore->coinsPackage, [&](auto& package) {
    return package && std::ranges::any_of(package->availablePrizesData, isWheel);
  });
}

// An end that lies ahead counts, else the minutes.
milliseconds TimeLeftOf(const objectLogic::CoinsMultiPopupTimer& timer) {
  // A date without a time zone is read as UTC, to match the clock it is compared with.
  auto toEnd = timer.endDate.Utc(DateTime::Unmarked::IsUtc) - Clock::Utc();
  if (timer.endDate && toEnd > 0s) return duration_cast<milliseconds>(toEnd);
  // Held between 0 and 3650 days, which are 5,256,000 minutes, so that a huge TTL can't overflow
  // as milliseconds. A TTL of 90 gives 5,400,000 ms; one of -5 gives 0, which
  // CheckForHeaderTimerSale takes as no sale.
  return minutes(std::clamp<std::int64_t>(timer.TTL, 0, minutes(days(3650)).count()));
}

// Without an address the old sprite is taken away and the image switched off. Otherwise the
// download's answer decides whether the image is on.
void LoadRibbon(const Shared<objectLogic::ImageURL>& picture, const Ref<Image>& ribbon) {
  if (!picture || picture->imgURL.empty()) {
    ribbon->SetSprite(nullptr);
    return ribbon->SetEnabled(false);
  }
  Utils::DownloadImageFromUrl(picture->imgURL, ribbon,
                              {ribbon.Get(), [ribbon](bool isShown) { ribbon->SetEnabled(isShown); }});
}

}  // namespace

void HeaderSale::OnStart() {
  header::OnFilled.Add(this, &HeaderSale::SetSpinOfFortuneIndicator);
  GameState::OnManagerDesignUnityReady.AddListener({this, &HeaderSale::UpdateStoreButtonsRibbons});
  DynamicPopupManager::OnInitialized.Add(this, &HeaderSale::CheckForHeaderTimerSale);
}

void HeaderSale::AfterInit() {
  UpdateStoreButtonsRibbons();
  CheckForHeaderTimerSale();
  header::CheckCoinsStatus();
}

void HeaderSale::CheckForHeaderTimerSale() {
  // The old countdown goes even when no new one follows, so repeated calls don't pile them up
  // under the parent.
  if (_currentSaleContainer) _currentSaleContainer->GetObject().Destroy();
  auto timer = DynamicPopupTriggers::TimerOfHotSale();
  if (!timer) return;
  auto left = TimeLeftOf(*timer);
  auto original = Resources::LoadTemplate(HOT_SALE_TIMER_PATH);
  if (left <= 0ms || !original) return;

  // Kept as a moment, not as a remainder, so SecondsLeft needs no counting of its own.
  _saleEnd = Clock::Utc() + left;
  _currentSaleContainer = Object::Copy(original, hotSaleTimerParent)->Get<TopBarSaleContainer>();
  _currentSaleContainer->Setup(left.count());
  // From here on SecondsLeft answers nullopt again.
  _currentSaleContainer->OnTimerEnded.Add(this, [this](auto&) { _currentSaleContainer = nullptr; });
}

std::optional<double> HeaderSale::SecondsLeft() const {
  if (!GetTopBarSaleContainer()) return std::nullopt;
  return duration<double>(_saleEnd - Clock::Utc()).count();
}

// The next one may have begun since its countdown has ended. With none the server's answer leads to the store.
void HeaderSale::OpenSale() {
  neighbours::sendOutsideEvent({"OPEN_SALE_ICON"});
  if (DynamicPopupTriggers::showSalepPopup(SHOW_POPUP_STATE::ADD_AND_SHOW)) return Utils::PlaySound("bling");
  neighbours::openCoinStore();
}

void HeaderSale::OpenStore() {
  neighbours::openCoinStore();
}

void HeaderSale::UpdateStoreButtonsRibbons() {
  auto& design = ManagerDesignUnity::Current().lobbyDesign;
  bool hasRibbons = design && design->CoinStoreButtonRibbon;
  LoadRibbon(hasRibbons ? design->CoinStoreButtonRibbon : nullptr, CoinStoreButtonRibbon);
  LoadRibbon(hasRibbons ? design->HotSaleButtonRibbon : nullptr, HotSaleButtonRibbon);
}

void HeaderSale::SetSpinOfFortuneIndicator() {
  SpinOfFortuneIndication->SetActive(StoreSellsWheel());
}
