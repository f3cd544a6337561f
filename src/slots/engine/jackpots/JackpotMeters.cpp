/*
 * Keeps the jackpot numbers moving and the locks in step with the bet. When the slot is ready,
 * SetUp takes the starting amounts and, if the settings hold a fitting jackpot, starts a tick five
 * times a second. Server answers reach Update, or OnPush for the progressive kind; they change
 * stored amounts, and the tick writes them to the labels. A change of bet goes through CheckBet,
 * which does nothing until AskForBet has named a minimum.
 */
#include "slots/engine/jackpots/JackpotMeters.h"

#include <boost/describe/enum_to_string.hpp>

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "network/socketProvidor.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"

REGISTER_COMPONENT(JackpotMeter);
REGISTER_COMPONENT(JackpotClassic);
REGISTER_COMPONENT(JackpotPersonal);
REGISTER_COMPONENT(JackpotProgress);

namespace {

using objectLogic::personalJackpot;

constexpr const char* UnreadableUpdate = "Failed to get updated jackpot data";

// The type arrives as text, so it is compared with the enumerator's own name: renaming CLASSIC in
// the enum would stop the match. A missing jackpot is of no type.
bool IsOfType(const Shared<personalJackpot>& jackpot, JACKPOT_TYPE type) {
  return jackpot && jackpot->type == boost::describe::enum_to_string(type, "");
}

std::int64_t TotalBet() {
  return Slot::instance->refs.credits->totalBet();
}

int TimesTheGrand() {
  auto& jackpot = Slot::instance->Settings->personalJackpot;
  return jackpot && jackpot->grandJackpotEvent ? 2 : 1;
}

// So that the sums below, and twice them, fit the number.
constexpr std::int64_t HighestAmount = 2'000'000'000'000'000'000;

// While the reels land and the wins are shown. Only a jackpot that was paid takes coins back.
constexpr std::int64_t CreptSinceAnswer = 50;

// What others feed the progressive one in a tick, and until the next spin at most: ten minutes' worth. Beyond that
// nobody would pay what it shows.
constexpr std::int64_t FedInTick = 11, FedUntilSpin = 10 * 60 * 5 * FedInTick;

std::int64_t Capped(std::int64_t amount) {
  return std::min(amount, HighestAmount);
}

// A tenth of the gap, and near its end one coin.
std::int64_t StepTowards(std::int64_t shown, std::int64_t target) {
  // A target at or below the shown amount gives 1 as well, which keeps personal jackpots creeping
  // when their target is 0.
  return std::max<std::int64_t>((target - shown) / 10, 1);
}

void Write(const Ref<Text>& label, std::int64_t coins) {
  if (label) label->Set(ToText(coins, "N0"));
}

void Prepare(const Ref<Text>& label, bool liftsAboveReels) {
  if (!label) return;
  label->Set("");
  if (liftsAboveReels) label->layer = {"Gameplay", 11};
}

std::vector<std::int64_t> AmountsOf(const AnyData& linked) {
  if (auto jackpot = linked.As<personalJackpot>()) return jackpot->amount;
  if (auto jackpot = linked.As<objectLogic::LinkJackpot>()) return jackpot->amount;
  return {};
}

}  // namespace

void JackpotMeter::OnCreated() {
  Slot::OnSlotObjectsReady.Add(this, [this] { SetUp(*Slot::instance->Settings); });
  Slot::OnUpdateJackpots.Add(this, &JackpotMeter::Update);
  Slot::OnChangedBet.Add(this, &JackpotMeter::CheckBet);
  Slot::OnSpinBegin.Add(this, [this](const auto&) { HideNotice(); });
}

void JackpotMeter::StartTicking(Action<> tick) {
  JPInterval.Kill();
  // FedUntilSpin counts on five ticks a second, so a change of this interval must be made there
  // too.
  JPInterval = Every({.every = 0.2}, this, std::move(tick));
}

void JackpotMeter::AskForBet(std::int64_t minimum) {
  jackpotMinBetQualified = minimum;
  CheckBet();
}

void JackpotMeter::CheckBet() {
  if (!jackpotMinBetQualified) return;
  // A bet equal to the minimum qualifies; only a smaller one locks.
  ShowLock(TotalBet() < *jackpotMinBetQualified);
  ShowLocksOfLower();
  ShowNotice();
}

void JackpotMeter::ShowLocksOfLower() {
  for (std::size_t meter = 0; auto& amount : GetJackpotAmountTexts()) {
    // The number is raised for an empty label too, so that the later ones keep their own minimum.
    const bool isLocked = TotalBet() < LeastBetFor(meter++);
    if (auto lock = amount ? amount->GetObject().Parent()->Find("lock") : nullptr) lock->SetActive(isLocked);
  }
}

