/*
 * Plays like someone who taps about at random: it lists the objects on the screen that take
 * presses, weighs them, draws lots and taps the winner through the test game. Targets() gathers
 * candidates from all scenes, covered ones included, and CanBeTapped() then asks the input what a
 * touch there would really reach. All chances come from the hand's own generator, so one draw more
 * or less shifts the later choices of the same seed. Deeds go into a short queue for failure
 * messages, and the count of taps by name steers what is chosen next.
 */
#include "journeys/RandomHand.h"

#include "engine/basics/Console.h"
#include "engine/basics/Words.h"
#include "engine/drawing/DrawList.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/TextField.h"
#include "engine/widgets/Widgets.h"

using namespace engine;

namespace {

constexpr std::size_t DeedsRemembered = 12;

// Joins at most three names from the object upwards, such as "Popup/Panel/CloseBtn". Objects with
// equal paths share one name, and so one count of taps.
std::string ShortPathOf(const Object& object, int steps = 3) {
  auto parent = object.Parent();
  return parent && steps > 1 ? ShortPathOf(*parent, steps - 1) + "/" + object.name : object.name;
}

bool WantsPresses(const Ref<Component>& component) {
  auto* target = dynamic_cast<TouchTarget*>(component.Get());
  auto* widget = dynamic_cast<Widget*>(target);
  return target && component->IsActiveAndEnabled() && target->WantsPresses() && (!widget || widget->IsInteractable());
}

bool TakesPresses(const Object& object) {
  return std::ranges::any_of(object.Components(), &WantsPresses);
}

bool HasWord(const std::string& name, std::initializer_list<const char*> words) {
  // The name needs a slash, for substr throws when rfind finds none. Only the last part counts: in
  // "Home/Panel/OkButton" the word "home" is not found.
  std::string last = SmallLetters(name.substr(name.rfind('/')));
  return std::ranges::any_of(words, [&](const char* word) { return last.find(word) != last.npos; });
}

// By the name of what lies over it; none when the player sees that something does.
std::string UnseenThingOver(const Object& button, Vec2 place) {
  static DrawList list;
  list.Gather();
  std::string unseen;
  // Goes from the item drawn last down to the button. A seen graphic on the way ends the search
  // with no name; unseen ones that take touches overwrite each other, so the one nearest above the
  // button is named.
  for (auto item = list.Items().rbegin(); item != list.Items().rend(); ++item) {
    const Graphic& graphic = *item->graphic;
    if (!item->window.Contains(place) || (!item->hole.IsEmpty() && item->hole.Contains(place))) continue;
    Matrix toScreen = list.View(item->view) * graphic.GetPlace().ToWorld();
    // A matrix with determinant 0 has no inverse; a graphic flattened like that covers nothing.
    if (toScreen.Determinant() == 0 || !graphic.DrawnBox().Contains(toScreen.Inverse() * place)) continue;
    bool isSeen = item->alpha * graphic.Alpha() > 0.02f;
    if (&graphic.GetObject() == &button || graphic.GetObject().IsBelow(button)) return isSeen ? unseen : "";
    if (isSeen) return "";
    if (item->takesTouches && graphic.takesTouches) unseen = ShortPathOf(graphic.GetObject());
  }
  return "";
}

// Neither the game's code nor a template listens to it.
bool LeadsNowhere(const Object& object) {
  auto button = object.Get<Button>();
  auto look = object.Get<Graphic>();
  // Another component of the object that wants presses could answer the tap, so the button must be
  // the only one.
  bool isPlain = button && Component::ClassNameOf(*button) == "VoraButton" &&
                 std::ranges::count_if(object.Components(), &WantsPresses) == 1;
  return isPlain && look && look->Alpha() > 0 && !button->OnPress.HasListeners() &&
         !button->OnTemplatePress.HasListeners();
}

}  // namespace

int RandomHand::Below(std::size_t limit) {
  return static_cast<int>(Random::Int(0, static_cast<std::int64_t>(limit), _chance));
}

Vec2 RandomHand::Anywhere() {
  return {Random::Float(0, Screen::Size().x, _chance), Random::Float(0, Screen::Size().y, _chance)};
}

bool RandomHand::Target::CanBeTapped() const {
  // The hit may be a label or picture inside the button, so the search climbs to the nearest
  // parent that takes presses.
  auto hit = Input::ObjectAt(place);
  while (hit && !TakesPresses(*hit)) hit = hit->Parent();
  return hit == object;
}

std::vector<RandomHand::Target> RandomHand::Targets() const {
  std::vector<Target> targets;
  auto take = [&](Object& object) {
    if (!TakesPresses(object)) return true;
    Vec2 place = _game.ScreenPlaceOf(object);
    if (Box{{0, 0}, Screen::Size()}.Contains(place)) targets.push_back({object, ShortPathOf(object), place});
    return true;
  };
  for (Scene* scene : World::Scenes()) scene->Root().Walk(take, false);
  return targets;
}

// Draws lots, and takes the first in their order that is not covered.
std::optional<RandomHand::Target> RandomHand::Choose(const Appeal& appealOf) {
  std::multimap<double, Target> byLot;
  // With u drawn between 0 and 1, the smallest -ln(u) / appeal wins with a chance in proportion to
  // the appeal. For u = 0.5, an appeal of 50 gives 0.014 and one of 1 gives 0.69. The lower bound
  // of 1e-6 keeps the logarithm finite, and an appeal must be above 0.
  for (auto& target : Targets()) byLot.emplace(-std::log(Random::Float(1e-6f, 1, _chance)) / appealOf(target), target);
  for (auto& [lot, target] : byLot)
    if (target.CanBeTapped()) return target;
  return {};
}

