/*
 * Opens a window with its SDL renderer, the card, and turns SDL's events into calls to Input,
 * World, Game and Renderer. Window::Open makes both, fits the window into the screen and hands the
 * card to Renderer; HandleEvents then empties the event queue through Handle. They share the
 * WindowState in State(), which Close resets. Positions are turned from SDL's, y down, into screen
 * pixels, y up, before Input gets them.
 */
#include "engine/platform/Window.h"

#include <SDL2/SDL.h>

#include "engine/basics/Console.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Device.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Game.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/TextField.h"

namespace engine {
namespace {

struct WindowState {
  SDL_Window* window = nullptr;
  SDL_Renderer* card = nullptr;
  bool isVisible = false;
  std::map<SDL_FingerID, int> fingers;  // small numbers for us; the mouse is 0
};

WindowState& State() {
  static WindowState state;
  return state;
}

void TakeSize() {
  int width = 0, height = 0;
  // A size of 0 or a failed query leaves the last Screen size as it is.
  if (SDL_GetRendererOutputSize(State().card, &width, &height) == 0 && width > 0 && height > 0)
    Screen::SetSize({static_cast<float>(width), static_cast<float>(height)});
  float dots = 0;
  if (SDL_GetDisplayDPI(std::max(0, SDL_GetWindowDisplayIndex(State().window)), &dots, nullptr, nullptr) == 0)
    Screen::SetDotsPerInch(dots);
  Renderer::DrawAgain();
}

// From the window's points, y down, to the screen's pixels, y up.
Vec2 ToScreen(int x, int y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(State().window, &width, &height);
  // Half a point is added to hit its middle: in a window 100 points wide, x = 0 becomes 0.005,
  // which is pixel 1 on a screen of 200.
  Vec2 share{(static_cast<float>(x) + 0.5f) / static_cast<float>(std::max(1, width)),
             1 - (static_cast<float>(y) + 0.5f) / static_cast<float>(std::max(1, height))};
  return share * Screen::Size();
}

// Each finger gets the lowest free number from 1 on and keeps it until it is lifted: with 1 and 2
// down and 1 lifted, the next new finger is 1 again.
int NumberOf(SDL_FingerID finger) {
  auto& fingers = State().fingers;
  if (auto known = fingers.find(finger); known != fingers.end()) return known->second;
  int number = 1;
  while (std::any_of(fingers.begin(), fingers.end(), [&](auto& each) { return each.second == number; })) ++number;
  return fingers[finger] = number;
}

void HandleKey(const SDL_KeyboardEvent& event) {
  static const std::map<SDL_Keycode, Key> Keys{{SDLK_LEFT, Key::Left},      {SDLK_RIGHT, Key::Right},
                                               {SDLK_UP, Key::Up},          {SDLK_DOWN, Key::Down},
                                               {SDLK_HOME, Key::Home},      {SDLK_END, Key::End},
                                               {SDLK_DELETE, Key::Delete},  {SDLK_RETURN, Key::Enter},
                                               {SDLK_KP_ENTER, Key::Enter}, {SDLK_ESCAPE, Key::Escape},
                                               {SDLK_AC_BACK, Key::Escape}, {SDLK_SPACE, Key::Space},
                                               {SDLK_0, Key::Digit0},       {SDLK_r, Key::R}};
  if (event.keysym.sym == SDLK_BACKSPACE) return Input::EraseLetter();
  // Only V and A are taken here; other keys go on to the table, so Ctrl+R still presses Key::R.
  if (event.keysym.mod & (KMOD_CTRL | KMOD_GUI)) {
    if (event.keysym.sym == SDLK_v) return Input::Type(Device::Clipboard());
    if (event.keysym.sym == SDLK_a) return Input::PressKey(Key::All);
  }
  auto key = Keys.find(event.keysym.sym);
  // Repeats of a held key pass only while a text field has the focus; elsewhere it counts once.
  if (key != Keys.end() && (!event.repeat || TextField::Focused())) Input::PressKey(key->second);
}

void HandleWindow(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      return TakeSize();
    case SDL_WINDOWEVENT_EXPOSED:
      return Renderer::DrawAgain();
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      return World::TellFocus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return World::TellFocus(false);
    case SDL_WINDOWEVENT_MINIMIZED:
      return Game::Pause(true);
    case SDL_WINDOWEVENT_RESTORED:
      return Game::Pause(false);
    default:
      return;
  }
}

void Handle(const SDL_Event& event) {
  // SDL gives touches as shares of the window from 0 to 1, so unlike the mouse they need no window
  // size: 0.25 from the top is 0.75 from the bottom.
  auto fingerAt = [](const SDL_TouchFingerEvent& touch) { return Vec2{touch.x, 1 - touch.y} * Screen::Size(); };
  switch (event.type) {
    case SDL_QUIT:
      return Game::Quit();
    case SDL_APP_WILLENTERBACKGROUND:
      return Game::Pause(true);
    case SDL_APP_DIDENTERFOREGROUND:
      return Game::Pause(false);
    case SDL_APP_LOWMEMORY:
      return World::TellLowMemory();
    case SDL_WINDOWEVENT:
      return HandleWindow(event.window);
    case SDL_RENDER_DEVICE_RESET:
      return Renderer::ForgetTextures();
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT) Input::Press(0, ToScreen(event.button.x, event.button.y));
      return;
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_LEFT) Input::Release(0, ToScreen(event.button.x, event.button.y));
      return;
    case SDL_MOUSEMOTION:
      return Input::Move(0, ToScreen(event.motion.x, event.motion.y));
    case SDL_MOUSEWHEEL:
      return Input::Scroll(ToScreen(event.wheel.mouseX, event.wheel.mouseY),
                           {event.wheel.preciseX, event.wheel.preciseY});
    case SDL_FINGERDOWN:
      return Input::Press(NumberOf(event.tfinger.fingerId), fingerAt(event.tfinger));
    case SDL_FINGERMOTION:
      return Input::Move(NumberOf(event.tfinger.fingerId), fingerAt(event.tfinger));
    case SDL_FINGERUP:
      // The number is freed after Release has used it; erased earlier, NumberOf would hand out a
      // new one, perhaps a different one.
      Input::Release(NumberOf(event.tfinger.fingerId), fingerAt(event.tfinger));
      State().fingers.erase(event.tfinger.fingerId);
      return;
    case SDL_KEYDOWN:
      return HandleKey(event.key);
    case SDL_TEXTINPUT:
      return Input::Type(event.text.text);
    default:
      return;
  }
}

