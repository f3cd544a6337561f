/*
 * Keeps the tree of objects, their components and the scenes, and runs the hooks of a component's
 * life. Refresh turns the switches of a tree into OnCreated, OnEnabled and OnDisabled, and Enlist
 * puts components on the World's lists for OnStart and the frame rounds. Destroying takes three
 * steps: things are marked at once, RemoveDestroyed runs their end hooks and buries them, and
 * their memory goes when the lists no longer name them. Hooks may change the tree while it is
 * being walked, which is why loops go by index and flags are set before a hook is called.
 */
#include "engine/scene/Object.h"

#include "engine/basics/Console.h"
#include "engine/content/Describe.h"
#include "engine/content/TemplateReader.h"

namespace engine {
namespace {

// Where the pieces lie that were removed while code may still be running in them. Emptied when the frame ends.
struct WorldState {
  std::vector<std::unique_ptr<Scene>> scenes;
  // Owns the root objects; a Scene just points to its root, which outlives it until the buried are
  // freed.
  std::vector<std::unique_ptr<Object>> roots;
  Scene* open = nullptr;
  std::vector<Component*> running;  // those that have gone leave it when the frame ends
  std::vector<Component*> notStarted;
  // References, as an object may be gone with its parent before its own turn comes.
  std::vector<Ref<Object>> dyingObjects;
  std::vector<Ref<Component>> dyingComponents;
  std::vector<std::unique_ptr<Object>> buriedObjects;
  std::vector<std::unique_ptr<Component>> buriedComponents;
  bool quit = false;
};

WorldState& State() {
  static auto* state = new WorldState;  // outlives everything, so that late destructors find it
  return *state;
}

// Runs a round over a list that may grow meanwhile.
template <class Round>
void ForEachRunning(const Round& round) {
  // The count is taken first, so components that join during the round wait for the next one. An
  // index survives the growth of the list, where an iterator might not.
  auto& running = State().running;
  for (size_t i = 0, count = running.size(); i < count; ++i)
    if (running[i]->IsAlive()) round(*running[i]);
}

}  // namespace

// ---- Component

void Component::OnFrame() {
  // Reached when a class does not override the hook: after one empty call, RunFrames passes the
  // component by. An override that calls this one switches itself off as well.
  _wantsFrames = false;
}
void Component::OnLateFrame() {
  _wantsLateFrames = false;
}

std::string Component::ClassNameOf(const Component& component) {
  std::string name = TypeName(typeid(component));
  // The part after the last colon: engine::Canvas becomes Canvas.
  auto colon = name.rfind(':');
  return colon == std::string::npos ? name : name.substr(colon + 1);
}

const ComponentType* Component::Type() const {
  // Looked up once and kept. A type that was not found is looked up again at the next call.
  if (!_type) _type = ComponentType::Find(typeid(*this));
  return _type;
}

void Component::SetEnabled(bool enabled) {
  if (_enabled == enabled) return;
  _enabled = enabled;
  // While the object is hidden or the component not yet created, changing the switch is enough:
  // Refresh reads it when the object is shown.
  if (!_object || !_created || !_object->_visible) return;
  if (enabled) {
    World::Enlist(*this);
  } else if (_running) {
    _running = false;
    Guard("disabling a component", [&] { OnDisabled(); });
  }
}

void Component::Destroy() {
  if (!IsAlive()) return;
  // Marked now, so that the frame rounds skip it at once; the hooks wait for
  // World::RemoveDestroyed.
  MarkDying();
  World::RemoveLater(*this);
}

// ---- Object

std::unique_ptr<Object> Object::MakeLoose(std::string name) {
  return std::unique_ptr<Object>(new Object(std::move(name)));
}

Object::~Object() = default;

Ref<Object> Object::Make(std::string name, Ref<Object> parent, bool active) {
  auto made = MakeLoose(std::move(name));
  // Set before TakeChild, which may run the creation hooks straight away.
  made->_active = active;
  Object* raw = made.get();
  (parent ? *parent : World::OpenScene().Root()).TakeChild(std::move(made));
  return raw;
}

std::unique_ptr<Object> Object::CopyLoose(const Object& original) {
  struct Pair {
    Component* from;
    Component* to;
  };
  // Pairs originals with their copies. It has to be complete before fields are copied, so that a
  // field that points into the original tree can be led to its counterpart in the copy, even one
  // that is made later.
  CopyMap map;
  std::vector<Pair> pairs;
  pairs.reserve(64);
  auto copyTree = [&](auto& self, const Object& source) -> std::unique_ptr<Object> {
    auto copy = MakeLoose(source.name);
    copy->tag = source.tag;
    copy->_active = source._active;
    copy->place.CopyFrom(source.place);
    map.Add(source, *copy);
    copy->_components.reserve(source._components.size());
    for (auto& component : source._components) {
      if (!component || !component->IsAlive()) continue;
      const ComponentType* type = component->Type();
      if (!type || !type->make) {
        Console::Warning("{}: {} is not registered and was left out of a copy", source.name,
                         TypeName(typeid(*component)));
        continue;
      }
      std::unique_ptr<Component> made(type->make());
      made->_object = copy.get();
      made->_type = type;
      made->_enabled = component->_enabled;
      map.Add(*component, *made);
      pairs.push_back({component.get(), made.get()});
      copy->_components.push_back(std::move(made));
    }
    copy->_children.reserve(source._children.size());
    for (auto& child : source._children) {
      if (!child || !child->IsAlive()) continue;
      copy->_children.push_back(self(self, *child));
      // Linked by hand instead of through TakeChild, so no hook runs while the copy is incomplete.
      copy->_children.back()->_parent = copy.get();
    }
    return copy;
  };
  auto copy = copyTree(copyTree, original);
  // The types are known here, because Type() has stored them while the tree was copied.
  for (auto& [from, to] : pairs)
    for (const Field* field : from->_type->AllFields()) field->type->copy(field->slot(*from), field->slot(*to), map);

  // Goes up from the original to the nearest object that is a template or already has an origin,
  // so a copy of a mere part still knows where it came from.
  for (const Object* each = &original; each && !copy->_origin; each = each->_parent)
    copy->_origin = each->_isTemplate ? TemplateReader::TreeOf(*each) : each->_origin;
  return copy;
}

Ref<Object> Object::Copy(const Ref<Object>& original, Ref<Object> parent) {
  auto copy = CopyLoose(*original);
  copy->name += "(Clone)";
  Object* raw = copy.get();
  (parent ? *parent : World::OpenScene().Root()).TakeChild(std::move(copy));
  return raw;
}

Ref<Object> Object::CopyAt(const Ref<Object>& original, Vec2 worldPosition, Ref<Object> parent) {
  bool active = original->_active;
  // Hidden until it stands where it belongs: its created hook may look.
  original->_active = false;
  Ref<Object> copy;
  Guard("copying an object", [&] { copy = Copy(original, parent); });
  original->_active = active;
  // Empty when copying has failed inside Guard. By now the original has its own switch back in
  // either case.
  if (!copy) return copy;
  copy->place.SetWorldPosition(worldPosition);
  copy->SetActive(active);
  return copy;
}

void Object::Attach(std::unique_ptr<Component> component) {
  component->_object = this;
  Component* raw = component.get();
  _components.push_back(std::move(component));
  // On a hidden object the component just waits; CreateHooks creates it when the object is first
  // shown.
  if (!_visible) return;
  raw->_created = true;
  Guard("creating a component", [&] { raw->OnCreated(); });
  // The hook may have destroyed or disabled the component or hidden the object, so everything is
  // asked again.
  if (raw->IsAlive() && _visible && raw->_enabled) World::Enlist(*raw);
}

Ref<Component> Object::Add(std::string_view typeName) {
  const ComponentType* type = ComponentType::Find(typeName);
  if (!type || !type->make) {
    Console::Error("{}: there is no component named {}", name, typeName);
    return {};
  }
  std::unique_ptr<Component> component(type->make());
  Component* raw = component.get();
  Attach(std::move(component));
  return raw;
}

void Object::TakeChild(std::unique_ptr<Object> child) {
  Object* raw = child.get();
  raw->_parent = this;
  _children.push_back(std::move(child));
  raw->place.Changed();
  // A child that comes under a visible parent gets its hooks here, before the caller has it back.
  raw->Refresh(_visible);
}

void Object::SetActive(bool active) {
  if (_active == active) return;
  _active = active;
  // Children keep their own switches and follow the visibility of this object.
  Refresh(_parent && _parent->_visible);
}

// Makes what is shown agree with the switches: first everything new is created, then enabled; or all is disabled.
void Object::Refresh(bool parentVisible) {
  bool visible = parentVisible && _active && IsAlive();
  if (visible == _visible) return;
  std::vector<Ref<Object>> tree;
  auto mark = [&](auto& self, Object& each, bool shown) -> void {
    shown = shown && each._active && each.IsAlive();
    // Nothing changes here, so nothing changes below either, and the walk can stop. The whole tree
    // is marked before the first hook runs, so hooks see the new state throughout.
    if (shown == each._visible) return;
    each._visible = shown;
    if (!shown) ++each._timesHidden;
    tree.emplace_back(each);
    for (auto& child : each._children)
      if (child) self(self, *child, shown);
  };
  mark(mark, *this, parentVisible);

  // A hook may hide or show parts of the tree again; each step therefore looks at the present state.
  for (auto& object : tree)
    if (Object* each = object.GetEvenIfDying()) each->CreateHooks();
  // A second pass, so that for a parent and its child the order is: both created, then both
  // enabled. OnEnabled can thus count on what OnCreated has prepared anywhere in the tree.
  for (auto& object : tree) {
    Object* each = object.GetEvenIfDying();
    if (!each) continue;
    for (size_t i = 0; i < each->_components.size(); ++i) {
      Component* component = each->_components[i].get();
      if (!component || !component->_created) continue;
      if (each->_visible && component->_enabled && component->IsAlive()) {
        World::Enlist(*component);
      } else if (!each->_visible && component->_running) {
        component->_running = false;
        Guard("disabling a component", [&] { component->OnDisabled(); });
      }
    }
  }
}

void Object::CreateHooks() {
  for (size_t i = 0; i < _components.size() && _visible; ++i) {
    Component* component = _components[i].get();
    if (!component || component->_created || !component->IsAlive()) continue;
    // Set before the hook, which may lead back here through Refresh. If the hook hides the object,
    // the loop ends and the rest is created at the next showing.
    component->_created = true;
    Guard("creating a component", [&] { component->OnCreated(); });
  }
}

void Object::SetParent(Ref<Object> parent, Keep keep) {
  Object& target = parent ? *parent : World::OpenScene().Root();
  // With the same parent even the place among the siblings stays.
  if (&target == _parent) return;
  if (&target == this || target.IsBelow(*this)) {
    Console::Error("{}: an object can't move below itself", name);
    return;
  }
  // Where it rests: a clip that moves it at the moment goes on in the new parent.
  Vec2 position = _parent->place.LocalToWorld(place.LocalPosition()), scale = place.WorldScale();
  float rotation = place.WorldRotation();
  auto& siblings = _parent->_children;
  auto self = std::find_if(siblings.begin(), siblings.end(), [&](auto& each) { return each.get() == this; });
  auto owned = std::move(*self);
  siblings.erase(self);
  target._children.push_back(std::move(owned));
  _parent = &target;
  place.Changed();
  if (keep == Keep::WorldPlace) {
    Vec2 outer = target.place.WorldScale();
    // Divides out the new parent's scale: a world scale of 216 below a parent of 108 becomes 2
    // here. A parent flattened to 0 can't be divided by, so 1 is taken.
    place.SetLocalScale({outer.x != 0 ? scale.x / outer.x : 1, outer.y != 0 ? scale.y / outer.y : 1});
    place.SetWorldRotation(rotation);
    place.SetWorldPosition(position);
  }
  // Between two visible parents nothing changes, and no hook runs.
  Refresh(target._visible);
}

Scene* Object::GetScene() const {
  const Object* top = this;
  while (top->_parent) top = top->_parent;
  return top->_scene;
}

std::vector<Ref<Object>> Object::Children() const {
  // A list of its own, so a caller may destroy or move children while going through it.
  std::vector<Ref<Object>> living;
  living.reserve(_children.size());
  for (auto& child : _children)
    if (child && child->IsAlive()) living.emplace_back(*child);
  return living;
}

int Object::ChildCount() const {
  return static_cast<int>(
      std::count_if(_children.begin(), _children.end(), [](auto& child) { return child && child->IsAlive(); }));
}

Ref<Object> Object::Child(int index) const {
  // Counts the living: with a dying child before A and B, index 1 is B. An index below zero or
  // past the end gives an empty reference.
  for (auto& child : _children)
    if (child && child->IsAlive() && index-- == 0) return *child;
  return {};
}

int Object::Index() const {
  int index = 0;
  if (_parent)
    for (auto& sibling : _parent->_children) {
      if (sibling.get() == this) break;
      if (sibling && sibling->IsAlive()) ++index;
    }
  return index;
}

void Object::SetIndex(int index) {
  if (!_parent) return;
  auto& siblings = _parent->_children;
  auto self = std::find_if(siblings.begin(), siblings.end(), [&](auto& each) { return each.get() == this; });
  auto owned = std::move(*self);
  siblings.erase(self);
  // Counted without the moved object: in A, B, C, index 1 for A passes B and stops at C, which
  // gives B, A, C. Zero or less goes before the first living sibling, a large index to the end.
  auto position = siblings.begin();
  for (; position != siblings.end(); ++position)
    if (*position && (*position)->IsAlive() && index-- <= 0) break;
  siblings.insert(position, std::move(owned));
}

void Object::MoveLast() {
  if (_parent) SetIndex(static_cast<int>(_parent->_children.size()));
}

void Object::DestroyChildren() {
  for (auto& child : Children()) child->Destroy();
}

bool Object::IsBelow(const Object& other) const {
  for (const Object* each = _parent; each; each = each->_parent)
    if (each == &other) return true;
  return false;
}

Ref<Object> Object::Find(std::string_view path) const {
  auto slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  for (auto& child : _children) {
    if (!child || !child->IsAlive() || child->name != first) continue;
    if (slash == std::string_view::npos) return *child;
    // Siblings may share a name, so a child without the rest of the path does not end the search.
    if (auto found = child->Find(path.substr(slash + 1))) return found;
  }
  return {};
}

Ref<Object> Object::FindDeep(std::string_view wanted) const {
  Ref<Object> found;
  Walk([&](Object& each) {
    // Testing found keeps the first match, whatever Walk still visits afterwards.
    if (!found && &each != this && each.name == wanted) found = each;
    return !found;
  });
  return found;
}

void Object::MarkTreeDying() {
  // A dying object has had its tree marked before, so the walk stops there.
  if (!IsAlive()) return;
  MarkDying();
  for (auto& component : _components)
    if (component && component->IsAlive()) component->MarkDying();
  for (auto& child : _children)
    if (child) child->MarkTreeDying();
}

void Object::Destroy() {
  if (!IsAlive()) return;
  MarkTreeDying();
  World::RemoveLater(*this);
}

void Object::DestroyNow() {
  MarkTreeDying();
  // The hooks run while the object still hangs on its parent, and they may reorder the siblings;
  // its place is therefore looked up afterwards.
  RunEndHooks();
  if (!_parent) return;
  auto& siblings = _parent->_children;
  auto self = std::find_if(siblings.begin(), siblings.end(), [&](auto& each) { return each.get() == this; });
  if (self == siblings.end()) return;
  // Kept in memory rather than deleted, as code of this tree may still be on the stack.
  World::Bury(std::move(*self));
  siblings.erase(self);
  _parent = nullptr;
}

// Disabled for the whole tree, then destroyed, children first.
void Object::RunEndHooks() {
  auto disable = [](auto& self, Object& each) -> void {
    each._visible = false;
    for (size_t i = 0; i < each._components.size(); ++i) {
      Component* component = each._components[i].get();
      if (!component || !component->_running) continue;
      component->_running = false;
      Guard("disabling a component", [&] { component->OnDisabled(); });
    }
    for (size_t i = 0; i < each._children.size(); ++i)
      if (each._children[i]) self(self, *each._children[i]);
  };
  auto destroy = [](auto& self, Object& each) -> void {
    for (size_t i = 0; i < each._children.size(); ++i)
      if (each._children[i]) self(self, *each._children[i]);
    for (size_t i = 0; i < each._components.size(); ++i) {
      Component* component = each._components[i].get();
      if (!component || !component->_created) continue;
      // Cleared before the hook, so a component that was destroyed by itself and again with its
      // object hears of it once.
      component->_created = false;
      Guard("destroying a component", [&] { component->OnDestroyed(); });
    }
  };
  disable(disable, *this);
  destroy(destroy, *this);
}

// ---- World

Scene& World::AddScene(std::string name) {
  // The empty object is a temporary that lives until the call has returned.
  return AddScene(std::move(name), *Object::MakeLoose({}));
}

Scene& World::AddScene(std::string name, const Object& original) {
  auto& state = State();
  auto scene = std::make_unique<Scene>();
  auto root = Object::CopyLoose(original);
  root->name = name;
  scene->_name = std::move(name);
  scene->_root = root.get();
  root->_scene = scene.get();
  state.roots.push_back(std::move(root));
  state.scenes.push_back(std::move(scene));
  // Scene and root are listed and open before Refresh, so hooks that make objects or look for the
  // scene already find it.
  state.open = state.scenes.back().get();
  Scene& opened = *state.open;
  opened._root->Refresh(true);
  return opened;
}

void World::RemoveScene(Scene& scene) {
  auto& state = State();
  Object& root = scene.Root();
  // Hooks run while the scene is still listed. Its entries are searched for afterwards, as a hook
  // may have added or removed others.
  root.MarkTreeDying();
  root.RunEndHooks();
  auto ownedRoot =
      std::find_if(state.roots.begin(), state.roots.end(), [&](auto& each) { return each.get() == &root; });
  auto ownedScene =
      std::find_if(state.scenes.begin(), state.scenes.end(), [&](auto& each) { return each.get() == &scene; });
  root._scene = nullptr;
  Bury(std::move(*ownedRoot));
  state.roots.erase(ownedRoot);
  state.scenes.erase(ownedScene);
  if (state.open == &scene) state.open = state.scenes.empty() ? nullptr : state.scenes.back().get();
}

std::vector<Scene*> World::Scenes() {
  std::vector<Scene*> scenes;
  for (auto& scene : State().scenes) scenes.push_back(scene.get());
  return scenes;
}

Scene* World::FindScene(std::string_view name) {
  for (auto& scene : State().scenes)
    if (scene->Name() == name) return scene.get();
  return nullptr;
}

Scene& World::OpenScene() {
  // Makes a scene on demand, so objects can be made in an empty world.
  return State().open ? *State().open : AddScene("scene");
}

Ref<Object> World::Find(std::string_view name) {
  Ref<Object> shown, hidden;
  for (Scene* scene : Scenes())
    scene->Root().Walk([&](Object& each) {
      if (each.name == name) {
        // A shown object wins over a hidden one that comes earlier; hidden keeps the first match
        // of either kind as a fallback.
        if (each.IsActiveInScene() && !shown) shown = each;
        if (!hidden) hidden = each;
      }
      return !shown;
    });
  return shown ? shown : hidden;
}

std::vector<Ref<Object>> World::FindByTag(std::string_view tag) {
  std::vector<Ref<Object>> found;
  for (Scene* scene : Scenes())
    scene->Root().Walk(
        [&](Object& each) {
          if (each.tag == tag) found.emplace_back(each);
          return true;
        },
        false);
  return found;
}

void World::Enlist(Component& component) {
  if (component._running) return;
  component._running = true;
  auto& state = State();
  // Disabling clears _running and leaves the entry in the list, so a component that is enabled
  // again must not be added twice.
  if (!component._listed) {
    component._listed = true;
    state.running.push_back(&component);
  }
  if (!component._started) state.notStarted.push_back(&component);
  Guard("enabling a component", [&] { component.OnEnabled(); });
}

void World::StartNew() {
  auto& waiting = State().notStarted;
  for (size_t i = 0, count = waiting.size(); i < count; ++i) {
    Component* component = waiting[i];
    // Switched off and on before its start, a component waits here twice; _started lets the second
    // entry pass. One that is off now leaves the list below and returns through Enlist.
    if (component->_started || !component->_running || !component->IsAlive()) continue;
    component->_started = true;
    Guard("starting a component", [&] { component->OnStart(); });
  }
  // Components that came meanwhile are started before their own first frame, which is the next one.
  std::erase_if(waiting, [](Component* each) { return each->_started || !each->_running; });
}

void World::RunFrames() {
  ForEachRunning([](Component& each) {
    if (each._running && each._started && each._wantsFrames) Guard("running a frame", [&] { each.OnFrame(); });
  });
}

void World::RunLateFrames() {
  ForEachRunning([](Component& each) {
    if (each._running && each._started && each._wantsLateFrames)
      Guard("running a late frame", [&] { each.OnLateFrame(); });
  });
}

void World::RemoveLater(Object& object) {
  State().dyingObjects.emplace_back(object);
}
void World::RemoveLater(Component& component) {
  State().dyingComponents.emplace_back(component);
}
void World::Bury(std::unique_ptr<Object> object) {
  State().buriedObjects.push_back(std::move(object));
}
void World::Bury(std::unique_ptr<Component> component) {
  State().buriedComponents.push_back(std::move(component));
}

void World::RemoveDestroyed() {
  // Single components go first, then whole objects. Both only move into the buried lists here; the
  // memory is freed as the function ends.
  auto& state = State();
  // Hooks that run here may destroy more.
  for (size_t i = 0; i < state.dyingComponents.size(); ++i) {
    Component* component = state.dyingComponents[i].GetEvenIfDying();
    if (!component) continue;
    if (component->_running) {
      component->_running = false;
      Guard("disabling a component", [&] { component->OnDisabled(); });
    }
    if (component->_created) {
      component->_created = false;
      Guard("destroying a component", [&] { component->OnDestroyed(); });
    }
    auto& siblings = component->_object->_components;
    auto self = std::find_if(siblings.begin(), siblings.end(), [&](auto& each) { return each.get() == component; });
    // Its object no longer holds it, so there is nothing left to bury.
    if (self == siblings.end()) continue;
    Bury(std::move(*self));
    siblings.erase(self);
  }
  state.dyingComponents.clear();
  for (size_t i = 0; i < state.dyingObjects.size(); ++i)
    if (Object* object = state.dyingObjects[i].GetEvenIfDying()) object->DestroyNow();
  state.dyingObjects.clear();

  if (state.buriedObjects.empty() && state.buriedComponents.empty()) return;
  // Raised while the buried things are still whole, so listeners can let go of what belongs to
  // them.
  BeforeRemoval().Raise();
  // Clearing _listed marks what must leave the running lists. One sweep then drops these pointers,
  // which has to happen before the components are deleted.
  for (auto& component : state.buriedComponents) component->_listed = false;
  auto forgetTree = [&](auto& self, Object& each) -> void {
    for (auto& component : each._components)
      if (component) component->_listed = false;
    for (auto& child : each._children)
      if (child) self(self, *child);
  };
  for (auto& object : state.buriedObjects) forgetTree(forgetTree, *object);
  for (auto* list : {&state.running, &state.notStarted})
    std::erase_if(*list, [](Component* each) { return !each->_listed; });
  // A destructor may bury more; that waits for the next frame.
  auto objects = std::move(state.buriedObjects);
  auto components = std::move(state.buriedComponents);
  // A vector that was moved from has no promised content, so it is emptied before destructors bury
  // more in it.
  state.buriedObjects.clear();
  state.buriedComponents.clear();
}

Event<>& World::BeforeRemoval() {
  // Not deleted at exit, so late destructors can still use it.
  static auto* event = new Event<>;
  return *event;
}

void World::TellPause(bool paused) {
  ForEachRunning([&](Component& each) {
    // Does not ask for _started: a component may hear of a pause before its OnStart.
    if (each._running) Guard("pausing", [&] { each.OnApplicationPause(paused); });
  });
}

void World::TellFocus(bool focused) {
  ForEachRunning([&](Component& each) {
    if (each._running) Guard("changing focus", [&] { each.OnApplicationFocus(focused); });
  });
}

void World::TellLowMemory() {
  ForEachRunning([](Component& each) {
    if (each._running) Guard("freeing memory", [&] { each.OnLowMemory(); });
  });
}

void World::TellQuit() {
  ForEachRunning([](Component& each) {
    if (each._running) Guard("quitting", [&] { each.OnApplicationQuit(); });
  });
  // Set after the hooks, so IsRunning is still true in OnApplicationQuit but false in the end
  // hooks that Clear runs next.
  State().quit = true;
}

bool World::IsRunning() {
  return !State().quit;
}

int World::CountObjects() {
  int count = 0;
  for (auto& root : State().roots)
    root->Walk([&](Object& each) {
      // Roots have no parent and belong to their scenes, so they are not counted.
      if (each._parent) ++count;
      return true;
    });
  return count;
}

void World::Clear() {
  while (!State().scenes.empty()) RemoveScene(*State().scenes.back());
  // Frees what the scenes have buried; the flag is then reset for another start in the same
  // process.
  RemoveDestroyed();
  State().quit = false;
}

}  // namespace engine
