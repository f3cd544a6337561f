/*
 * Builds two ladders of jackpot buttons, one for each side of the water, and keeps their amounts,
 * locks and visible rungs up to date. JackpotsButtons holds the upper ladder first and then the
 * lower, and other methods rely on that order. Slot events and the water level lead to
 * SetJackpotsByBet, which compares the bet with the least one that qualifies. A press only notes a
 * wish to raise the bet, and RaiseBet fulfils it when the slot takes bets.
 */
#include "slots/machines/1157/Jackpots_1157.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Layout.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/PopupManager.h"
#include "ui/widgets/fitting/FitsScreen.h"

REGISTER_COMPONENT(JackpotButton_1157);
REGISTER_COMPONENT(Jackpots_1157);

namespace {

using enum JackpotButton_1157::JackpotType;
using State = JackpotButton_1157::JackpotState;

constexpr Vec2 SizeOfHighest{430, 126};
constexpr int RungsAtOnce = 3;

constexpr const char *SWITCH_JACKPOTS = "SwitchJackpots", *SWITCH_JACKPOTS_MODE = "SwitchJPMode";

// On a tablet the highest stands above the others, which are wider there.
class PlaceOfRung_1157 : public FitsScreen {
  // On a tablet the highest leaves the layout, which would otherwise override the anchors and
  // position set here. Elsewhere it gets its size and stays in the row.
  void Fit() override {
    auto& place = Change();
    const bool isHighest = Get<JackpotButton_1157>()->MyType() == JACKPOT_15;
    if (isHighest) place.SetSize(SizeOfHighest);
    GetObject().GetOrAdd<LayoutItem>()->ignored = isHighest && IsTablet();
    if (!IsTablet()) return;
    if (!isHighest) return place.SetWidth(338);
    place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    place.SetAnchoredPosition({0, 123});
  }
  BOOST_DESCRIBE_CLASS(PlaceOfRung_1157, (FitsScreen), (), (), ())
};
REGISTER_COMPONENT(PlaceOfRung_1157);

void Show(const Ref<Object>& marker, bool shown) {
  if (marker) marker->SetActive(shown);
}

}  // namespace

// ---- One jackpot

void JackpotButton_1157::SetType(JackpotType type) {
  jackpotType = type;
  // A type with the value 1 becomes JACKPOT_5 and shows "x5".
  std::string symbols = std::to_string(static_cast<int>(type) + 4);
  GetObject().name = "JACKPOT_" + symbols;
  SymbolsText->Set("x" + symbols);
}

void JackpotButton_1157::SetJackpotButtonState(JackpotState state) {
  // NONE leaves the button as it is.
  if (state == State::NONE) return;
  // A button that asks to be tapped must take presses as well as an active one.
  IsClickable = state != State::Locked;
  ToggleLockObject(state == State::Locked);
  ToggleTapToUnlockObject(state == State::TapToUnlock);
}

void JackpotButton_1157::ToggleLockObject(bool shown) {
  Show(LockObject, shown);
}

void JackpotButton_1157::ToggleTapToUnlockObject(bool shown) {
  Show(TapToUnlockObject, shown);
}

void JackpotButton_1157::ToggleWonObject(bool shown) {
  Show(WinObject, shown);
}

void JackpotButton_1157::UpdateJackpotSum(std::int64_t coins) {
  if (JackpotText) JackpotText->Set(ToText(coins, "N0"));
}

// ---- The panel

void Jackpots_1157::OnCreated() {
  JackpotClassic::OnCreated();
  // The upper ladder has to be built first, because GetJackpotAmountTexts finds the two by halves
  // of the button list.
  JackpotAmountTexts = AboveWaterJackpotAmountTexts = BuildLadder(AboveWaterAnimator, AboveWaterButton);
  UnderWaterJackpotAmountTexts = BuildLadder(BelowWaterAnimator, BelowWaterButton);
  Slot::OnSlotReady.Add(this, &Jackpots_1157::SetJackpotsByBet);
  Slot::OnChangedBet.Add(this, &Jackpots_1157::SetJackpotsByBet);
  PopupManager::Instance->OnPopupSpawned.Add(this, [this](const auto&, const auto&) { ToggleCustomButtons(false); });
  PopupManager::Instance->OnPopupDestroyed.Add(this, [this] { ToggleCustomButtons(true); });
  // Looks again and again for a press that came while the slot took no bets.
  Every({.every = 0.2f}, this, {this, &Jackpots_1157::RaiseBet});
  Every({.every = animatorsInterval}, this, [this] {
    ShowNextRungs();
    for (auto& set : {AboveWaterAnimator, BelowWaterAnimator}) set->SetTrigger(SWITCH_JACKPOTS);
  });
  // Fills the panel now, and not only after the first interval.
  ShowNextRungs();
}

// Upwards from the lowest, and then from there again.
void Jackpots_1157::ShowNextRungs() {
  constexpr int Lowest = static_cast<int>(JACKPOT_5), Highest = static_cast<int>(JACKPOT_15);
  bool isAtTop = _lowestShown + RungsAtOnce >= Highest;
  // 0 means that none has been shown. With rungs valued 1 to 11, the lowest shown goes 1, 4, 7, 8
  // and back to 1: the limit of 8 keeps three full rungs below the highest, which is always shown.
  _lowestShown = _lowestShown == 0 || isAtTop ? Lowest : std::min(_lowestShown + RungsAtOnce, Highest - RungsAtOnce);
  for (auto& button : JackpotsButtons) {
    int rung = static_cast<int>(button->MyType());
    bool hasItsTurn = rung >= _lowestShown && rung < _lowestShown + RungsAtOnce;
    button->GetObject().SetActive(rung == Highest || hasItsTurn);
  }
}