// Some displays, as those of remote desktops, know no OpenGL: there the processor draws.
SDL_Window* OpenWindow(const std::string& title, Vec2 size, unsigned flags) {
  auto open = [&](unsigned drawing) {
    return SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size.x),
                            static_cast<int>(size.y), flags | drawing);
  };
  auto* window = open(SDL_WINDOW_OPENGL);
  return window ? window : open(0);
}

// Panels and the window's own frame need room, too.
void FitIntoScreen(SDL_Window* window) {
  SDL_PumpEvents();  // the frame is known from now on
  SDL_Rect screen;
  if (SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED) return;  // by the window manager, which knows best
  if (SDL_GetDisplayUsableBounds(std::max(0, SDL_GetWindowDisplayIndex(window)), &screen) != 0) return;
  int top = 0, left = 0, bottom = 0, right = 0;
  SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
  // The room for the content itself, without the frame: of 1920 x 1040 usable at 0,0 a title bar
  // of 30 leaves 1920 x 1010 at 0,30.
  SDL_Rect room{screen.x + left, screen.y + top, screen.w - left - right, screen.h - top - bottom}, now, common;
  SDL_GetWindowPosition(window, &now.x, &now.y);
  SDL_GetWindowSize(window, &now.w, &now.h);
  // A window that lies wholly in the room equals its overlap with it and stays as it is.
  if (SDL_IntersectRect(&now, &room, &common) && SDL_RectEquals(&now, &common)) return;
  Vec2 size = Window::Fit({static_cast<float>(now.w), static_cast<float>(now.h)},
                          {static_cast<float>(room.w), static_cast<float>(room.h)});
  int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
  SDL_SetWindowSize(window, width, height);
  SDL_SetWindowPosition(window, room.x + (room.w - width) / 2, room.y + (room.h - height) / 2);
}

void ShowIcon(SDL_Window* window) {
  auto picture = Resources::Find<Texture>("General/coin");
  if (!picture) return;
  Pixels pixels = picture->Read();
  // The surface only borrows the pixels, so they have to outlive it. SDL copies the icon, so the
  // surface can go right after.
  auto* icon = SDL_CreateRGBSurfaceWithFormatFrom(pixels.rgba.data(), pixels.width, pixels.height, 32, pixels.width * 4,
                                                  SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, icon);
  SDL_FreeSurface(icon);
}

SDL_Renderer* OpenCard(SDL_Window* window) {
  if (auto* card = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED)) return card;
  Console::Warning("There is no graphics card that can draw ({}): the processor does it", SDL_GetError());
  return SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE);
}

