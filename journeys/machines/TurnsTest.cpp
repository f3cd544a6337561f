// A phone may fold open, and a window be dragged, at any time: a machine then looks as if it had been entered so, and
// what is under way goes on.
//
// Usually that is one machine. TURNS=all plays all of them, with all their features, and TURNS="1128 1157" these.
#include <regex>

#include "desk/game/slots/Machine.h"
#include "engine/drawing/Particles.h"
#include "engine/motion/Stillness.h"
#include "engine/text/Text.h"
#include "engine/widgets/Aim.h"
#include "journeys/machines/MachineJourney.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/machines/common/MultiplierZoom.h"

namespace {

const std::vector<Vec2> Shapes{{1600, 720}, {1280, 720}, {1152, 720}, {1080, 720}, {1024, 768}, {904, 720}};
constexpr float Tolerance = 5;  // pixels

// What takes turns in its place, or moves on in its own time.
const std::regex LivesByItself(
    "/JACKPOT_([5-9]|1[0-4])(/|$)|/place[0-9]|/wedge[0-9]|/WheelTransform|/levelFillEdge"
    "|/sign/|/pages/|/PageDot|/announcement");

// What is shown, and where on the screen while nothing sways. Of the reels, only their cells.
using Sight = std::map<std::string, Box>;

Sight Look() {
  const Stillness still;
  Sight sight;
  std::map<std::string, int> namesakes;
  for (auto& graphic : World::FindAll<Graphic>()) {
    auto& object = graphic->GetObject();
    auto group = object.GetInParents<FadeGroup>();
    auto symbol = object.GetInParents<SlotSymbol>();
    if (!graphic->IsEnabled() || graphic->additive || graphic->Alpha() == 0 || (group && group->Alpha() == 0) ||
        dynamic_cast<Particles*>(graphic.Get()) || std::isinf(graphic->DrawnBox().min.x) ||
        (symbol && &symbol->GetObject() != &object))
      continue;
    std::string path = Aim::PathOf(symbol ? *object.Parent() : object);
    if (symbol) path += fmt::format("/row {:.0f}", Slot::instance->LocalPlaceOf(object).y);
    if (int namesake = namesakes[path]++) path += fmt::format(" {}", namesake + 1);
    auto camera = Camera::Of(object);
    Matrix view = camera ? camera->View() : ScreenView();
    bool hasOwnSize = dynamic_cast<SpriteRenderer*>(graphic.Get()) != nullptr;
    sight[path] = (view * object.place.ToWorld()).Around(hasOwnSize ? graphic->DrawnBox() : object.place.LocalBox());
  }
  return sight;
}

std::string ToText(const Box& box) {
  return fmt::format("({:.0f} {:.0f} {:.0f} {:.0f})", box.min.x, box.min.y, box.max.x, box.max.y);
}

void ExpectLike(const Sight& wanted, const std::string& when) {
  const Sight found = Look();
  std::string faults;
  int count = 0;
  for (auto& [path, box] : wanted) {
    auto other = found.find(path);
    if (other == found.end() || std::regex_search(path, LivesByItself)) continue;  // a hint may have gone
    Vec2 low = box.min - other->second.min, high = box.max - other->second.max;
    if (std::max({std::abs(low.x), std::abs(low.y), std::abs(high.x), std::abs(high.y)}) < Tolerance) continue;
    if (++count < 8) faults += fmt::format("\n  {}: {}, not {}", path, ToText(other->second), ToText(box));
  }
  EXPECT_EQ(count, 0) << when << faults;
}

std::string NameOf(Vec2 shape) {
  return fmt::format("{}x{}", shape.x, shape.y);
}

class Turns : public MachineJourney {
 protected:
  Turns() { mayLosePushes = true; }

  static void Turn(Vec2 shape) { Screen::SetSize(shape); }

  Sight Enter(Vec2 shape) {
    Turn(shape);
    Run(1);
    EnterMachine(machine);
    if (auto& first = MachineGuide::Of(machine).firstTap; !first.empty()) Tap(first);
    Run(_secondsToRest);
    Journey::Look(fmt::format("{}-{}", machine, NameOf(shape)));
    return ::Look();
  }