void RandomHand::TapOne(const Appeal& appealOf) {
  auto target = Choose(appealOf);
  if (!target) return Sometimes(2) ? TapAnywhere() : DragAnywhere();
  ++_taps[target->name];
  Note(target->name);
  // The tap inside the hold finds _isHolding set and cannot hold again, which ends the recursion
  // after one level and keeps finger 1 from being pressed twice.
  if (!_isHolding && Sometimes(6)) return HoldWhile(target->place, [&] { TapOne(appealOf); });
  _game.TapAt(target->place);
  if (Sometimes(4)) {  // nothing has happened yet
    _game.Run(0.1 * Below(3), 0.1);
    _game.TapAt(target->place);
  }
  if (TextField::Focused()) _game.Type("Al <b>{0}\"ü");
}

void RandomHand::HoldWhile(Vec2 place, const std::function<void()>& deed) {
  _isHolding = true;
  Note("(held meanwhile)");
  Input::Press(1, place);
  _game.Run(Sometimes(3) ? 1.2 : 0.1, 0.1);
  deed();
  Input::Release(1, place);
  _game.Frame();
  _isHolding = false;
}

double RandomHand::LeadsOut(const Target& target) {
  return HasWord(target.name, {"close", "back", "exit", "home"}) ? 50 : 1;
}

void RandomHand::TapSomething() {
  TapOne([this](const Target& target) {
    // The spin button's appeal stays at 3. A slot button falls from 1.02 to 0.12 after nine taps
    // and stays above 0.02; anything else falls more slowly, to 0.5 after three taps and 0.1 after
    // ninety-nine.
    if (HasWord(target.name, {"spinbtn"})) return 3.0;
    if (HasWord(target.name, {"slotbutton"})) return 1.0 / (1 + _taps[target.name]) + 0.02;
    return 1 / std::sqrt(1.0 + _taps[target.name]);
  });
}

// With taps that last, at full frames: what changes while the finger is down counts, too. An eager hand stops all reels
// before they land, so it is patient now and then.
void RandomHand::JabAtMachine() {
  static constexpr std::array Others{"MaxBet", "BetIncrease", "BetDecrease", "FastButton"};
  if (Sometimes(25)) _isEager = !_isEager;
  auto button = World::Find(Sometimes(_isEager ? 2 : 12) ? "SpinBtn" : Sometimes(60) ? "_backButton" : OneOf(Others));
  Vec2 place = button ? _game.ScreenPlaceOf(*button) : Anywhere();
  auto hit = Input::ObjectAt(place);
  // The button's siblings count as part of it; only a hit outside its parent means that something
  // lies over the controls. Then a way out is usually pressed instead, if one can be tapped.
  bool isCovered = button && hit && !hit->IsBelow(*button->Parent());
  if (auto way = isCovered && !Sometimes(4) ? Choose(&LeadsOut) : std::nullopt) place = way->place, hit = way->object;
  Note(hit ? ShortPathOf(*hit, 2) : "nothing");
  Input::Press(0, place);
  _game.Run(Random::Float(0.02f, 0.15f, _chance));
  Input::Release(0, place);
  _game.Run(Random::Float(0.03f, 0.15f, _chance));
}

void RandomHand::TapWayOut() {
  if (Sometimes(12)) return Sometimes(2) ? TapAnywhere() : DragAnywhere();
  TapOne(&LeadsOut);
}

void RandomHand::TapNamed(const std::string& name) {
  for (auto& target : Targets()) {
    // Paths have at most three names, so with the leading slash a name of up to two parts can
    // match, such as "Tile/SlotButton".
    if (!target.name.ends_with("/" + name) || !target.CanBeTapped()) continue;
    Note(target.name);
    return _game.TapAt(target.place);
  }
}

void RandomHand::TapAnywhere() {
  Vec2 place = Anywhere();
  auto hit = Input::ObjectAt(place);
  Note("on " + (hit ? ShortPathOf(*hit) : "nothing"));
  _game.TapAt(place);
}

void RandomHand::DragAnywhere() {
  Vec2 from = Anywhere(), to = Anywhere();
  Note("drag");
  _game.Drag(from, to, 0.1);
}

void RandomHand::Note(const std::string& deed) {
  Console::Log("The hand: {}", deed);
  _deeds.push_back(deed);
  if (_deeds.size() > DeedsRemembered) _deeds.pop_front();
}

std::string RandomHand::LastDeeds() const {
  return fmt::format("{}", fmt::join(_deeds, ", "));
}

std::string RandomHand::WhatCanBeTapped() const {
  std::set<std::string> names;
  for (auto& target : Targets())
    if (target.CanBeTapped()) names.insert(target.name);
  return fmt::format("{}", fmt::join(names, ", "));
}

std::set<std::string> RandomHand::DeadButtons() const {
  std::set<std::string> names;
  for (auto& target : Targets()) {
    if (target.CanBeTapped()) {
      // A button that can be reached is dead without listeners; a covered one is dead only if what
      // covers it is unseen.
      if (LeadsNowhere(*target.object)) names.insert(target.name + " leads nowhere");
    } else if (target.object->Get<Button>()) {
      if (auto cover = UnseenThingOver(*target.object, target.place); !cover.empty())
        names.insert(fmt::format("{} under {}", target.name, cover));
    }
  }
  return names;
}