// SDL has made all its shaders by now. The driver's compiler would keep 6 MB for more.
void ReleaseShaderCompiler() {
  // An address alone proves nothing, as drivers may give one for functions they lack; so the
  // extension is asked for first, and that needs a current context.
  if (!SDL_GL_GetCurrentContext() || !SDL_GL_ExtensionSupported("GL_ARB_ES2_compatibility")) return;
  if (auto release = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glReleaseShaderCompiler"))) release();
}

}  // namespace

bool Window::Open(const std::string& title, Vec2 size, bool isVisible) {
  Close();
  auto& state = State();
  state.isVisible = isVisible;
  if (!isVisible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  // Hints have to be set before the window and the renderer are made. They don't override
  // environment variables of the same names.
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengl");
  SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a touch is reported once
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_setenv("SDL_VIDEO_X11_WMCLASS", title.c_str(), false);  // what task bars call it
  // Stays until the process ends: drivers don't like to be loaded twice.
  if (!SDL_WasInit(SDL_INIT_VIDEO)) {
    if (SDL_Init(SDL_INIT_VIDEO) != 0) {
      Console::Error("There is no display to open a window on: {}", SDL_GetError());
      return false;
    }
    // This reference of our own keeps the OpenGL library loaded when the last window goes.
    SDL_GL_LoadLibrary(nullptr);
  }
  // Without a display SDL takes a driver that shows nothing, and does not call that a failure.
  if (std::string_view driver = SDL_GetCurrentVideoDriver();
      isVisible && !SDL_getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy")) {
    Console::Error("There is no display to open a window on. With --no-window the game runs without one.");
    return false;
  }
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // everything is drawn back to front
  // With high DPI allowed the card may have more pixels than the window has points, which is why
  // TakeSize asks the card and ToScreen the window.
  unsigned flags = isVisible ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : 0;
  state.window = OpenWindow(title, size, flags);
  if (state.window && isVisible) ShowIcon(state.window);
  if (state.window) state.card = OpenCard(state.window);
  // Also true when there was no window, as Close left the state empty. The error is read before
  // the next Close, whose calls could replace it.
  if (!state.card) {
    Console::Error("The window can't be opened: {}", SDL_GetError());
    Close();
    return false;
  }
  if (isVisible) FitIntoScreen(state.window);  // where there is no OpenGL, the search for a card has made it anew
  ReleaseShaderCompiler();
  // After the fitting, which may change the size, and after OpenCard, as it asks the card.
  TakeSize();
  Renderer::Open(state.card);
  return true;
}

Vec2 Window::Fit(Vec2 wanted, Vec2 room) {
  constexpr float NarrowestShape = 1.25f;  // that the game's screens are made for
  Vec2 size{std::min(wanted.x, room.x), std::min(wanted.y, room.y)};
  // Only a window that had to become narrower is reshaped: 1600 x 900 in a room of 1000 x 1000 is
  // cut to 1000 x 900, then to 1000 x 800. In 1920 x 800 it keeps its width and becomes 1600 x
  // 800.
  if (size.x < wanted.x) size.y = std::min(size.y, size.x / NarrowestShape);
  return size;
}

void Window::Close() {
  auto& state = State();
  // The reverse order of Open: Renderer is closed before its card is destroyed, and the card goes
  // before its window. SDL's video stays started.
  Renderer::Close();
  if (state.card) SDL_DestroyRenderer(state.card);
  if (state.window) SDL_DestroyWindow(state.window);
  state = {};
}

bool Window::IsVisible() {
  return State().window && State().isVisible;
}

void Window::HandleEvents() {
  if (!State().window) return;
  SDL_Event event;
  while (SDL_PollEvent(&event)) Handle(event);
}

std::string Window::CardName() {
  SDL_RendererInfo info{};
  return State().card && SDL_GetRendererInfo(State().card, &info) == 0 ? info.name : "none";
}

std::string Window::CardFact(engine::CardFact fact) {
  constexpr unsigned Names[] = {0x1F01, 0x1F02, 0x8B8C};  // OpenGL's, for each fact
  using GetText = const unsigned char* (*)(unsigned);
  // glGetString answers only with a current context, which software drawing may not have. The fact
  // is an index into Names, so both must keep the same order.
  auto getText = SDL_GL_GetCurrentContext() ? reinterpret_cast<GetText>(SDL_GL_GetProcAddress("glGetString")) : nullptr;
  auto text = getText ? getText(Names[static_cast<int>(fact)]) : nullptr;
  return text ? reinterpret_cast<const char*>(text) : "unknown";
}

int Window::LargestTexture() {
  SDL_RendererInfo info{};
  // A renderer that states no limit reports 0; then, as without a card, 4096 is assumed.
  bool isKnown = State().card && SDL_GetRendererInfo(State().card, &info) == 0 && info.max_texture_width > 0;
  return isKnown ? info.max_texture_width : 4096;
}

}  // namespace engine
