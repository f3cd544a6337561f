#include "engine/scene/Scenes.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/content/Template.h"
#include "engine/scene/Object.h"

namespace engine {
namespace {

// What was asked for and is done in a later frame.
struct Order {
  std::string name;
  Action<bool> done;
  bool loads;
  std::uint64_t frame;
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
  std::vector<Order> due;
  std::erase_if(Orders(), [&](Order& order) {
    if (order.frame >= Clock::Frame()) return false;
    due.push_back(std::move(order));
    return true;
  });
  for (auto& order : due) {
    bool isDone = false;
    Guard("changing scenes", [&] { isDone = order.loads ? LoadNow(order.name) != nullptr : UnloadNow(order.name); });
    Guard("telling that a scene changed", [&] { order.done(isDone); });
  }
}

}  // namespace engine
