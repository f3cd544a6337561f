/*
 * Runs the seven-day strip from request to payment. initPopup asks for the bonus, OnCollected
 * keeps the win in _owed and fills the texts, and StampDays brings down today's stamp, whose
 * landing calls CreateCoins to pay. Removing the popup calls CreateCoins too, so a win is paid
 * even when the stamp never lands.
 */
#include "features/bonuses/DailyBonus.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/widgets/StayPressed.h"
#include "features/bonuses/DailyBonusClearRect.h"
#include "features/bonuses/DailyBonusToCollect.h"
#include "player/balance/PlayCoinFlyEffectCommand.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/Utils.h"

namespace UIlogic {

REGISTER_COMPONENT(DailyBonus);

void DailyBonus::initPopup(const AnyData&) {
  auto request = DailyBonusToCollect(this);
  request.onCollected = {this, &DailyBonus::OnCollected};
  request.onFailed = {this, [this] {
                        log::Warning("Daily bonus -  no data");
                        DestroyPopup();
                      }};
  Collect(request);
  // currentDay turns positive just in setRetentionData, so it also tells the wait that the answer
  // is in.
  ShowWaitOn(GetObject(), [this] { return currentDay > 0; });
}

void DailyBonus::OnCollected(std::shared_ptr<objectLogic::VoraCoinsWin> win) {
  // Kept before anything can throw, so that removing the popup still pays it if the strip can't be
  // filled.
  _owed = std::move(win);
  try {
    setRetentionData();
  } catch (const std::exception& error) {
    log::Error(ExceptionText(error));
    return DestroyPopup();
  }
  if (Particles) Particles->Play();
  Utils::PlaySound("dailyBonus", "Sounds/dailyBonus");
}

void DailyBonus::setRetentionData() {
  auto& user = *GameState::user;
  // Both -1 and 0 give day 1, and 4 gives day 5.
  currentDay = std::max(user.dailyBonus, 0) + 1;
  for (size_t day = 0; day < 7; ++day)
    if (DaysPrizes.at(day)) DaysPrizes[day]->Set(ToText(user.levelInfo->dailyBonus.at(day), "N0"));
  StampDays();
  if (TomorrowArrow) {
    // Positions count from 0 and days from 1, so index currentDay is tomorrow: on day 3 it is the
    // fourth entry. With seven entries, day 7 has no tomorrow and the arrow hides.
    TomorrowArrow->SetActive(currentDay < std::ssize(TomorrowArrowPositions));
    if (TomorrowArrow->IsActive()) TomorrowArrow->place.SetLocalPosition(TomorrowArrowPositions[currentDay]);
  }
  vaultAmount = user.vaultAmount;
  if (VaultAmount) VaultAmount->Set(ToText(vaultAmount, "N0"));
  if (!Remarks) return;
  Remarks->GetObject().SetActive(true);
  constexpr std::string_view Level = "{level}";
  std::string remark = Remarks->Value();
  if (auto at = remark.find(Level); at != remark.npos)
    Remarks->Set(remark.replace(at, Level.size(), std::to_string(user.level->levelNumber)));
}

void DailyBonus::StampDays() {
  // at throws for a day beyond the strip, ahead of the unchecked loop. On day 3 the first two
  // stamps show at once and the third comes down after the delay.
  auto today = dailyRects.at(currentDay - 1);
  for (int day = 0; day < currentDay - 1; ++day) dailyRects[day]->GetObject().SetActive(true);
  After(1, this, [this, today] {
    today->GetObject().SetActive(true);
    today->SetDelay(true, {this, &DailyBonus::CreateCoins});
  });
}

void DailyBonus::CreateCoins(const Ref<Object>& from) {
  // Emptied before paying, so the stamp and the removal can't both pay.
  if (auto win = std::exchange(_owed, nullptr)) PayWin(*win, from);
}

void DailyBonus::ShowClear() {
  dailyRects.at(0)->GetObject().SetActive(true);
  Utils::PlaySound("challengeCompleted", "Sounds/challengeComplete");
  auto last = GameState::user->lastDayAmount;
  if (last <= 0 || !VaultAmount) return;
  Tween::Number(this, vaultAmount, last, 3, [this, last](std::int64_t amount) {
    vaultAmount = amount;
    VaultAmount->Set(ToText(amount + last, "N0"));
  });
}

void DailyBonus::OnClose() {
  // Only the first call goes on, so a second press neither replays the sounds nor starts another
  // tween.
  if (std::exchange(_isClosing, true)) return;
  for (std::string sound : {"coins_use", "press", "bling"}) Utils::PlaySound(sound, "Sounds/" + sound);
  if (Particles) {
    Particles->Stop();
    Particles->Clear();
  }
  if (Wrapper) New<PlayCoinFlyEffectCommand>()->WithFrom(GetObject()).Execute();
  Tween::Scale(Wrapper ? Wrapper : GetObject(), 0, 1).Ease(Ease::InBack).OnDone({this, &PopupBase::DestroyPopup});
}

}  // namespace UIlogic
