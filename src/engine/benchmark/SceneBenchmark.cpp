// How long a full machine screen takes: five turning reels and 300 widgets.
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <fstream>
#include <sstream>

#include "engine/Clock.h"
#include "engine/Renderer.h"
#include "engine/Window.h"

namespace engine {
namespace {

SpritePtr LoadSprite(const std::string& name, Borders borders = {}) {
  static std::map<std::string, SpritePtr> known;
  auto& sprite = known[name];
  if (sprite) return sprite;
  std::ifstream file("content/pictures/" + name + ".svg");
  std::stringstream bytes;
  bytes << file.rdbuf();
  sprite = Sprite::Make(Texture::FromBytes(bytes.str(), name));
  sprite->borders = borders;
  return sprite;
}

class Screenful {
 public:
  Screenful() {
    if (!Window::Open("benchmark", {1280, 720}, false)) std::exit(1);
    _canvas = Object::Make("canvas");
    _canvas->Add<Canvas>();
    auto background = AddImage("General/background", {0, 0}, {1920, 1080}, _canvas);
    background->GetPlace().Stretch();
    AddReels();
    const char* icons[] = {"General/coin", "General/gem", "General/star", "General/gift", "General/lock"};
    for (int i = 0; i < 100; ++i) {
      Vec2 place{static_cast<float>(i % 20) * 94 - 893, 500.0f - static_cast<float>(i / 20 % 2) * 70};
      if (i >= 40) place.y = -350.0f - static_cast<float>((i - 40) / 20) * 70;
      auto button = AddImage("General/button_purple", place, {90, 66}, _canvas, {50, 50, 50, 50});
      AddImage(icons[i % 5], {-18, 4}, {36, 36}, button->GetObject());
      AddImage("General/plus", {20, 4}, {24, 24}, button->GetObject());
    }
  }
  ~Screenful() {
    World::Clear();
    Window::Close();
  }

  void Turn(float by) {
    for (auto& symbol : _symbols) {
      Vec2 place = symbol->place.AnchoredPosition();
      place.y = place.y - by < -3.5f * 170 ? place.y - by + 7 * 170 : place.y - by;
      symbol->place.SetAnchoredPosition(place);
    }
  }

 private:
  static Ref<Image> AddImage(const std::string& picture, Vec2 place, Vec2 size, Ref<Object> parent,
                             Borders borders = {}) {
    auto object = Object::Make(picture, parent);
    object->place.SetAnchoredPosition(place);
    object->place.SetSize(size);
    auto image = object->Add<Image>();
    image->sprite = LoadSprite(picture, borders);
    return image;
  }

  void AddReels() {
    const char* symbols[] = {"Machine/symbol_1", "Machine/symbol_3", "Machine/symbol_5", "Machine/symbol_7",
                             "Machine/symbol_9"};
    for (int reel = 0; reel < 5; ++reel) {
      auto window =
          AddImage("Machine/reel", {static_cast<float>(reel - 2) * 200, 30}, {190, 600}, _canvas, {12, 40, 12, 40});
      window->GetObject().Add<Clip>();
      for (int row = 0; row < 7; ++row) {
        auto symbol = AddImage(symbols[(reel + row) % 5], {0, static_cast<float>(row - 3) * 170}, {160, 160},
                               window->GetObject());
        _symbols.emplace_back(symbol->GetObject());
      }
    }
  }

  Ref<Object> _canvas;
  std::vector<Ref<Object>> _symbols;
};

// Traversal and batches alone: the card has nothing to do.
void StillScreen(benchmark::State& state) {
  Screenful screen;
  Renderer::Draw();
  for (auto _ : state) Renderer::Draw();
}
BENCHMARK(StillScreen)->Unit(benchmark::kMillisecond);

void TurningReels(benchmark::State& state) {
  Screenful screen;
  Renderer::Draw();
  for (auto _ : state) {
    screen.Turn(13);
    Renderer::Draw();
  }
  Renderer::ReadPicture();
  if (const char* path = std::getenv("PICTURE")) Renderer::SavePicture(path);
  state.counters["batches"] = Renderer::CountBatches();
}
BENCHMARK(TurningReels)->Unit(benchmark::kMillisecond);

// From nothing to the first picture.
void FirstPicture(benchmark::State& state) {
  for (auto _ : state) {
    Screenful screen;
    Renderer::Draw();
    Renderer::ReadPicture();
  }
}
BENCHMARK(FirstPicture)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace engine
