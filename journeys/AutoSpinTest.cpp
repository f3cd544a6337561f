// What comes by itself while the machine spins by itself also goes by itself.
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Prizes.h"
#include "desk/game/teams/Team.h"
#include "engine/platform/Preferences.h"
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

namespace {

using engine::Json;

// One case of the test. The switches go to Veteran before the start, and prepare then changes the
// player or the desk so that the popup falls due during play.
struct Page {
  const char* popup;
  std::set<std::string> switches;
  std::function<void(desk::Casino&, desk::Player&)> prepare;
  // googletest prints a failing parameter with this; without it, it would dump the bytes of the
  // struct.
  friend std::ostream& operator<<(std::ostream& out, const Page& page) { return out << page.popup; }
};

// TeamAnswer comes first, then the first task of the ticket is rewritten in place. The list must
// not be empty, as front() has no check.
void FinishATask(desk::Casino& casino, desk::Player& player) {
  desk::teams::TeamAnswer(casino);
  Json& task = desk::At(player["teamTicket"], "tasksList").MakeList().front();
  desk::At(task, "startedTaskUserId") = player["guid"];
  desk::At(task, "ends") = desk::Now() + desk::Hour;
  desk::At(task, "numLeft") = 2;
}

// The end lies 40 seconds ahead, so that it passes while the machine spins and not at the start.
void EndSquads(desk::Casino&, desk::Player& player) {
  player["squads"] =
      Json::Object{{"counter", 1}, {"ends", desk::Now() + 40 * desk::Second}, {"points", 2500}, {"isPlaced", true}};
}

void EndMembership(desk::Casino&, desk::Player& player) {
  player["platinumGifts"] = 7;
  player["platinumEnds"] = desk::Now() + 40 * desk::Second;
}

void SendLetter(desk::Casino& casino, desk::Player&) {
  casino.server.Later(30, [&casino] {
    Json letter = desk::CoinsPrize(5000);
    desk::At(letter, "id") = "letter";
    casino.Push("send_multi_messages", Json::Object{{"messageArray", Json::List{letter}}});
  });
}

// The prize is captured by value at both levels, because the delayed call runs long after Give has
// returned. The casino is held by reference and must outlive the 30 seconds.
std::function<void(desk::Casino&, desk::Player&)> Give(Json prize) {
  return [=](desk::Casino& casino, desk::Player&) {
    casino.server.Later(30, [&casino, prize] { desk::SendPrizes(casino, {prize}, "gift"); });
  };
}

class AutoSpin : public MachineJourney, public testing::WithParamInterface<Page> {};

TEST_P(AutoSpin, GoesOnAfter) {
  Preferences::SetInt(ConstPlayerPrefs::FINISHED_TUTORIAL_FIRST_TIME, 1);
  Prepare(Veteran(GetParam().switches));
  GetParam().prepare(*casino, Player());
  Start();
  Run(2);
  // Popups from the start are cleared here, so that they don't stand in the way of entering the
  // machine.
  PopupManager::removeAllPopupAndCloseCurrent();
  EnterMachine(machine = 1101);
  Spin("nothing");
  Slot::instance->SpinMode = SlotSpinMode::autoSpin;
  for (int spin = 0; spin < 60; ++spin) desk::AskFor(Player(), "nothing");
  WaitForPopup(GetParam().popup, 180);  // another page may come first
  // Counted only once the popup is up: with 12 spins asked by then, a 13th must follow within 30
  // seconds. Earlier spins prove nothing.
  auto spins = server.Asked("slot/spin").size();
  WaitUntil(
      "the next spin", [&] { return server.Asked("slot/spin").size() > spins; }, 30);
  // Auto spin goes off first, or a new spin could start while the reels are awaited.
  Slot::instance->SpinMode = SlotSpinMode::none;
  WaitForReels();
}

// The popup's name becomes the test's name, so each must be unique and hold only letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(
    Pages, AutoSpin,
    testing::Values(Page{"TEAM_TICKET_POPUP", {"teams"}, FinishATask},
                    Page{"SQUADS_RESULTS_POPUP", {"squads"}, EndSquads},
                    Page{"WELCOME_CLUB", {"clubs"}, [](auto&, auto& player) { player["club"] = 1; }},
                    Page{"PLATINUM_TIMEUP", {"clubs", "platinum"}, EndMembership},
                    Page{"NEW_INBOX", {"inbox"}, SendLetter}, Page{"WILD_GENIE_POPUP", {}, Give(desk::GeniePrize(1))},
                    Page{"LUCKY_CLAW_POPUP", {}, Give(desk::ClawPrize(1))},
                    Page{"SPIN_OF_FORTUNE_WHEEL_POPUP", {}, Give(desk::WheelPrize(2))}),
    [](auto& test) { return test.param.popup; });

}  // namespace