void JackpotMeter::ShowLock(bool isLocked) {
  if (EnabledJackpot) EnabledJackpot->SetActive(!isLocked);
  if (DisabledJackpot) DisabledJackpot->SetActive(isLocked);
}

void JackpotMeter::ShowNotice() {
  if (!jackpotMinBetQualified || !Notice || !NoticeText || NoticeTextContent.empty()) return;
  NoticeText->Set(Format(NoticeTextContent, ToText(*jackpotMinBetQualified, "N0")));
  Notice->SetActive(TotalBet() < *jackpotMinBetQualified);
}

void JackpotMeter::HideNotice() {
  if (Notice) Notice->SetActive(false);
}

// Where the server names a bet for each of the higher ones, the highest comes last.
std::int64_t JackpotMeter::LeastBetFor(std::size_t meter) const {
  // Counts from the top: with four meters and minimums {100, 500}, meter 3 needs 500, meter 2
  // needs 100, and meters 1 and 0 get 0. The meter must be below the number of labels, or this
  // unsigned difference wraps round.
  const std::size_t above = GetJackpotAmountTexts().size() - 1 - meter;
  const auto& each = Slot::instance->Settings->minBetQualifiedArray;
  if (!each.empty()) return above < each.size() ? each[each.size() - 1 - above] : 0;
  // Without such a list one minimum holds for all meters, or for the last alone if
  // locksOnlyHighest is set.
  return above > 0 && locksOnlyHighest ? 0 : jackpotMinBetQualified.value_or(0);
}

// ---- Classic

void JackpotClassic::OnCreated() {
  JackpotMeter::OnCreated();
  instance = this;
  Slot::OnDisableJackpotNotice.Add(this, &JackpotClassic::HideNotice);
  for (auto& label : JackpotAmountTexts) Prepare(label, doOverrideMeshRendererLayer);
}

void JackpotClassic::SetUp(const Settings& settings) {
  if (!IsOfType(settings.personalJackpot, JACKPOT_TYPE::CLASSIC)) return;
  auto& own = *settings.personalJackpot;
  _meters.clear();
  for (size_t i = 0; i < std::min(own.amount.size(), own.betMultiplier.size()); ++i)
    _meters.push_back({own.amount[i], own.betMultiplier[i]});
  if (auto& link = settings.linkJackpot; link && !link->amount.empty() && !link->betMultiplier.empty())
    _meters.push_back({link->amount[0], link->betMultiplier[0]});
  AskForBet(settings.jackpotMinBet);
  StartTicking({this, &JackpotClassic::Tick});
}

void JackpotClassic::Update(const AnyData& jackpot, const AnyData& linked) {
  auto own = jackpot.As<personalJackpot>();
  if (!own) return log::Error(UnreadableUpdate);
  std::vector<std::int64_t> amounts = own->amount;
  if (amounts.empty()) return;
  for (int index = 0; std::int64_t amount : AmountsOf(linked)) {
    amounts.push_back(amount);
    OnUpdateJackpots(index++, amount);
  }
  // An answer may leave out the linked jackpot: with three meters, two amounts update the first
  // two and the last keeps its base. Any other mismatch changes no base.
  bool isWithoutLink = Slot::instance->Settings->linkJackpot && amounts.size() + 1 == _meters.size();
  if (amounts.size() != _meters.size() && !isWithoutLink) return;
  for (size_t i = 0; i < amounts.size(); ++i) OnUpdateJackpots(static_cast<int>(i), _meters[i].base = amounts[i]);
}

std::int64_t JackpotClassic::TargetOf(std::size_t meter, std::int64_t bet) const {
  double grown = _meters[meter].betMultiplier * static_cast<double>(bet);
  // With a base of 1,000,000, a multiplier of 10 and a bet of 5,000 this is 1,050,000. Both parts
  // are held to 2e18 first, so the sum is at most 4e18 and its double 8e18, which a signed 64-bit
  // number still holds.
  std::int64_t target = Capped(_meters[meter].base) + std::llround(std::min(grown, double{HighestAmount}));
  return meter + 1 == _meters.size() ? target * TimesTheGrand() : target;
}

