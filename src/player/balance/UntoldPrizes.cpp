#include "player/balance/UntoldPrizes.h"

#include "core/VoraEventSystem.h"
#include "engine/basics/Format.h"
#include "engine/motion/Job.h"
#include "engine/platform/Preferences.h"
#include "kit/ShowUntilSeen.h"
#include "network/HttpProvider.h"
#include "network/LostAnswers.h"
#include "network/Neighbours.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/balance/CoinLedger.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/PopupManager.h"

struct UntoldNote {
  std::string coins;            // that have waited for their show
  std::string balance;          // when an answer was on its way that may have paid more; else empty
  std::int64_t experience = 0;  // by then: whoever has more has played elsewhere since
  BOOST_DESCRIBE_CLASS(UntoldNote, (), (coins, balance, experience), (), ())
};
REGISTER_RECORD(UntoldNote);

namespace {

// By player.
std::map<int, Decimal> owed;  // what earlier runs of the program have noted, until it is told
std::map<int, std::map<UntoldPrizes::Page, Decimal>> forPages;  // what waits for a page beside the other prizes
std::map<int, UntoldNote> overtaken;                            // as a new login began, whose answers then wait no more
std::map<int, Decimal> noted;                                   // on the disk

std::string KeyOf(int player) {
  return fmt::format("UntoldPrizes_{}", player);
}

Decimal Number(const std::string& text) {
  return Decimal::Parse(text).value_or(Decimal());
}

std::int64_t Experience() {
  return GameState::user->level ? GameState::user->level->experiencePoints : 0;
}

// Receipts, adverts and scratch cards are asked for again, and tell by themselves.
bool MayBePaidUnheard() {
  constexpr std::array Others{httpAPICommand::EXCUTE_RECIPT, httpAPICommand::COLLECT_ADS_PLACEMENT,
                              httpAPICommand::SCRATCH_CARD};
  return std::ranges::none_of(Others, &HttpProvider::IsAwaitingChange) &&
         (HttpProvider::IsAwaitingChange("") || socketProvidor::IsAwaitingChange() || http::LostAnswers::IsAny());
}

// What the top bar still holds back for them, too, counts among the other prizes.
Decimal WaitingForPages(int player) {
  Decimal coins;
  for (const auto& [page, waiting] : forPages[player])
    if (!CoinLedger::IsWaiting(waiting)) coins += waiting;
  return coins;
}

Decimal PaidUnheard(const UntoldNote& note) {
  if (note.balance.empty() || note.experience != Experience()) return {};
  return std::max(CoinLedger::Shown().coins - Number(note.balance), Decimal());
}

Decimal ReadNote() {
  UntoldNote note;
  const std::string text = Preferences::GetText(KeyOf(GameState::user->guid));
  if (text.empty() || !ReadRecord(text, note)) return {};
  return Number(note.coins) + PaidUnheard(note);
}

// Machines tell of theirs at the next visit.
void NoteOvertaken() {
  overtaken.clear();
  if (GameState::user && MayBePaidUnheard() && !HttpProvider::IsAwaitingChange(httpAPICommand::SLOT))
    overtaken[GameState::user->guid] = {"", CoinLedger::ServersCount().ToText(), Experience()};
}

void Tell() {
  if (!GameState::user) return;
  const int player = GameState::user->guid;
  if (!owed.contains(player)) owed[player] = ReadNote();
  const auto unheard = overtaken.extract(player);
  if (unheard && !UnseenPopups::DoesAnyWait()) owed[player] += PaidUnheard(unheard.mapped());  // else its page tells
  if (owed[player] == 0) return;
  PopupManager::ShowPopupByState(Popup::New()
                                     ->WithName("UNTOLD_PRIZES")
                                     ->WithPrefabResourcePath("Prefab/popups/UntoldPrizesPopup")
                                     ->WithParent(neighbours::mainCanvas())
                                     ->WithData(objectLogic::ErrorPopupObj{
                                         "Welcome back!",
                                         Format("Your last visit ended before they could fly in:\n{0} coins are yours!",
                                                ToText(owed[player], "N0")),
                                         "GREAT"})
                                     ->WithNotification(PopupShowNotification::All)
                                     ->WithDialogResponse([player](bool) { owed[player] = 0; }),
                                 SHOW_POPUP_STATE::ADD_GLOBAL_POPUP);
}

}  // namespace

void UntoldPrizes::Watch() {
  GameState::OnReceivedManagers.Add(&Tell);
  VoraEventSystem::Instance().AboutToRelogin.AddSingle(&NoteOvertaken);
  Every({.every = 0.5}, nullptr, [] { Note(false); });
  // What nobody has asked for is noted at once: from now on the server takes it for heard.
  objectLogic::OnMoney.Add([](auto&, const objectLogic::AnswerOrder& order, auto) {
    if (order.asked == 0) Note(false);
  });
}

void UntoldPrizes::Note(bool isLeaving) {
  CoinLedger::NoteUntoldWin();
  if (!GameState::user || !owed.contains(GameState::user->guid)) return;
  const int player = GameState::user->guid;
  const std::string key = KeyOf(player);
  const Decimal coins = owed[player] + WaitingForPages(player) + CoinLedger::WaitingPrizes();
  const bool mayGrow = isLeaving && MayBePaidUnheard();
  const bool hasChanged = std::exchange(noted[player], coins) != coins, wasThere = Preferences::Has(key);
  const std::string balance = mayGrow ? CoinLedger::ServersCount().ToText() : "";
  if (coins > 0 || mayGrow)
    Preferences::SetText(key, WriteRecord(UntoldNote{coins.ToText(), balance, Experience()}));
  else
    Preferences::Delete(key);
  if (hasChanged || wasThere != Preferences::Has(key)) Preferences::Flush();  // a crash neither hides nor repeats it
}

void UntoldPrizes::WaitForPage(Page page, std::int64_t coins) {
  if (!GameState::user) return;
  forPages[GameState::user->guid][page] = coins;
  Note(false);
}
