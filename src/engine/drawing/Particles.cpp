/*
 * Emits, moves and draws short-lived particles that are kept in world coordinates. Play resets the
 * clocks and throws the burst; from then on each frame ages and moves what flies, drops what is
 * over and emits the share due for the time passed. Drawing brings the places back into the
 * object's own coordinates, which the painter expects. Stop ends only the emission, while
 * disabling also removes what still flies.
 */
#include "engine/drawing/Particles.h"

#include <random>

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Painter.h"

namespace engine {

REGISTER_COMPONENT(Particles);

namespace {

// For one source. What Emit can't place below this limit is dropped, not made up for later.
constexpr size_t MostFlying = 1000;

float Between(float a, float b) {
  // One generator serves all sources. It starts from its default seed, so each run of the program
  // draws the same sequence.
  static std::minstd_rand generator;
  return a + (b - a) * std::uniform_real_distribution<float>()(generator);
}

// Without a sprite particles are soft dots of light.
TexturePtr SoftDot() {
  // Held weakly: the dot is shared while somebody uses it, and made anew after the last user has
  // let go.
  static std::weak_ptr<Texture> shared;
  if (auto dot = shared.lock()) return dot;
  constexpr int Side = 32;
  Pixels pixels{Side, Side, {}};
  for (int y = 0; y < Side; ++y)
    for (int x = 0; x < Side; ++x) {
      // The pixel's centre, on a scale from -1 to 1 over the picture: column 0 gives -0.96875.
      Vec2 way{(static_cast<float>(x) + 0.5f) / Side * 2 - 1, (static_cast<float>(y) + 0.5f) / Side * 2 - 1};
      float light = std::clamp(1 - way.Length(), 0.0f, 1.0f);
      // Squared, the light falls off softly: half way to the rim it is 0.5, which gives an alpha
      // of 63.
      pixels.rgba.insert(pixels.rgba.end(), {255, 255, 255, static_cast<std::uint8_t>(255 * light * light)});
    }
  auto dot = Texture::FromPixels(std::move(pixels));
  shared = dot;
  return dot;
}

}  // namespace

void Particles::Play() {
  _playing = true;
  // A looping source comes here again after each round, so it repeats its burst and drops the
  // fraction owed.
  _elapsed = _owed = 0;
  Emit(burst);
}

void Particles::Stop() {
  _playing = false;
}

void Particles::Clear() {
  _flying.clear();
}

// Particles fly through the world, so a moving source leaves a trail.
void Particles::Emit(int count) {
  const Matrix& world = GetPlace().ToWorld();
  // The mean of both axes, whatever the rotation or mirroring: a stretch of 2 by 8 counts as 4.
  float scale = std::sqrt(std::abs(world.Determinant()));
  float turned = GetPlace().WorldRotation();
  for (int i = 0; i < count && _flying.size() < MostFlying; ++i) {
    // A direction of 90 with a spread of 60 gives 60 to 120 degrees, turned along with the object.
    float angle = (turned + direction + Between(-spread / 2, spread / 2)) * Pi / 180;
    float fast = Between(speed.x, speed.y) * scale;
    // Particles live for 70 to 100 percent of the set life. The lower bound keeps the division by
    // life in Draw and the fade defined when life is set to 0.
    _flying.push_back({.position = world * (area * Vec2{Between(-0.5f, 0.5f), Between(-0.5f, 0.5f)}),
                       .speed = Vec2{std::cos(angle), std::sin(angle)} * fast,
                       .age = 0,
                       .life = std::max(0.01f, life * Between(0.7f, 1)),
                       .size = Between(size.x, size.y) * scale,
                       .angle = Between(0, 360),
                       .spin = Between(-spin, spin),
                       .color = Lerp(color, secondColor, Between(0, 1))});
  }
}

void Particles::StopBelow(const Ref<Object>& object) {
  if (!object) return;
  for (auto& each : object->GetAllInChildren<Particles>()) each->Stop();
}

void Particles::OnEnabled() {
  if (playWhenShown) Play();
}
void Particles::OnDisabled() {
  Stop();
  Clear();
}

void Particles::OnFrame() {
  if (!IsAliveStill()) return;
  auto delta = static_cast<float>(Clock::Delta());
  // Speeds were scaled when emitted, so gravity has to be scaled as well or the paths would change
  // their shape with the object's size.
  float pull = gravity * std::abs(GetPlace().WorldScale().y);
  for (Particle& each : _flying) {
    each.age += delta;
    each.speed.y += pull * delta;
    each.position += each.speed * delta;
    each.angle += each.spin * delta;
  }
  std::erase_if(_flying, [](const Particle& each) { return each.age >= each.life; });
  // After Stop the particles above have still been moved; only new ones are missing.
  if (!_playing) return;
  _elapsed += delta;
  // At 20 a second and 60 frames a second a third of a particle falls due each frame. The fraction
  // is carried over, so one comes about every third frame.
  _owed += perSecond * delta;
  Emit(static_cast<int>(_owed));
  _owed -= std::floor(_owed);
  if (_elapsed < seconds) return;
  if (loop)
    Play();
  else
    Stop();
}

void Particles::Draw(Painter& painter) {
  if (_flying.empty()) return;
  bool hasSprite = sprite && sprite->texture;
  TexturePtr texture = hasSprite ? sprite->texture : SoftDot();
  Box part = hasSprite ? sprite->part : Box{{0, 0}, {1, 1}};
  Vec2 pixels = hasSprite ? sprite->PixelSize() : Vec2{1, 1};
  // The longer side becomes 1, so a particle's size is its longer side: 100 by 50 pixels give 1 by
  // 0.5.
  Vec2 shape = pixels / std::max({pixels.x, pixels.y, 1.0f});
  Matrix toLocal = GetPlace().ToWorld().Inverse();
  std::vector<Vertex> vertices;
  std::vector<int> indices;
  for (const Particle& each : _flying) {
    // Fades in over the first twelfth of its life and out over the last third.
    float share = each.age / each.life, fade = std::min({1.0f, (1 - share) * 3, share * 12});
    Matrix place = toLocal * Matrix::Of(each.position, each.angle, shape * each.size);
    Color tint = each.color.WithAlpha(each.color.a * fade);
    int first = static_cast<int>(vertices.size());
    // The sprite's part has y up and uv has y down, hence the 1 minus.
    vertices.push_back({place * Vec2{-0.5f, 0.5f}, {part.min.x, 1 - part.max.y}, tint});
    vertices.push_back({place * Vec2{0.5f, 0.5f}, {part.max.x, 1 - part.max.y}, tint});
    vertices.push_back({place * Vec2{0.5f, -0.5f}, {part.max.x, 1 - part.min.y}, tint});
    vertices.push_back({place * Vec2{-0.5f, -0.5f}, {part.min.x, 1 - part.min.y}, tint});
    for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
  }
  if (!hasSprite)
    for (Vertex& vertex : vertices) vertex.light = 1;
  painter.Triangles(texture, vertices, indices);
}

Box Particles::DrawnBox() const {
  if (_flying.empty()) return {};
  Matrix toLocal = GetPlace().ToWorld().Inverse();
  Vec2 first = toLocal * _flying.front().position;
  Box box{first, first};
  for (const Particle& each : _flying) {
    // The full size to each side is more than the picture takes, even when its corners turn
    // outwards: they reach about 0.71 of the size.
    Vec2 half{each.size, each.size};
    Box around = toLocal.Around({each.position - half, each.position + half});
    box = box.Around(around.min).Around(around.max);
  }
  return box;
}

}  // namespace engine
