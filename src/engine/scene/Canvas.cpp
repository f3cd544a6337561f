/*
 * Keeps the screen's size, the layers and the enabled cameras in one shared state, and builds from
 * it the matrices between world units and pixels. Screen::SetSize just leaves a mark;
 * Canvas::FitAll takes it, fits the outermost canvases and then raises ScreenResized. Cameras join
 * the list when enabled and leave it when disabled, and Camera::Of picks one of them for an
 * object. Camera::View builds on the scale of ScreenView, so both follow the same screen.
 */
#include "engine/scene/Canvas.h"

#include <sstream>

#include "engine/content/ContentFolder.h"
#include "engine/content/Describe.h"
#include "engine/scene/ScreenResized.h"

namespace engine {

REGISTER_COMPONENT(Canvas);
REGISTER_COMPONENT(Camera);

namespace {

struct ScreenState {
  Vec2 size{1280, 720};
  float dotsPerInch = 96;
  bool changed = false;
  std::map<std::string, int, std::less<>> layers;
  std::vector<Ref<Camera>> cameras;  // those that are on
};

ScreenState& TheScreen() {
  // Made at the first use and never destroyed, so the order in which statics start and end doesn't
  // matter.
  static auto* state = new ScreenState;
  return *state;
}

}  // namespace

// ---- Screen

Vec2 Screen::Size() {
  return TheScreen().size;
}

void Screen::SetSize(Vec2 pixels) {
  // At least one pixel each way, so that Aspect and the inverse views never divide by zero.
  pixels = {std::max(1.0f, pixels.x), std::max(1.0f, pixels.y)};
  if (pixels == TheScreen().size) return;
  TheScreen().size = pixels;
  TheScreen().changed = true;
}

float Screen::DotsPerInch() {
  return TheScreen().dotsPerInch;
}
void Screen::SetDotsPerInch(float dots) {
  if (dots > 0) TheScreen().dotsPerInch = dots;
}

Event<>& ScreenResized() {
  static auto* event = new Event<>;
  return *event;
}

// What is narrower than a tablet, such as a phone that folds open, shows more of the height instead.
Matrix ScreenView() {
  constexpr float LeastWidth = 1440;
  Vec2 size = Screen::Size();
  // At 1920 x 1080 this is min(1, 1.33) = 1. At 1080 x 1920 it is min(1.78, 0.75) = 0.75, and 1920
  // / 0.75 = 2560 units of height are seen.
  float scale = std::min(size.y / ReferenceSize.y, size.x / LeastWidth);
  return {{scale, 0}, {0, scale}, size / 2};
}

Vec2 WorldToScreen(Vec2 world) {
  return ScreenView() * world;
}
Vec2 ScreenToWorld(Vec2 pixels) {
  return ScreenView().Inverse() * pixels;
}

// ---- Canvas

bool Canvas::IsOutermost() const {
  auto parent = GetObject().Parent();
  // Asks from the parent on, so that the canvas doesn't find itself.
  return !parent || !parent->GetInParents<Canvas>();
}

void Canvas::Fit() {
  Vec2 screen = Screen::Size();
  float fitsWidth = screen.x / ReferenceSize.x, fitsHeight = ScreenView().xAxis.x;
  // Blends by ratio. At 2560 x 1080 the fits are 1.33 and 1: matchHeight 0 gives a canvas of 1920
  // x 810 units, matchHeight 1 one of 2560 x 1080.
  float pixelsPerUnit = std::pow(fitsWidth, 1 - matchHeight) * std::pow(fitsHeight, matchHeight);
  // ScreenView multiplies by fitsHeight later, so it is divided out here.
  float scale = pixelsPerUnit / fitsHeight;
  Place& place = GetPlace();
  auto parent = GetObject().Parent();
  Vec2 outer = parent ? parent->place.WorldScale() : Vec2{1, 1};
  place.SetPivot({0.5f, 0.5f});
  place.SetSize(screen / pixelsPerUnit);
  // Divides out the parent's scale, so the canvas fits the screen wherever it hangs; a parent
  // scaled to 0 can't be undone and gives 1.
  place.SetLocalScale({outer.x != 0 ? scale / outer.x : 1, outer.y != 0 ? scale / outer.y : 1});
  place.SetWorldPosition({0, 0});
}

void Canvas::FitAll() {
  // Clears the mark first, so a size set by a listener of ScreenResized counts for the next round.
  if (!std::exchange(TheScreen().changed, false)) return;
  for (auto& canvas : World::FindAll<Canvas>(true))
    if (canvas->IsOutermost()) canvas->Fit();
  ScreenResized().Raise();
}

void Canvas::OnCreated() {
  // FitAll waits for a change of the screen, so a new canvas has to be fitted here.
  if (IsOutermost()) Fit();
}

// ---- Layers

void Layers::SetOrder(std::vector<std::string> backToFront) {
  auto& layers = TheScreen().layers;
  layers.clear();
  for (size_t i = 0; i < backToFront.size(); ++i) {
    std::istringstream names(backToFront[i]);
    // Names in one entry share its index: "back", then "game props", gives back 0, game 1 and
    // props 1. A repeated name takes the later index.
    for (std::string name; names >> name;) layers[name] = static_cast<int>(i);
  }
}

void Layers::ReadOrder() {
  const ContentFolder& content = *ContentFolder::All().back();
  std::vector<std::string> names;
  if (std::string file = content.Find("layers.xml"); !file.empty())
    Guard("reading the layers", [&] {
      for (auto& layer : ContentValue::Read(content.Read(file), file).elements) names.push_back(layer.Text("name"));
    });
  // Without the file this sets an empty order, and IndexOf gives 0 for every name.
  SetOrder(std::move(names));
}

int Layers::IndexOf(std::string_view name) {
  auto found = TheScreen().layers.find(name);
  return found == TheScreen().layers.end() ? 0 : found->second;
}

// ---- Camera

namespace {

constexpr float SmallestZoom = 0.001f;
const float UsualSlope = std::tan(30 * Pi / 180);  // a field of view of 60 degrees shows what zoom 1 shows

}  // namespace

void Camera::OnEnabled() {
  TheScreen().cameras.emplace_back(*this);
}
void Camera::OnDisabled() {
  // Sweeps out references to cameras that are gone as well.
  std::erase_if(TheScreen().cameras, [&](auto& each) { return !each || each.Get() == this; });
}

// Machines measure in units of their own: their scene's root is scaled.
float Camera::UnitsPerHalfHeight() const {
  auto parent = GetObject().Parent();
  float scale = parent ? std::abs(parent->place.WorldScale().y) : 1;
  // Under a root scaled by 108 this is 540 / 108 = 5 units. A scale of 0 counts as 1.
  return ReferenceSize.y / 2 / (scale > 0 ? scale : 1);
}

float Camera::OrthographicSize() const {
  return UnitsPerHalfHeight() / std::max(zoom, SmallestZoom);
}
void Camera::SetOrthographicSize(float size) {
  // The inverse of OrthographicSize: with 5 units per half height, a size of 2.5 gives zoom 2.
  if (size > 0) zoom = UnitsPerHalfHeight() / size;
}
float Camera::FieldOfView() const {
  return 2 * std::atan(UsualSlope / std::max(zoom, SmallestZoom)) * 180 / Pi;
}
void Camera::SetFieldOfView(float degrees) {
  // At 60 degrees both slopes are equal and zoom is 1; at 90 it is about 0.58. From 180 on the
  // tangent has no use, so such angles are ignored.
  if (degrees > 0 && degrees < 180) zoom = UsualSlope / std::tan(degrees / 2 * Pi / 180);
}

Matrix Camera::View() const {
  float scale = ScreenView().xAxis.x * std::max(zoom, SmallestZoom);
  // The world turns against the camera, hence the minus.
  Matrix view = Matrix::Of({}, -GetPlace().WorldRotation(), {scale, scale});
  // Puts the camera's own position in the middle of the screen. It needs the turn and scale set
  // above.
  view.origin = Screen::Size() / 2 - view.Turn(GetPlace().WorldPosition());
  return view;
}

Vec2 Camera::WorldToScreen(Vec2 world) const {
  return View() * world;
}
Vec2 Camera::ScreenToWorld(Vec2 pixels) const {
  return View().Inverse() * pixels;
}
Vec2 Camera::ViewportToWorld(Vec2 share) const {
  return ScreenToWorld(share * Screen::Size());
}

Ref<Camera> Camera::Find(std::string_view kind) {
  for (auto& camera : TheScreen().cameras)
    if (camera && camera->kind == kind) return camera;
  return {};
}

Ref<Camera> Camera::Of(const Object& object) {
  // What lies under a canvas is drawn with the screen's own view, whatever cameras there are.
  if (TheScreen().cameras.empty() || object.GetInParents<Canvas>()) return {};
  const Scene* scene = object.GetScene();
  for (auto& camera : TheScreen().cameras)
    if (camera && camera->kind != "UI" && camera->GetObject().GetScene() == scene) return camera;
  return Find("machine");
}

}  // namespace engine
