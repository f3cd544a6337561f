/*
 * Fills the store's top bar with coins, punch card and VIP progress. The coins are copied from the
 * game's header every frame, the punch card is redrawn every second, and the VIP part changes only
 * when Init asks the server. The ranks come back later, so the bar keeps its old VIP state until
 * then.
 */
#include "features/store/modular/CoinStore_TopBar.h"

#include "core/TimeLeft.h"
#include "core/TimeText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "player/balance/HeaderCoinBalance.h"
#include "player/balance/header.h"
#include "player/prizes/IconsManager.h"
#include "records/GameState.h"
#include "records/User.h"

REGISTER_COMPONENT(CoinStore_TopBar);

namespace {
constexpr const char* VIP_MESSAGE = "{0} <color=#FFF400>VIP Pts. <color=#FFF>LEFT";
constexpr const char* VIP_MESSAGE_MASTER = "Master Level!";
}  // namespace

void CoinStore_TopBar::OnStart() {
  for (auto& tooltip : TooltipObjects) tooltip.Bind();
  Every({.every = 1}, this, {this, &CoinStore_TopBar::SetPunches});  // a card may end under the player's eyes
}

// The store's bar repeats the game's own top bar, so that the two never differ, whatever pays meanwhile.
void CoinStore_TopBar::OnFrame() {
  // The header may not exist, in which case the last balance stays.
  if (!header::instance) return;
  auto coins = header::instance->CoinBalanceUI()->GetCurrentBalance();
  // Writes only a changed balance, so the text isn't set anew every frame.
  if (coins != coinBalance->Value()) coinBalance->Set(coins);
}

void CoinStore_TopBar::Init(Vip vip) {
  SetPunches();
  if (vip == Vip::Asked) StoreWidgets::AskForVipRanks({this, &CoinStore_TopBar::VipDataResponse});
}

void CoinStore_TopBar::SetPunches() {
  auto card = GameState::user->punches;
  int punched = card ? card->counter : 0, needed = PunchRow::Needed(card);
  punchesText->Set(fmt::format("PURCHASE CARD {0}/{1}", punched, needed));
  _punches->Show(punched, needed);
  // Remembers the designed words once. Without this, each run would add another line to the text
  // of the run before.
  if (_punchRule.empty()) _punchRule = punchWords->Value();
  // No card, no end date or one in the past leaves just the rule, without a second line.
  std::chrono::milliseconds left(card && card->endDate ? MillisecondsUntil(card->endDate) : 0);
  punchWords->Set(_punchRule + (left.count() > 0 ? "\n" + TimeUtils::ToDaysLeftString(left) : ""));
}

void CoinStore_TopBar::VipDataResponse(const objectLogic::VipRoot& ranks) {
  // Keeps the rank within the known badges: -1 becomes 0, and anything above the highest becomes
  // the highest.
  int id = std::clamp(ranks.currentVipRank->id, 0, StoreWidgets::HighestVipRank);
  vipBadgeDisplay->SetSprite(IconsManager::Instance->GetVipBadgeIconByIndex(id));
  if (id == StoreWidgets::HighestVipRank) {
    vipPointsText->Set(VIP_MESSAGE_MASTER);
    // The last tooltip in the list has to be the VIP one, and the list can't be empty.
    StoreWidgets::TellOfHighestRank(TooltipObjects.back());
    return vipProgressBarFill->SetFill(1);
  }
  // The next rank starts one point past the end of this one: 750 points in a rank that ends at 999
  // fill the bar to 0.75 and leave 250.
  After(0.5, this, [this, points = ranks.vipPoints, next = ranks.currentVipRank->toVipPoints + 1] {
    Tween::Fill(vipProgressBarFill, static_cast<float>(points) / next, 1.5);
    vipPointsText->Set(Format(VIP_MESSAGE, ToText(next - points, "N0")));
  });
}
