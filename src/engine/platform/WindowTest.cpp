/*
 * Puts made-up events into SDL's own queue and checks what a TestGame makes of them once a frame
 * has run, then compares Window::Fit with a table of sizes. The events are only waiting until
 * Frame is called, so each check comes after one.
 */
#include "engine/platform/Window.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include "engine/scene/Game.h"
#include "engine/widgets/Input.h"

namespace engine {
namespace {

// The event starts zeroed, so a test fills in just the fields it needs. SDL_PushEvent copies it,
// so a local one will do.
void Tell(SDL_EventType type, const std::function<void(SDL_Event&)>& fill) {
  SDL_Event event{};
  event.type = type;
  fill(event);
  SDL_PushEvent(&event);
}

void TellWindow(SDL_WindowEventID what) {
  Tell(SDL_WINDOWEVENT, [what](SDL_Event& event) { event.window.event = static_cast<Uint8>(what); });
}

TEST(WindowTest, WhatHappensToItReachesTheGame) {
  TestGame game({.windowSize = {640, 360}, .draws = true});
  Tell(SDL_MOUSEBUTTONDOWN, [](SDL_Event& event) {
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = 10;
    event.button.y = 20;
  });
  // The ids are arbitrary: the game is to number these fingers 1 and 2, next to the mouse's 0.
  for (int finger : {77, 99})
    Tell(SDL_FINGERDOWN, [finger](SDL_Event& event) {
      event.tfinger.fingerId = finger;
      event.tfinger.x = 0.5f;
      event.tfinger.y = 0.25f;
    });
  Tell(SDL_KEYDOWN, [](SDL_Event& event) { event.key.keysym.sym = SDLK_LEFT; });
  game.Frame();
  std::map<int, Vec2> places;
  for (auto& finger : Input::Fingers()) places[finger.touch.finger] = finger.touch.screen;
  // Places count from the bottom left. The mouse's pixel is taken at its middle: 10 + 0.5 and 360
  // - 20 - 0.5. Fingers come as fractions of the window: 0.5 * 640 and (1 - 0.25) * 360.
  EXPECT_EQ(places, (std::map<int, Vec2>{{0, {10.5f, 339.5f}}, {1, {320, 270}}, {2, {320, 270}}}));
  EXPECT_TRUE(Input::WasKeyPressed(Key::Left));

  TellWindow(SDL_WINDOWEVENT_MINIMIZED);
  game.Frame();
  EXPECT_TRUE(Game::IsPaused());
  TellWindow(SDL_WINDOWEVENT_RESTORED);
  game.Frame();
  EXPECT_FALSE(Game::IsPaused());
}

TEST(WindowTest, ItIsAsLargeAsWasAskedForOrAsTheScreenAllows) {
  struct Case {
    Vec2 wanted, room, size;
  };
  // Fit is more than the smaller of each side: a room of 600 by 997 gives a height of 480, below
  // both 720 and 997.
  for (auto& [wanted, room, size] : std::initializer_list<Case>{{{1280, 720}, {1920, 1053}, {1280, 720}},
                                                                {{1280, 720}, {1280, 720}, {1280, 720}},
                                                                {{1280, 720}, {1366, 713}, {1280, 713}},
                                                                {{1280, 720}, {800, 453}, {800, 453}},
                                                                {{1280, 720}, {1080, 1893}, {1080, 720}},
                                                                {{1280, 720}, {600, 997}, {600, 480}},
                                                                {{2400, 1080}, {1920, 1053}, {1920, 1053}},
                                                                {{500, 1000}, {1920, 1053}, {500, 1000}}})
    EXPECT_EQ(Window::Fit(wanted, room), size) << wanted.x << " in " << room.x;
}

}  // namespace
}  // namespace engine