  void EnterInEachShape() {
    _fresh.clear();
    for (Vec2 shape : Shapes) {
      if (!_fresh.empty()) LeaveMachine();
      _fresh.push_back(Enter(shape));
    }
  }

  // From each shape to each other one.
  void TurnAtRest() {
    size_t now = Shapes.size() - 1;
    for (size_t step = 1; step < Shapes.size(); ++step)
      for (size_t times = 0; times < Shapes.size(); ++times) {
        size_t next = (now + step) % Shapes.size();
        Turn(Shapes[next]);
        Run(1.5);
        Journey::Look(fmt::format("{}-{}-{}", machine, now, next));
        ExpectLike(_fresh[next], fmt::format("{}: from {} to {}", machine, NameOf(Shapes[now]), NameOf(Shapes[next])));
        now = next;
      }
  }

  // Again and again, from the spin that wins it until the machine rests.
  void TurnDuring(const std::string& feature) {
    size_t now = 0;
    auto turns = Every({.every = 1.7}, nullptr, [&] { Turn(Shapes[now = (now + 3) % Shapes.size()]); });
    Play(feature);
    turns.Kill();
    Run(4);
    ExpectLike(_fresh[now], fmt::format("{}: after {}, at {}", machine, feature, NameOf(Shapes[now])));
  }

  double _secondsToRest = 12;  // hints pass
  std::vector<Sight> _fresh;
};

TEST_F(Turns, AMachineLooksAsIfItHadBeenEnteredInThePresentShape) {
  Start();
  const std::string chosen = Setting("TURNS");
  for (const auto& each : desk::slots::Machine::All()) {
    machine = each->about.id;
    bool isOne = chosen.empty() ? machine == 1157 : chosen.find(std::to_string(machine)) != chosen.npos;
    if (!isOne && chosen != "all") continue;
    EnterInEachShape();
    TurnAtRest();
    for (auto& feature : each->Features()) TurnDuring(feature);
    LeaveMachine();
  }
}

TEST_F(Turns, SoDoItsSeatsAndAFlashSalesBadge) {
  machine = 1128;
  Start(Veteran({"slot room", "clubs", "rapid sale", "news feed"}));
  _secondsToRest = 27;
  EnterInEachShape();
  ASSERT_TRUE(game.Shows("smallClock"));
  ASSERT_TRUE(game.Shows("seat4/_nameLabel"));
  TurnAtRest();
}

// It opens beside the title, which stands higher only where a jackpot lies below it.
TEST_F(Turns, SoDoesAMachineWhoseNoticeAsksForAHigherBet) {
  machine = 1121;
  Start();
  EnterInEachShape();
  for (int step = 0; step < 30 && !game.Shows("Notice"); ++step) Tap("BetDecrease");
  ASSERT_TRUE(game.Shows("Notice"));
  TurnAtRest();
}

TEST_F(Turns, SoDoesAMachineFromWhichTheCameraIsComingBack) {
  machine = 1133;
  Start();
  EnterInEachShape();
  MultiplierZoom zoom;
  for (size_t next = 0; next < Shapes.size(); ++next) {
    zoom.Leap();
    Run(0.5);
    zoom.Return();
    Run(0.2);
    Turn(Shapes[next]);
    Run(1.5);
    ExpectLike(_fresh[next], NameOf(Shapes[next]));
  }
}

TEST_F(Turns, TheLobbyLooksAsIfItHadBeenOpenedInThePresentShape) {
  Start();
  machine = 1101;
  std::vector<Sight> fresh;
  for (Vec2 shape : Shapes) {
    Enter(shape);
    LeaveMachine();
    Run(3);
    fresh.push_back(::Look());
  }
  for (size_t from = 0; from < Shapes.size(); ++from)
    for (size_t to = 0; to < Shapes.size(); ++to) {
      Turn(Shapes[from]);
      Run(1);
      Turn(Shapes[to]);
      Run(1.5);
      ExpectLike(fresh[to], fmt::format("from {} to {}", NameOf(Shapes[from]), NameOf(Shapes[to])));
    }
}

}  // namespace
