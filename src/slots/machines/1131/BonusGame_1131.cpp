/*
 * Plays a coin-picking bonus as a loop of requests and answers. SelectCoin locks the coins and
 * sends the pick, and selectedResult stores the answer in response. The first answer runs the
 * opening show, later ones go straight to TurnCoins. When a flip ends, OnFlipEnd unlocks the coins
 * for the next pick or, if the game is completed, leads to ShowWin, showJackpot and DestroyPopup.
 */
#include "slots/machines/1131/BonusGame_1131.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/1131/SlotGame_1131.h"
#include "slots/machines/common/JackpotPick.h"

namespace UIlogic {

REGISTER_COMPONENT(BonusGame_1131);

namespace {

// The game has jackpots of its own, at the same place.
void ShowMachinesMeters(bool areShown) {
  // The machine may be gone already, and then there are no meters to fade.
  auto& machine = SlotGame_1131::instance;
  if (auto meters = machine ? machine->GetObject().FindDeep("Meters") : nullptr)
    Tween::Fade(meters->GetOrAdd<FadeGroup>(), areShown ? 1 : 0, 0.3);
}

void PutOnLayer(const Ref<Object>& pot, const char* layer) {
  for (auto& part : pot->GetAllInChildren<SpriteRenderer>(true)) part->layer.name = layer;
}

}  // namespace

void BonusGame_1131::OnCreated() {
  isCustomBonus = true;
  for (auto& part : {JackpotsWrapper, ScrollBg, CoinsWrapper}) part->SetActive(false);
  // A button's position in the list is the index sent to the server, and CoinAt finds the coin of
  // an answer by the same number.
  for (int index = 0; index < std::ssize(CoinsButtons); ++index)
    CoinsButtons[index]->onClicked.Add(this, [this, index] { SelectCoin(index); });
}

void BonusGame_1131::OnStart() {
  try {
    // This asks for the state of the game without picking a coin; its answer starts the show.
    SelectCoin(JackpotPick::StartState);
  } catch (const std::exception& error) {
    log::Error(std::string("Error starting Fu pot bonus game!, ex: ") + error.what());
    DestroyPopup();
  }
}

// ---- The server

void BonusGame_1131::SelectCoin(int index) {
  if (index != JackpotPick::StartState) {
    if (!CoinsButtons.at(index)->IsEnabled) return;  // a second finger was down already when they were locked
    SlotSounds::Play(SOUNDS_NAMES::bonusClickItem);
  }
  // Stays locked until OnFlipEnd, so no second pick can go out while an answer or a flip is
  // pending.
  enableAllButtons(false);
  Picks::Send(index, ResultOf(index));
}

Action<Picks::Answer> BonusGame_1131::ResultOf(int index) {
  // The index is captured with the callback, so that a failed request can be repeated for the same
  // coin.
  return {this, [=, this](Picks::Answer answer) { selectedResult(index, answer); }};
}

// A pick whose answer was lost may have been the last one, so it comes before any other.
void BonusGame_1131::selectedResult(int index, const Picks::Answer& answer) {
  if (!answer) {
    log::Error("Failed to get bonus result ");
    // Repeated every two seconds for as long as answers fail, with the coins still locked.
    return void(After(2, this, [=, this] { Picks::SendAgain(index, ResultOf(index)); }));
  }
  // The exchange stores the answer and returns the one before it, which is null only the first
  // time.
  bool isFirst = !std::exchange(response, answer);
  isFirst ? startWithData() : TurnCoins();
}

// ---- The start

void BonusGame_1131::startWithData() {
  After(0.5, this, {this, &BonusGame_1131::ShakePot});
  // Read from the back, so the last jackpot of the answer goes to the first text. With fewer
  // jackpots than texts, the remaining texts keep what they show.
  auto jackpot = response->personalJackpot.rbegin();
  for (auto& text : Jackpots)
    if (jackpot != response->personalJackpot.rend()) text->Set(ToText(jackpot++->totalWin, "N0"));
  JackpotsWrapper->SetActive(!response->personalJackpot.empty());
  // The machine's meters are faded out only if this game has jackpots to show in their place.
  ShowMachinesMeters(response->personalJackpot.empty());
  if (auto& machine = SlotGame_1131::instance) {
    megaLocked->SetActive(!machine->IsMegaInPlay());
    ultimateLocked->SetActive(!machine->IsUltimateInPlay());
  }
  After(2.5, this, {this, &BonusGame_1131::spreadCoins});
}

void BonusGame_1131::ShakePot() {
  auto fuPot = SlotGame_1131::GetFuPot();
  if (!fuPot) return;
  PutOnLayer(fuPot, "GamePopups");
  fuPot->Get<Animator>()->SetTrigger("play_bonus");
  SlotSounds::PlayOn(GetObject(), SOUNDS_NAMES::bonusGameIntro);
  // The delay is given the pot and captures nothing of this popup, so the way back to the old
  // layer needs the pot alone.
  After(3, fuPot, [fuPot] { PutOnLayer(fuPot, "Gameplay"); });
}

void BonusGame_1131::spreadCoins() {
  ScrollBg->SetActive(true);
  SlotSounds::Play(SOUNDS_NAMES::bonusGameBg);
  SlotGame_1131::ResetPot();
  After(0.5, this, [this] { CoinsWrapper->SetActive(true); });
  // The coins appear a second earlier, so they are active when their animators get the flips of an
  // earlier visit.
  After(1.5, this, {this, &BonusGame_1131::TurnCoins});
}

// ---- The coins

Ref<ButtonCustom> BonusGame_1131::CoinAt(int index) const {
  return index >= 0 && index < std::ssize(CoinsButtons) ? CoinsButtons[index] : nullptr;
}

// The one that was picked, those of an earlier visit, and any whose answer was lost.
void BonusGame_1131::TurnCoins() {
  bool hasFlipped = false;
  // The |= calls Flip for each matching entry even after one has succeeded; a short-circuiting ||
  // would leave the other coins unturned.
  for (auto& entry : response->revealed)
    if (entry.revealed || entry.index == response->index) hasFlipped |= Flip(entry);
  // Without a clip nobody else would call OnFlipEnd, and the coins would stay locked.
  if (!hasFlipped) OnFlipEnd();
}

// False when there is no such coin or face, or it shows already, so that no clip will tell of its end.
bool BonusGame_1131::Flip(const objectLogic::BonusGameRevealed& entry) {
  auto coin = CoinAt(entry.index);
  if (!coin || !coin->IsClickable || entry.value < JackpotPick::LowestValue || entry.value > JackpotPick::HighestValue)
    return false;
  // Marks the coin as turned, so a later answer that lists it again does not flip it twice.
  coin->IsClickable = false;
  coin->Callback = {this, &BonusGame_1131::OnFlipEnd};
  // A qualified coin of value 3 gets 3, an unqualified one 30.
  coin->Get<Animator>()->SetInt("flip_coin", entry.qualified ? entry.value : entry.value * 10);
  return true;
}

void BonusGame_1131::OnFlipEnd() {
  if (!response->isCompleted) return enableAllButtons(true);
  // Several coins can turn at once and each reports its end, but only the first report starts the
  // win.
  if (!std::exchange(_isWinShowing, true)) After(0.5, this, {this, &BonusGame_1131::ShowWin});
}

// Coins that are turned stay unclickable.
void BonusGame_1131::enableAllButtons(bool isEnabled) {
  for (auto& coin : CoinsButtons) coin->IsEnabled = isEnabled;
}

// ---- The end

void BonusGame_1131::ShowWin() {
  SlotSounds::Play(SOUNDS_NAMES::bonusWin);
  for (auto& entry : response->revealed) {
    auto coin = entry.value == response->jackpotIndexWin ? CoinAt(entry.index) : nullptr;
    // Eight loops of half a second fill the four seconds until showJackpot.
    if (coin) Tween::Scale(coin->GetObject(), coin->GetPlace().LocalScale().x + 0.2f, 0.5).Loops(8, Loop::BackAndForth);
  }
  After(4, this, {this, &BonusGame_1131::showJackpot});
}

void BonusGame_1131::showJackpot() {
  auto* won = JackpotPick::WonJackpot(response);
  if (!won) {
    log::Error("Error showing Jackpot of Fu Pot Bonus! Cannot find winning jackpot");
    return DestroyPopup();
  }
  try {
    // The shared jackpot popup takes a classic win record, so the picked jackpot is repacked with
    // its value as the number of symbols.
    auto win = std::make_shared<objectLogic::personalJackpotClassicWin>();
    win->jackpotNumWin = std::make_shared<objectLogic::JackpotNumWin>("", won->value);
    win->totalWin = static_cast<double>(won->totalWin);
    // The win counts as collected only if the slot still exists when this callback comes;
    // DestroyPopup passes the flag on.
    JackpotPick::ShowJackpot(*this, Slot::instance->Jackpot, win,
                             {this, [this] { _isCollected = bool(Slot::instance); }});
    Tween::Scale(CoinsWrapper->Parent(), 0, 0.3).Delay(1);
    if (response->resetJackpot) Slot::instance->UpdateJackpots(response->resetJackpot);
  } catch (const std::exception& error) {
    log::Error(std::string("Error showing Jackpot of Fu Pot Bonus! ex: ") + error.what());
    DestroyPopup();
  }
}

void BonusGame_1131::DestroyPopup() {
  ShowMachinesMeters(true);
  // The check keeps a repeated call from ending the game twice, so it must come before the base
  // class destroys the popup.
  if (!IsDestroyed()) JackpotPick::End(response, _isCollected);
  BonusGame::DestroyPopup();
}

}  // namespace UIlogic
