/*
 * Keeps the jackpot amounts running and shows which meters the bet leaves locked. SetUp stores the
 * bet minimums and starts the tick that rewrites the amounts; ShowLock leads to BetChanged, which
 * compares the bet with those minimums. The messages it shows go away when a spin begins or the
 * slot asks for it.
 */
#include "slots/machines/1165/Jackpot_1165.h"

#include "core/NumberText.h"
#include "engine/content/Describe.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"

REGISTER_COMPONENT(Jackpot_1165);

namespace {

// An index past the list or an empty slot is skipped, so the design may have fewer objects than
// there are minimums.
void Show(const std::vector<Ref<Object>>& objects, std::size_t index, bool show) {
  if (index < objects.size() && objects[index]) objects[index]->SetActive(show);
}

void Write(const std::vector<Ref<Text>>& labels, std::size_t index, std::int64_t coins) {
  if (index < labels.size() && labels[index]) labels[index]->Set(Utils::ToNumberFormatted(coins, 2));
}

}  // namespace

void Jackpot_1165::OnCreated() {
  JackpotClassic::OnCreated();
  Slot::OnSpinBegin.Add(this, [this](const SlotWinDataPtr&) { HideQualifyMessages(); });
  Slot::OnDisableJackpotNotice.Add(this, &Jackpot_1165::HideQualifyMessages);
}

void Jackpot_1165::SetUp(const Settings& settings) {
  _minBetQualifiedArray = settings.minBetQualifiedArray;
  JackpotClassic::SetUp(settings);
  if (!_meters.empty()) StartTicking({this, &Jackpot_1165::UpdateJackpotTexts});
}

void Jackpot_1165::UpdateJackpotTexts() {
  Tick();
  for (std::size_t level = 0; level < _meters.size(); ++level) Write(_JackpotAmountTexts, level, _meters[level].shown);
}

// The first meter that the bet doesn't reach says what it takes; those above it are only locked.
void Jackpot_1165::BetChanged() {
  std::int64_t bet = Slot::instance->refs.credits->totalBet();
  bool isLocked = false;
  // With minimums of 100, 500 and 1000 and a bet of 200, the first meter is open, the second
  // locked with its message, the third locked without one. Once isLocked is set it stays set for
  // the rest.
  for (std::size_t meter = 0; meter < _minBetQualifiedArray.size(); ++meter) {
    bool isFirstLocked = !isLocked && bet < _minBetQualifiedArray[meter];
    isLocked |= isFirstLocked;
    Show(_lockedJackpotObjects, meter, isLocked);
    Show(_particleObjects, meter, !isLocked);
    Show(_qualifyMessageObjects, meter, isFirstLocked);
    Write(_qualifyMessageAmountTexts, meter, _minBetQualifiedArray[meter]);
  }
}

void Jackpot_1165::HideQualifyMessages() {
  for (std::size_t meter = 0; meter < _qualifyMessageObjects.size(); ++meter)
    Show(_qualifyMessageObjects, meter, false);
}