Jackpots_1157::Texts Jackpots_1157::BuildLadder(const Ref<Animator>& set, const Ref<Object>& buttonTemplate) {
  Texts ticking;
  for (int rung = static_cast<int>(JACKPOT_5); rung <= static_cast<int>(JACKPOT_15); ++rung) {
    auto button = Object::Copy(buttonTemplate, set->GetObject())->Get<JackpotButton_1157>();
    button->SetType(static_cast<JackpotButton_1157::JackpotType>(rung));
    // Each new rung goes before the last, so the highest ends up first among them.
    button->GetObject().MoveFirst();
    button->onClicked.Add(this, &Jackpots_1157::OnJackpotButtonClicked);
    JackpotsButtons.push_back(button);
    // Added after SetType, since Fit asks for the type.
    button->GetObject().Add<PlaceOfRung_1157>();
    // The two lowest are left out, as UpdateStaticJackpots sets their amounts from the bet.
    if (button->MyType() > JACKPOT_6) ticking.push_back(button->JackpotText);
  }
  return ticking;
}

// Nobody wins the highest above the water.
Jackpots_1157::Texts Jackpots_1157::GetJackpotAmountTexts() const {
  Texts texts;
  // With eleven rungs to a ladder, above the water this takes buttons 0 to 9, and under it 11 to
  // 21.
  const std::size_t rungs = JackpotsButtons.size() / 2, first = _isUnderWater ? rungs : 0;
  const std::size_t last = first + rungs - (_isUnderWater ? 0 : 1);
  for (std::size_t each = first; each < last; ++each) texts.push_back(JackpotsButtons[each]->JackpotText);
  return texts;
}

void Jackpots_1157::SetUp(const Settings& settings) {
  JackpotClassic::SetUp(settings);
  SetStaticJackpots(settings.staticJackpotsMultipliers);
}

void Jackpots_1157::Update(const AnyData& jackpot, const AnyData& linked) {
  // Any other kind of record is logged and dropped, and the amounts stay.
  if (jackpot.As<objectLogic::personalJackpot>()) return JackpotClassic::Update(jackpot, linked);
  log::Error("Failed to get jackpot updated data");
}

void Jackpots_1157::SetJackpotsAccordingToWaterLevel(bool isUnderWater) {
  // Set first, because SetJackpotsByBet reads it at the end.
  _isUnderWater = isUnderWater;
  // A press still waiting from the other side of the water is forgotten.
  _raisesBet = false;
  if (auto waterLevelAnimator = Get<Animator>()) waterLevelAnimator->SetTrigger(SWITCH_JACKPOTS_MODE);
  AboveWaterAnimator->GetObject().SetActive(!isUnderWater);
  BelowWaterAnimator->GetObject().SetActive(isUnderWater);
  JackpotAmountTexts = isUnderWater ? UnderWaterJackpotAmountTexts : AboveWaterJackpotAmountTexts;
  Tick();
  SetJackpotsByBet();
}

void Jackpots_1157::SetJackpotsByBet() {
  Ref<Slot> slot = Slot::instance;
  if (!slot || !slot->Settings) return;
  UpdateStaticJackpots();
  bool isQualified = slot->refs.credits->totalBet() >= slot->Settings->jackpotMinBet;
  // With too small a bet, the buttons above the water offer to raise it, while those under water
  // are locked.
  State state = isQualified ? State::Active : _isUnderWater ? State::Locked : State::TapToUnlock;
  for (auto& button : JackpotsButtons)
    button->SetJackpotButtonState(button->MyType() == JACKPOT_15 && !_isUnderWater ? State::Locked : state);
}

void Jackpots_1157::SetStaticJackpots(const std::vector<objectLogic::StaticJackpotsMultiplier>& multipliers) {
  // The first entry is for five symbols and the second for six. A shorter list leaves the other
  // multiplier as it was.
  if (!multipliers.empty()) jackpot_05_multiplier = multipliers[0].multiple;
  if (multipliers.size() > 1) jackpot_06_multiplier = multipliers[1].multiple;
  SetJackpotsByBet();
}

void Jackpots_1157::UpdateStaticJackpots() {
  if (!Slot::instance) return;
  std::int64_t bet = Slot::instance->refs.credits->totalBet();
  for (auto& button : JackpotsButtons) {
    // A multiplier of 10 at a total bet of 500 shows 5,000.
    if (button->MyType() == JACKPOT_5) button->UpdateJackpotSum(jackpot_05_multiplier * bet);
    if (button->MyType() == JACKPOT_6) button->UpdateJackpotSum(jackpot_06_multiplier * bet);
  }
}

void Jackpots_1157::OnJackpotButtonClicked() {
  _raisesBet = true;
  RaiseBet();
}

// While the reels turn, it waits for them.
void Jackpots_1157::RaiseBet() {
  Ref<Slot> slot = Slot::instance;
  if (!slot || !slot->Settings) return;
  // A press does not outlast the start of free spins or a bonus.
  if (slot->IsInFreeSpinsMode() || slot->IsInBonusMode()) _raisesBet = false;
  // The order matters: while the slot takes no bets, the exchange is not reached and the wish
  // stays. Otherwise it is used up here, so one press acts once.
  if (!slot->TakesPlayersBet() || !std::exchange(_raisesBet, false)) return;
  // A bet already above the least one is not lowered.
  if (slot->refs.credits->totalBet() <= slot->Settings->jackpotMinBet)
    slot->refs.credits->UnlockJackpot(slot->Settings->jackpotMinBet);
}

void Jackpots_1157::ToggleCustomButtons(bool state) {
  // Only the touch areas change; lock states stay as SetJackpotsByBet has set them.
  for (auto& button : JackpotsButtons)
    if (auto area = button->Get<TouchBox>()) area->SetEnabled(state);
}
