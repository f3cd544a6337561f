// The scene: a tree of named objects, each with a place and components that give it its behaviour.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Action.h"
#include "engine/scene/Place.h"
#include "engine/scene/Ref.h"

namespace engine {

class Object;
class Scene;
class World;
struct ComponentType;

// A piece of behaviour on an object. The engine calls its hooks in this order: created, enabled, whatever its maker
// calls, then started before its first frame, each frame, disabled, destroyed.
class Component : public Living {
 public:
  Object& GetObject() const { return *_object; }
  Place& GetPlace() const;
  const std::string& Name() const;  // the object's

  bool IsEnabled() const { return _enabled; }  // the component's own switch
  void SetEnabled(bool enabled);
  bool IsActiveAndEnabled() const { return _running; }

  void Destroy();  // this component alone

  // Shortcuts to the object.
  template <class T>
  Ref<T> Get() const;
  template <class T>
  Ref<T> GetInChildren(bool withHidden = false) const;
  template <class T>
  Ref<T> GetInParents() const;

  const ComponentType* Type() const;                           // none when it is not registered
  static std::string ClassNameOf(const Component& component);  // without namespaces, as "RateUsPopup"

 protected:
  virtual void OnCreated() {}   // inside the call that makes it, or at the first activation of a hidden object
  virtual void OnEnabled() {}   // also each time the object is shown
  virtual void OnStart() {}     // once, before its first frame
  virtual void OnFrame();       // each frame
  virtual void OnLateFrame();   // each frame, after jobs, tweens and animators
  virtual void OnDisabled() {}  // also each time the object or a parent is hidden, and always before destroyed
  virtual void OnDestroyed() {}
  virtual void OnApplicationPause(bool paused) {}
  virtual void OnApplicationFocus(bool focused) {}
  virtual void OnLowMemory() {}
  virtual void OnApplicationQuit() {}

  // What it does to the drawing of its object. The renderer meets thousands of components in each frame and asks this.
  enum class DrawRole : std::uint8_t { None, Graphic, Canvas, FadeGroup, Clip, SortingGroup, ScratchMask };
  DrawRole _drawRole = DrawRole::None;

 private:
  friend class DrawList;
  friend class Object;
  friend class World;
  Object* _object = nullptr;
  mutable const ComponentType* _type = nullptr;
  bool _enabled = true;
  bool _created = false;
  bool _running = false;  // created, and shown: the hooks that follow run
  bool _started = false;
  bool _wantsFrames = true, _wantsLateFrames = true;  // off once the empty base hook was met
  bool _listed = false;
};

enum class Keep { WorldPlace, LocalPlace };

class Object final : public Living {
 public:
  // An empty object below the parent, or at the top of the scene that is open now.
  static Ref<Object> Make(std::string name, Ref<Object> parent = {}, bool active = true);

  // A copy of a template or of a live object in its present state, named after it with "(Clone)". References inside the
  // tree point into the copy. Below a parent it keeps its local place.
  static Ref<Object> Copy(const Ref<Object>& original, Ref<Object> parent = {});
  static Ref<Object> CopyAt(const Ref<Object>& original, Vec2 worldPosition, Ref<Object> parent = {});
  template <class T>
  static Ref<T> Copy(const Ref<T>& original, Ref<Object> parent = {}) {
    return Copy(Ref<Object>(original->GetObject()), parent)->template Get<T>();
  }

  ~Object() override;

  std::string name;
  std::string tag;
  Place place{*this};

  bool IsActive() const { return _active; }          // its own switch
  bool IsActiveInScene() const { return _visible; }  // its own and those of all its parents
  void SetActive(bool active);
  unsigned TimesHidden() const { return _timesHidden; }  // tells whether it was hidden meanwhile

  Ref<Object> Parent() const { return _parent; }
  void SetParent(Ref<Object> parent, Keep keep = Keep::WorldPlace);  // none: the top of the open scene
  Scene* GetScene() const;

