/*
 * Queues scene loads and unloads and carries them out in Step, in the order asked, one frame after
 * the request at the earliest. When a scene uses templates, they and the files it names are first
 * read in portions over several frames; meanwhile Step returns and later orders wait. LoadNow and
 * UnloadNow go past the queue, and raise OnLoaded or OnUnloaded once World has changed. An order's
 * own callback hears the result last.
 */
#include "engine/scene/Scenes.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/content/TemplateShelf.h"
#include "engine/scene/Object.h"

namespace engine {
namespace {

constexpr int FilesOfFrame = 24;

// What a template refers to, also through those that it extends.
struct Used {
  std::set<std::string> templates, extended, pictures, sounds;
};

void GatherUsed(const ContentValue& element, Used& used) {
  for (const auto& attribute : element.attributes) {
    if (attribute.name == "sprite") used.pictures.insert(attribute.text);
    if (attribute.name == "audioclip") used.sounds.insert(attribute.text);
    // An attribute whose text is the name of a template counts as a use of it. "name" is left out,
    // or an object merely called like a template would count too.
    const ContentValue* other = attribute.name == "name" ? nullptr : TemplateShelf::FindSource(attribute.text);
    if (!other) continue;
    if (attribute.name != "extends")
      used.templates.insert(attribute.text);
    else if (used.extended.insert(attribute.text).second)
      GatherUsed(*other, used);
  }
  for (const auto& inner : element.elements) GatherUsed(inner, used);
}

// What was asked for and is done in a later frame.
struct Order {
  std::string name;
  Action<bool> done;
  bool loads;
  std::uint64_t frame;
  std::optional<std::vector<std::string>> toRead;
  // Its size is also the index of the next entry in toRead, so an absent template must be pushed
  // too, or reading would never get past it.
  std::vector<Ref<Object>> read;
  Used used;
  std::vector<std::shared_ptr<const void>> files;  // held until the scene holds them

  // False when none was left.
  bool ReadFiles() {
    // Pictures and sounds share the allowance: with 20 and 10 of them, the first call reads 20
    // pictures and 4 sounds, the second 6 sounds, and the third returns false.
    int left = FilesOfFrame;
    for (; left > 0 && !used.pictures.empty(); --left)
      files.push_back(Resources::Find<Sprite>(used.pictures.extract(used.pictures.begin()).value()));
    for (; left > 0 && !used.sounds.empty(); --left)
      files.push_back(Resources::Find<SoundClip>(used.sounds.extract(used.sounds.begin()).value()));
    return left < FilesOfFrame;
  }

  // A machine brings a dozen pop-ups, too many for one frame: they are read ahead. False when nothing is left to read.
  bool ReadAhead() {
    // The first call only gathers. With two templates and 30 files, calls 2 and 3 read the files,
    // calls 4 to 6 the templates and the scene, and call 7 returns false, so that the scene is
    // built in that same Step.
    if (!toRead) {
      if (auto* scene = TemplateShelf::FindSource("scenes/" + name)) GatherUsed(*scene, used);
      toRead.emplace(used.templates.begin(), used.templates.end());
      if (!toRead->empty()) toRead->push_back("scenes/" + name);  // a scene that needs no other is read at once
      return !toRead->empty();
    }
    if (read.size() == toRead->size()) return false;
    if (ReadFiles()) return true;
    read.push_back(Template::Find((*toRead)[read.size()]));
    return true;
  }
};

std::vector<Order>& Orders() {
  static auto* orders = new std::vector<Order>;
  return *orders;
}

}  // namespace

Event<const std::string&> Scenes::OnLoaded, Scenes::OnUnloaded;

void Scenes::Load(std::string name, Action<bool> done) {
  Orders().push_back({std::move(name), std::move(done), true, Clock::Frame()});
}

void Scenes::CancelLoad(std::string_view name) {
  // Drops every waiting load of that name, also one that is half read; unloads stay in the queue.
  std::erase_if(Orders(), [&](const Order& order) { return order.loads && order.name == name; });
}

void Scenes::Unload(std::string name, Action<bool> done) {
  Orders().push_back({std::move(name), std::move(done), false, Clock::Frame()});
}

Scene* Scenes::LoadNow(std::string name) {
  auto original = Template::Find("scenes/" + name);
  if (!original) {
    Console::Error("There is no scene named {}", name);
    return nullptr;
  }
  Scene& scene = World::AddScene(name, *original);
  OnLoaded(name);
  return &scene;
}

bool Scenes::UnloadNow(std::string_view name) {
  Scene* scene = World::FindScene(name);
  if (!scene) return false;
  // Copied before the removal, since the listeners are told the name when the scene is no longer
  // there.
  std::string unloaded = scene->Name();
  World::RemoveScene(*scene);
  OnUnloaded(unloaded);
  return true;
}

std::vector<std::string> Scenes::Loaded() {
  std::vector<std::string> names;
  for (Scene* scene : World::Scenes()) names.push_back(scene->Name());
  return names;
}

void Scenes::Step() {
  auto& orders = Orders();
  // An order given by a hook or callback during this loop carries the current frame, so it waits
  // for the next one and can't keep the loop going.
  while (!orders.empty() && orders.front().frame < Clock::Frame()) {
    bool isReading = false;
    Guard("reading a scene", [&] { isReading = orders.front().loads && orders.front().ReadAhead(); });
    if (isReading) return;
    // Taken out of the queue before anything is told: hooks and callbacks may call Load or Unload,
    // which can move the vector's contents.
    Order order = std::move(orders.front());
    orders.erase(orders.begin());
    bool isDone = false;
    Guard("changing scenes", [&] { isDone = order.loads ? LoadNow(order.name) != nullptr : UnloadNow(order.name); });
    Guard("telling that a scene changed", [&] { order.done(isDone); });
  }
}

}  // namespace engine