// Another bet is another jackpot, which is there at once.
void JackpotClassic::Tick() {
  std::int64_t bet = TotalBet();
  bool isNewBet = std::exchange(_shownBet, bet) != bet;
  for (size_t i = 0; i < _meters.size(); ++i) {
    Meter& meter = _meters[i];
    std::int64_t target = TargetOf(i, bet);
    // A meter that shows 0 was just set up and jumps to its target, and so does one whose target
    // fell; only a rise under the same bet is crept.
    bool creeps = !isNewBet && meter.shown > 0 && target > meter.shown;
    meter.shown = creeps ? meter.shown + StepTowards(meter.shown, target) : target;
    if (i < JackpotAmountTexts.size()) Write(JackpotAmountTexts[i], meter.shown);
  }
}

// ---- Personal

void JackpotPersonal::Meter::Aim(std::int64_t amount) {
  if (amount < 1) return;
  amount = Capped(amount);
  target = amount < shown ? 0 : amount;
  // With 1,030 shown, an answer of 1,000 is within 50 coins: the number stays and creeps on by one
  // a tick, as target is 0. An answer of 500 means a payout and is shown from the next tick.
  if (shown - amount > CreptSinceAnswer) shown = amount;
}

void JackpotPersonal::Meter::Creep(const Ref<Text>& label, int times) {
  shown += StepTowards(shown, target);
  // Only the written number is multiplied; shown stays in the server's measure, which Aim compares
  // it with.
  Write(label, shown * times);
}

void JackpotPersonal::OnCreated() {
  JackpotMeter::OnCreated();
  for (auto& label : {MiniTexts, MinorTexts, MajorTexts, GrandTexts}) Prepare(label, true);
}

void JackpotPersonal::SetUp(const Settings& settings) {
  auto& own = settings.personalJackpot;
  if (IsOfType(own, JACKPOT_TYPE::MINORMAJORGRAND)) {
    _mini = {Capped(own->mini)};
    _minor = {Capped(own->minor)};
    _major = {Capped(own->major)};
    _grand = {Capped(own->grand)};
    AskForBet(settings.jackpotMinBet);
    StartTicking({this, &JackpotPersonal::TickAll});
  } else if (own && !own->amount.empty()) {
    // A single jackpot asks for no bet, so CheckBet leaves locks and notice alone.
    _single = {Capped(own->amount[0])};
    StartTicking([this] { _single.Creep(GrandTexts); });
  }
}

void JackpotPersonal::Update(const AnyData& jackpot, const AnyData&) {
  auto own = jackpot.As<personalJackpot>();
  if (!own) return log::Error("Failed to get personal jackpots new data");
  _mini.Aim(own->mini);
  _minor.Aim(own->minor);
  _major.Aim(own->major);
  _grand.Aim(own->grand);
  if (!own->amount.empty()) _single.Aim(own->amount[0]);
}

void JackpotPersonal::TickAll() {
  _mini.Creep(MiniTexts);
  _minor.Creep(MinorTexts);
  _major.Creep(MajorTexts);
  _grand.Creep(GrandTexts, TimesTheGrand());
}

// ---- Progressive

void JackpotProgress::OnCreated() {
  JackpotMeter::OnCreated();
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_JACKPOT_TO_CLIENT).Add(this, &JackpotProgress::OnPush);
}

void JackpotProgress::SetUp(const Settings& settings) {
  if (!settings.jackPot) return;
  currentJackpotAmount = _told = Capped(settings.jackPot->jackPotAmount);
  AskForBet(settings.jackpotMinBet);
  StartTicking({this, &JackpotProgress::Tick});
}

// Who wins it sees that first. Only a jackpot that was paid falls: during free spins nobody feeds it, and it has crept
// on.
void JackpotProgress::Tick() {
  auto spin = Slot::instance->SpinResponse;
  if (_news > 0 && (!spin || !spin->isJackpotWin || Slot::instance->IsAtRest())) {
    // With 1,000,000 told and 1,020,000 shown, news of 1,010,000 is above what was told, so the
    // number stays; news of 500,000 is below it and replaces the number.
    bool wasPaid = _news < std::exchange(_told, _news);
    currentJackpotAmount = wasPaid ? _news : std::max(currentJackpotAmount, _news);
    _news = 0;
  }
  if (currentJackpotAmount < _told + FedUntilSpin) currentJackpotAmount += FedInTick;
  Write(JackpotAmountText, currentJackpotAmount);
}

void JackpotProgress::OnPush(std::shared_ptr<convertableObjects> data, std::shared_ptr<objectLogic::SocketAPIerror>) {
  auto update = std::dynamic_pointer_cast<objectLogic::JackPotUpdateClient>(data);
  if (!update) return log::Error(UnreadableUpdate);
  // Only stored here, as the tick decides when it may be seen; a later push replaces one that
  // still waits.
  if (update->amount > 0) _news = Capped(update->amount);
}