  // Children in drawing order: later ones lie on top. Dying ones are passed over everywhere.
  std::vector<Ref<Object>> Children() const;
  int ChildCount() const;
  Ref<Object> Child(int index) const;
  int Index() const;  // among its living siblings
  void SetIndex(int index);
  void MoveFirst() { SetIndex(0); }
  void MoveLast();
  void DestroyChildren();
  bool IsBelow(const Object& other) const;

  Ref<Object> Find(std::string_view path) const;      // "child/grandchild", hidden ones too
  Ref<Object> FindDeep(std::string_view name) const;  // by name anywhere below, depth first, hidden ones too

  template <class T>
  Ref<T> Add() {
    auto component = std::make_unique<T>();
    T* raw = component.get();
    Attach(std::move(component));
    return raw;
  }
  Ref<Component> Add(std::string_view typeName);  // a registered one; none and a logged error if there is none

  // By base class too. Not found is an absent reference.
  template <class T>
  Ref<T> Get() const {
    for (auto& component : _components)
      if (component && component->IsAlive())
        if (auto* found = dynamic_cast<T*>(component.get())) return found;
    return {};
  }
  template <class T>
  Ref<T> GetOrAdd() {
    auto found = Get<T>();
    return found ? found : Add<T>();
  }
  template <class T>
  Ref<T> GetInChildren(bool withHidden = false) const;  // itself first, then depth first
  template <class T>
  Ref<T> GetInParents() const;  // itself first
  template <class T>
  std::vector<Ref<T>> GetAll() const;
  template <class T>
  std::vector<Ref<T>> GetAllInChildren(bool withHidden = false) const;
  std::vector<Ref<Component>> Components() const { return GetAll<Component>(); }

  void Destroy();     // at the end of the frame; from now on it counts as absent
  void DestroyNow();  // its hooks run before this returns

  // The same as Children() and Components() for those who look at many objects in every frame.
  template <class Visit>
  void ForEachChild(const Visit& visit) const {
    for (size_t i = 0; i < _children.size(); ++i)
      if (_children[i] && _children[i]->IsAlive()) visit(*_children[i]);
  }
  template <class Visit>
  void ForEachComponent(const Visit& visit) const {
    for (size_t i = 0; i < _components.size(); ++i)
      if (_components[i] && _components[i]->IsAlive()) visit(*_components[i]);
  }

  // Calls the function for each living object of this tree, parents first; it returns false to pass over what is below.
  template <class Visit>
  void Walk(const Visit& visit, bool withHidden = true) const;

 private:
  friend class Component;
  friend class Place;
  friend class Scene;
  friend class TemplateReader;
  friend class World;
  explicit Object(std::string name) : name(std::move(name)) {}
  static std::unique_ptr<Object> MakeLoose(std::string name);
  static std::unique_ptr<Object> CopyLoose(const Object& original);
  void Attach(std::unique_ptr<Component> component);
  void TakeChild(std::unique_ptr<Object> child);
  void Refresh(bool parentVisible);  // runs the hooks that follow from a change of what is shown
  void MarkTreeDying();
  void RunEndHooks();
  void CreateHooks();

  Object* _parent = nullptr;
  Scene* _scene = nullptr;  // set on a scene's root
  bool _active = true;
  bool _visible = false;
  unsigned _timesHidden = 0;
  bool _isTemplate = false;             // set on the root of a template: nothing in it ever runs
  std::shared_ptr<const void> _origin;  // the template that this was copied from, since references may lead into it
  std::vector<std::unique_ptr<Object>> _children;
  std::vector<std::unique_ptr<Component>> _components;
};

// A named tree of its own. The first scene stays; others come and go on top of it.
class Scene {
 public:
  const std::string& Name() const { return _name; }
  Object& Root() const { return *_root; }

