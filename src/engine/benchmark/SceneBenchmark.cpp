// What a frame of a busy machine screen costs: five turning reels of seven symbols, 300 widgets and 200 tweens.
#include <benchmark/benchmark.h>

#include <cstdlib>

#include "engine/content/Resources.h"
#include "engine/drawing/Renderer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Game.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

namespace engine {
namespace {

class Screenful {
 public:
  explicit Screenful(bool draws) : _game({.hasWindow = false, .draws = draws}) {
    _canvas = Object::Make("canvas");
    _canvas->Add<Canvas>();
    AddImage("General/background", {0, 0}, {1920, 1080}, _canvas)->GetPlace().Stretch();
    AddReels();
    AddButtons();
  }

  void Frame() { _game.Frame(); }

 private:
  static Ref<Image> AddImage(const std::string& picture, Vec2 place, Vec2 size, Ref<Object> parent) {
    auto object = Object::Make(picture, parent);
    object->place.SetAnchoredPosition(place);
    object->place.SetSize(size);
    auto image = object->Add<Image>();
    image->sprite = Resources::Load<Sprite>(picture);
    return image;
  }

  void AddReels() {
    for (int reel = 0; reel < 5; ++reel) {
      auto window = AddImage("Machine/reel", {static_cast<float>(reel - 2) * 200, 30}, {190, 600}, _canvas);
      window->GetObject().Add<Clip>();
      for (int row = 0; row < 7; ++row) {
        auto picture = fmt::format("Machine/symbol_{}", (reel + row) % 5 * 2 + 1);
        auto symbol = AddImage(picture, {0, 510}, {160, 160}, window->GetObject());
        Tween::MoveLocalY(symbol->GetObject(), -510, 1).Ease(Ease::Linear).StartAt(row / 7.0).Loops(-1);
      }
    }
  }

  // 100 buttons, each with an icon and a text.
  void AddButtons() {
    const char* icons[] = {"General/coin", "General/gem", "General/star", "General/gift", "General/lock"};
    for (int i = 0; i < 100; ++i) {
      int row = i / 20;
      Vec2 place{static_cast<float>(i % 20) * 94 - 893, 500.0f - static_cast<float>(row) * 70};
      if (row >= 2) place.y = -350.0f - static_cast<float>(row - 2) * 70;
      auto button = AddImage("General/button_purple", place, {90, 66}, _canvas);
      button->GetObject().Add<Button>();
      auto icon = AddImage(icons[i % 5], {-18, 4}, {36, 36}, button->GetObject());
      Tween::Scale(icon->GetObject(), 1.2f, 1).Loops(-1, Loop::BackAndForth);
      auto label = Object::Make("label", button->GetObject());
      label->place.SetAnchoredPosition({20, 4});
      label->place.SetSize({40, 30});
      auto text = label->Add<Text>();
      text->wraps = false;
      text->Set(std::to_string(i));
      if (i < 65) Tween::Fade(text, 0.3f, 1).Loops(-1, Loop::BackAndForth);
    }
  }

  TestGame _game;
  Ref<Object> _canvas;
};

void Measure(benchmark::State& state, bool draws) {
  Screenful screen(draws);
  for (int i = 0; i < 60; ++i) screen.Frame();  // all pictures are drawn by then
  for (auto _ : state) screen.Frame();
  if (!draws) return;
  state.counters["batches"] = Renderer::CountBatches();
  if (const char* path = std::getenv("PICTURE")) Renderer::SavePicture(path);
}

void BusyFrameUndrawn(benchmark::State& state) {
  Measure(state, false);
}
BENCHMARK(BusyFrameUndrawn)->Unit(benchmark::kMillisecond);

// The CPU column is what the game's own thread does. Without a graphics card other threads draw: LP_NUM_THREADS=0 puts
// their work into the same column.
void BusyFrame(benchmark::State& state) {
  Measure(state, true);
}
BENCHMARK(BusyFrame)->Unit(benchmark::kMillisecond);

// The same screen when nothing moves: it is looked through, and the card is left alone.
void IdleFrame(benchmark::State& state) {
  Screenful screen(true);
  for (int i = 0; i < 60; ++i) screen.Frame();
  Tweens::Clear();
  for (auto _ : state) screen.Frame();
}
BENCHMARK(IdleFrame)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
