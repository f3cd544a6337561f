// For tests of the widgets: the game with one canvas, on which templates are put.
#pragma once

#include <gtest/gtest.h>

#include "core/Names.h"
#include "core/Neighbours.h"
#include "engine/content/Template.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Game.h"

class WidgetTest : public testing::Test {
 protected:
  WidgetTest() {
    Console::SetPrinting(false);
    neighbours::isDeveloper.Plug([] { return true; });  // so the console has the game's log, too
    _hook = Console::AddHook([this](auto& text, auto&, LogLevel) { lines.push_back(text); });
    canvas->Add<Canvas>();
  }
  ~WidgetTest() override { Console::RemoveHook(_hook); }

  Ref<Object> Open(std::string_view xml) {
    auto original = Template::FromText(xml, "test.xml");
    EXPECT_TRUE(original) << lines.back();
    auto made = Object::Copy(original, canvas);
    made->name = original->name;
    game.Frame();
    return made;
  }
  template <class T>
  Ref<T> Open(std::string_view xml) {
    return Open(xml)->GetInChildren<T>(true);
  }
  static Ref<Camera> MakeCamera(const char* kind) {
    auto object = Object::Make(kind, {}, false);
    object->Add<Camera>()->kind = kind;
    object->SetActive(true);
    return object->Get<Camera>();
  }
  // A finger that goes so far from the middle of the screen.
  void Swipe(Vec2 by, double seconds = 0.1) { game.Drag(Screen::Size() / 2, Screen::Size() / 2 + by, seconds); }

  Action<> Tell(const char* word) {
    return [this, word] { told += std::string(word) + " "; };
  }
  std::string Told() { return std::exchange(told, {}); }

  TestGame game;
  Ref<Object> canvas = Object::Make("canvas");
  std::vector<std::string> lines;  // of the engine's log
  std::string told;

 private:
  int _hook = 0;
};