 private:
  friend class World;
  std::string _name;
  Object* _root = nullptr;
};

// All open scenes, and the rounds that call the hooks.
class World {
 public:
  static Scene& AddScene(std::string name);
  static Scene& AddScene(std::string name, const Object& original);  // with copies of all that is in the original
  static void RemoveScene(Scene& scene);                             // its hooks run before this returns
  static std::vector<Scene*> Scenes();
  static Scene* FindScene(std::string_view name);
  static Scene& OpenScene();  // new top-level objects go here: the one opened last, or made for the purpose

  static Ref<Object> Find(std::string_view name);                   // in all open scenes, shown ones first
  static std::vector<Ref<Object>> FindByTag(std::string_view tag);  // shown ones
  template <class T>
  static Ref<T> FindFirst(bool withHidden = false);
  template <class T>
  static std::vector<Ref<T>> FindAll(bool withHidden = false);

  // The engine's rounds.
  static void StartNew();
  static void RunFrames();
  static void RunLateFrames();
  static void RemoveDestroyed();
  static Event<>& BeforeRemoval();  // the dying can still be used: who works for them ends that now
  static void TellPause(bool paused);
  static void TellFocus(bool focused);
  static void TellLowMemory();
  static void TellQuit();  // afterwards the application counts as not running
  static bool IsRunning();

  static int CountObjects();  // all that exist now, templates left out: for finding leaks
  static void Clear();        // closes every scene

 private:
  friend class Component;
  friend class Object;
  static void Enlist(Component& component);
  static void Bury(std::unique_ptr<Object> object);
  static void Bury(std::unique_ptr<Component> component);
  static void RemoveLater(Object& object);
  static void RemoveLater(Component& component);
};

template <class Visit>
void Object::Walk(const Visit& visit, bool withHidden) const {
  if (!IsAlive() || (!withHidden && !_visible)) return;
  if (!visit(const_cast<Object&>(*this))) return;
  for (size_t i = 0; i < _children.size(); ++i)
    if (_children[i]) _children[i]->Walk(visit, withHidden);
}

template <class T>
std::vector<Ref<T>> Object::GetAll() const {
  std::vector<Ref<T>> all;
  for (auto& component : _components)
    if (component && component->IsAlive())
      if (auto* found = dynamic_cast<T*>(component.get())) all.push_back(found);
  return all;
}

template <class T>
std::vector<Ref<T>> Object::GetAllInChildren(bool withHidden) const {
  std::vector<Ref<T>> all;
  Walk(
      [&](Object& each) {
        for (auto& found : each.GetAll<T>()) all.push_back(found);
        return true;
      },
      withHidden);
  return all;
}

template <class T>
Ref<T> Object::GetInChildren(bool withHidden) const {
  Ref<T> first;
  Walk(
      [&](Object& each) {
        if (!first) first = each.Get<T>();
        return !first;
      },
      withHidden);
  return first;
}

template <class T>
Ref<T> Object::GetInParents() const {
  for (const Object* each = this; each; each = each->_parent)
    if (auto found = each->Get<T>()) return found;
  return {};
}

template <class T>
Ref<T> Component::Get() const {
  return _object->Get<T>();
}
template <class T>
Ref<T> Component::GetInChildren(bool withHidden) const {
  return _object->GetInChildren<T>(withHidden);
}
template <class T>
Ref<T> Component::GetInParents() const {
  return _object->GetInParents<T>();
}
inline Place& Component::GetPlace() const {
  return _object->place;
}
inline const std::string& Component::Name() const {
  return _object->name;
}

template <class T>
Ref<T> World::FindFirst(bool withHidden) {
  for (Scene* scene : Scenes())
    if (auto found = scene->Root().GetInChildren<T>(withHidden)) return found;
  return {};
}

template <class T>
std::vector<Ref<T>> World::FindAll(bool withHidden) {
  std::vector<Ref<T>> all;
  for (Scene* scene : Scenes())
    for (auto& found : scene->Root().GetAllInChildren<T>(withHidden)) all.push_back(found);
  return all;
}

}  // namespace engine
