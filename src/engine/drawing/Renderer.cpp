/*
 * Brings the scene's graphics to the screen through SDL and saves work where a frame runs short of
 * time or looks like the last one. Draw gathers the graphics into a list, turns them into batches
 * in pixels and compares the result with the last picture before the card paints it. All calls
 * share one state that lasts as long as the program, while the card exists between Open and Close.
 * Hold freezes the picture beneath a cover, and LetFade keeps an image of something that goes and
 * blends it out in later frames.
 */
#include "engine/drawing/Renderer.h"

#include <filesystem>

#include <SDL2/SDL.h>
#include <gdk-pixbuf/gdk-pixbuf.h>

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/basics/FrameMeter.h"
#include "engine/drawing/Batches.h"
#include "engine/drawing/Newcomers.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Canvas.h"
#include "engine/text/GlyphPictures.h"

namespace engine {
namespace {

constexpr double MillisecondsForLetters = 2.5;
// A frame that has taken so long, as by building a screen, leaves new letters and pictures to the next ones.
// The longer they have waited, the busier it has to be: a slow device gets them, too.
constexpr double MillisecondsOfBusyFrame = 2.5, BusierEachFrame = 1.4;
constexpr double BusierThanBefore = 2;
constexpr double MostPace = 6;
constexpr double LongestWithoutCover = 0.5;
constexpr double SecondsOfFading = 0.2;

// The picture of something that has gone.
struct Afterimage {
  Batches picture;
  const Graphic* below = nullptr;  // only compared: what it lay on may go, too
  double since = Clock::UnscaledTime();

  // From 1 to 0 within the time of fading: after 0.05 seconds it is 0.75. Later it turns negative,
  // and Draw removes the image.
  float Alpha() const { return static_cast<float>(1 - (Clock::UnscaledTime() - since) / SecondsOfFading); }
};

// What the graphics card needs; there is none when nothing is drawn.
struct Card {
  // Belongs to the caller of Open; nothing here destroys it.
  SDL_Renderer* sdl;
  bool multipliesAlpha;
  TexturePages pages;
  Batches batches;
  // What was drawn last. Draw compares the new picture with it, and Hold and ReadPicture paint it
  // once more.
  Batches::Picture last;
  std::vector<Afterimage> afterimages;  // from the back to the front
  bool isProcessor = false;
  using Canvas = std::unique_ptr<SDL_Texture, decltype(&SDL_DestroyTexture)>;
  // The first takes what lies below a shade, the second the picture frozen by Hold.
  Canvas shaded{nullptr, &SDL_DestroyTexture}, held{nullptr, &SDL_DestroyTexture};

  static Card* Open(SDL_Renderer* sdl) {
    // For colours already multiplied by their alpha: they are added to what lies below times 1
    // minus alpha.
    auto multiplied =
        SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                   SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    SDL_Texture* trial = SDL_CreateTexture(sdl, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, 1, 1);
    // Not every SDL backend takes a blend mode of one's own, so a texture of one pixel tries it.
    // Pages and batches both get the answer, as they have to agree on whether colours are
    // multiplied.
    bool canMultiply = trial && SDL_SetTextureBlendMode(trial, multiplied) == 0;
    if (trial) SDL_DestroyTexture(trial);
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(sdl, &info);
    return new Card{sdl,
                    canMultiply,
                    TexturePages(sdl, canMultiply ? multiplied : SDL_BLENDMODE_BLEND, canMultiply),
                    Batches(canMultiply),
                    {},
                    {},
                    (info.flags & SDL_RENDERER_SOFTWARE) != 0};
  }

  // The processor cuts off fractions of places and of sizes, each by itself, which would leave gaps within a picture.
  void CloseGaps(Batches::Picture& picture) const {
    if (!isProcessor) return;
    // Corners that share a place round to the same pixel, so neighbours still meet.
    for (auto& corner : picture.corners) corner.pixel = {std::round(corner.pixel.x), std::round(corner.pixel.y)};
  }

  void DrawAfterimagesOn(const Graphic* below) {
    for (const Afterimage& each : afterimages)
      if (each.below == below) batches.AddFading(each.picture, each.Alpha());
  }

  // A shade costs nothing: it is the ground on which what lies below it is shown darker.
  void Show(const Batches::Picture& picture) {
    // Comes before the clearing, because it paints into a canvas of its own and then returns to
    // the current target.
    if (picture.shaded > 0) PaintShaded(picture);
    Clear(picture.shade);
    if (held) SDL_RenderCopy(sdl, held.get(), nullptr, nullptr);
    if (picture.shaded > 0) {
      // A shade with an alpha of 128 leaves 127 of 255 of the light. The canvas is added to the
      // ground cleared with the shade's colour, which gives the same as laying the shade on top.
      auto light = static_cast<std::uint8_t>(255 - (picture.shade >> 24));
      SDL_SetTextureColorMod(shaded.get(), light, light, light);
      SDL_RenderCopy(sdl, shaded.get(), nullptr, nullptr);
    }
    // The batches before this index are already in the shaded canvas.
    Paint(picture, picture.shaded, picture.batches.size());
  }

  void Hold() {
    Vec2 size = Screen::Size();
    Canvas canvas = MakeCanvas(static_cast<int>(size.x), static_cast<int>(size.y), SDL_BLENDMODE_NONE);
    SDL_SetRenderTarget(sdl, canvas.get());
    Show(last);
    SDL_SetRenderTarget(sdl, nullptr);
    // Only now: Show may just have painted the old held picture as the ground of the new one.
    held = std::move(canvas);
  }

  Canvas MakeCanvas(int width, int height, SDL_BlendMode blending) const {
    Canvas canvas(SDL_CreateTexture(sdl, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height),
                  &SDL_DestroyTexture);
    // Canvases painted at less than the screen's detail are smoothed when they are enlarged.
    SDL_SetTextureScaleMode(canvas.get(), SDL_ScaleModeLinear);
    SDL_SetTextureBlendMode(canvas.get(), blending);
    return canvas;
  }

  void PaintShaded(const Batches::Picture& picture) {
    constexpr float Detail = Batches::ShadedDetail;
    Vec2 size = Screen::Size() * Detail;
    int width = static_cast<int>(std::ceil(size.x)), height = static_cast<int>(std::ceil(size.y)), oldWidth = 0,
        oldHeight = 0;
    // Without a canvas the query fails and the old size stays 0, so the first call makes one.
    // Later ones do so only when the screen's size has changed.
    SDL_QueryTexture(shaded.get(), nullptr, nullptr, &oldWidth, &oldHeight);
    if (width != oldWidth || height != oldHeight) shaded = MakeCanvas(width, height, SDL_BLENDMODE_ADD);
    // Not always the window: Hold gets here with its own canvas as the target.
    SDL_Texture* target = SDL_GetRenderTarget(sdl);
    SDL_SetRenderTarget(sdl, shaded.get());
    // The corners stay in pixels of the screen; the scale fits them into the smaller canvas.
    SDL_RenderSetScale(sdl, Detail, Detail);
    Clear(0);
    Paint(picture, 0, picture.shaded);
    SDL_SetRenderTarget(sdl, target);
  }

  void Clear(std::uint32_t color) const {
    // Red is in the lowest byte, and the alpha in the highest is not used.
    SDL_SetRenderDrawColor(sdl, color & 255, color >> 8 & 255, color >> 16 & 255, 255);
    SDL_RenderClear(sdl);
  }

  void Paint(const Batches::Picture& picture, size_t first, size_t end) const {
    constexpr int Stride = sizeof(Batches::Corner);
    for (size_t i = first; i < end; ++i) {
      const auto& batch = picture.batches[i];
      // The batch's indices count from its own first corner, so the pointer is moved there.
      const auto* corners = picture.corners.data() + batch.firstCorner;
      SDL_RenderGeometryRaw(sdl, batch.page, &corners->pixel.x, Stride,
                            reinterpret_cast<const SDL_Color*>(&corners->color), Stride, &corners->uv.x, Stride,
                            batch.corners, picture.indices.data() + batch.firstIndex, batch.indices, sizeof(int));
    }
  }
};

// What outlasts a single frame: the card, the timing that decides what is put off, and the picture
// being held.
struct RendererState {
  std::unique_ptr<Card> card;
  DrawList list;
  long round = 0;
  // Has the next picture painted even if it equals the last one, as when the card has lost its
  // content.
  bool drawAgain = true;
  bool waitsForPictures = true;
  bool rests = false;
  bool shows = true;
  double beganAt = 0;      // the frame, in the thread's processor time
  double spentBefore = 0;  // by the last frame until it was drawn
  int framesPutOff = 0;
  double lastLength = 1, pace = 1;
  Ref<Object> cover;     // of the picture that is held
  double heldUntil = 0;  // while none has come

  // While it doesn't, nothing may be gathered for the next picture either: it may never come.
  bool Draws() const { return card && !rests; }
  // With a cover the hold lasts as long as that is active. Without one it ends by itself, so a
  // cover that doesn't come can't freeze the screen.
  bool IsHeld() const { return cover ? cover->IsActiveInScene() : Clock::Steady() < heldUntil; }
  bool IsCover(const DrawList::Item& item) const {
    const Object& object = item.graphic->GetObject();
    return cover && (&object == cover.Get() || object.IsBelow(*cover));
  }
  double Spent() const { return FrameMeter::ThreadMilliseconds() - beganAt; }
  bool PutsOffNewThings() const {
    // At a pace of 1 the limit is 2.5 milliseconds, and after three frames put off 2.5 * 1.4³,
    // about 6.9.
    return !waitsForPictures && Spent() > pace * MillisecondsOfBusyFrame * std::pow(BusierEachFrame, framesPutOff);
  }
  // A frame that has built a screen leaves it to the next one to show it. Where all are slow, all are drawn.
  bool PutsOffDrawing() {
    if (waitsForPictures) return false;
    // The time is stored even when the drawing is put off. With 3 milliseconds before and 10 now
    // the frame is skipped; if the next takes 10 as well, it is drawn.
    double spent = Spent(), before = std::exchange(spentBefore, spent);
    return spent > MillisecondsOfBusyFrame && spent > BusierThanBefore * before;
  }
};

RendererState& State() {
  // Never deleted, so nothing in it is destroyed at the end of the program, when SDL may already
  // be gone.
  static auto* state = new RendererState;
  return *state;
}

// Where the graphic lies, in pixels from the bottom left.
Matrix ToPixels(const DrawList& list, const DrawList::Item& item) {
  return list.View(item.view) * item.graphic->GetPlace().ToWorld();
}

bool IsInView(const DrawList::Item& item, const Matrix& toPixels) {
  Box box = toPixels.Around(item.graphic->DrawnBox());
  const Box& window = item.window;
  // A text may overflow a rectangle without size.
  return box.min.x <= window.max.x && box.max.x >= window.min.x && box.min.y <= window.max.y &&
         box.max.y >= window.min.y && !window.IsEmpty();
}

// How sharp a text is made whose unit takes so many pixels now: while it is tweened it is not made anew at each step.
float Settle(float sharpness, float before, float now, float resting) {
  // Nothing has been made yet: the larger of both saves making it again when the object grows to
  // its resting size.
  if (sharpness <= 0) return std::max(now, resting);
  bool rests = std::abs(now - before) < 0.001f * now;
  // So much growth would look blurred, so it doesn't wait for rest.
  if (now > 1.5f * sharpness) return now;
  // At rest small changes are let pass. With a sharpness of 2, scales from 1.6 to 2.04 keep it,
  // while 2.1 or 1.5 replace it.
  return rests && (now > 1.02f * sharpness || now < 0.8f * sharpness) ? now : sharpness;
}

// What undoes a clip's stretch, so that a picture that springs up or slams in is drawn once, at the size at which it
// rests. A stretch that stays is meant.
float ToRest(float stretch, bool moves) {
  constexpr float MostOvershoot = 1.25f;
  stretch = std::abs(stretch);
  // An unmoving stretch of 1.1 is undone by 0.91, one of 2 is left as it is, and while it moves
  // both are undone. Close to 0 there is nothing sensible to divide by.
  return stretch > 0.001f && (moves || stretch < MostOvershoot) ? 1 / stretch : 1;
}

std::array<Box, 4> BoxesAround(Box hole, Box window) {
  // Left and right take the full height, below and above just the hole's width, so no two overlap
  // and nothing is drawn twice.
  return {Box{window.min, {hole.min.x, window.max.y}}, Box{{hole.max.x, window.min.y}, window.max},
          Box{{hole.min.x, window.min.y}, {hole.max.x, hole.min.y}},
          Box{{hole.min.x, hole.max.y}, {hole.max.x, window.max.y}}};
}

}  // namespace

// Sprites hear that they came into view before they are drawn, and may still change what is.
bool Renderer::TellBecameVisible() {
  auto& state = State();
  std::vector<Ref<SpriteRenderer>> arrived;
  // A sprite whose last round is the one before was in view all along. Any gap counts as a new
  // arrival.
  ++state.round;
  for (const auto& item : state.list.Items()) {
    auto* sprite = item.graphic->OwnLayer() ? dynamic_cast<SpriteRenderer*>(item.graphic) : nullptr;
    if (!sprite || !sprite->sprite || !IsInView(item, ToPixels(state.list, item))) continue;
    if (sprite->_lastRoundSeen != state.round - 1 && sprite->OnBecameVisible.HasListeners())
      arrived.emplace_back(*sprite);
    sprite->_lastRoundSeen = state.round;
  }
  // Called after the loop, as listeners may change the scene and with it the list. The references
  // are tested because an earlier listener may have destroyed a sprite.
  for (auto& sprite : arrived)
    if (sprite) sprite->OnBecameVisible();
  // Tells Draw to gather the list anew.
  return !arrived.empty();
}

void Renderer::DrawGraphic(const DrawList::Item& item, Batches& batches) {
  auto& state = State();
  Graphic& graphic = *item.graphic;
  // Hidden items go on, with an alpha of 0 in their tint; those merely faded to nothing end here.
  if ((item.alpha <= 0 && !item.isHidden) || graphic.color.a <= 0) return;
  Matrix toPixels = ToPixels(state.list, item);
  if (!IsInView(item, toPixels)) return;
  // The stretch counts as moving when it differs from that of the last drawing.
  bool moves = item.stretch != std::exchange(graphic._lastStretch, item.stretch);
  Vec2 toRest{ToRest(item.stretch.x, moves), ToRest(item.stretch.y, moves)};
  float scale = std::max(toPixels.xAxis.Length() * toRest.x, toPixels.yAxis.Length() * toRest.y);
  if (scale <= 0) return;
  // Needs the scale of the last drawing, so that is replaced only afterwards.
  graphic._sharpness = Settle(graphic._sharpness, graphic._lastScale, scale, item.restingScale);
  graphic._lastScale = scale;

  float height = Screen::Size().y;
  // The scene counts y from the bottom and the batches from the top, so each y changes its sign
  // and the origin is taken from the height.
  Matrix fromTop{{toPixels.xAxis.x, -toPixels.xAxis.y},
                 {toPixels.yAxis.x, -toPixels.yAxis.y},
                 {toPixels.origin.x, height - toPixels.origin.y}};
  Color tint = graphic.tint * item.tint.WithAlpha(item.isHidden ? 0 : item.tint.a * item.alpha);
  auto drawIn = [&](Box window) {
    if (window.IsEmpty()) return;
    // Turned upside down, the upper edge becomes the smaller y, so min and max trade places.
    window = {{window.min.x, height - window.max.y}, {window.max.x, height - window.min.y}};
    batches.Next({fromTop, window, tint, item.alpha, graphic._sharpness, item.mask, graphic.additive, toRest});
    Guard("drawing", [&] { graphic.Draw(batches); });
  };
  if (item.hole.IsEmpty()) return drawIn(item.window);
  // The graphic is drawn once for each of the four windows around the hole, and each window cuts
  // off the rest.
  for (Box window : BoxesAround(item.hole, item.window)) drawIn(window);
}

void Renderer::BeginFrame() {
  auto& state = State();
  if (!state.waitsForPictures) state.beganAt = FrameMeter::ThreadMilliseconds();
}

void Renderer::SetLastLength(double frames) {
  auto& state = State();
  // The shorter of the last two lengths counts, so a single slow frame changes nothing: 1, 5, 1
  // keeps a pace of 1, while 3, 3 gives 3.
  state.pace = std::clamp(std::min(frames, std::exchange(state.lastLength, frames)), 1.0, MostPace);
}

// The order matters: decide whether to draw at all, gather, tell the sprites, batch the graphics,
// compare, and only then paint. Each early return leaves the last picture on the screen.
void Renderer::Draw() {
  auto& state = State();
  bool draws = state.Draws();
  // Those who wait for sprites to come into view are served even when nothing is drawn.
  if (!draws && !SpriteRenderer::DoesAnybodyWatch()) return;
  if (draws && state.PutsOffDrawing()) return;
  state.list.Gather();
  // The listeners may have added, moved or removed graphics.
  if (TellBecameVisible()) state.list.Gather();
  if (!draws) return;

  Card& card = *state.card;
  // The hold has run out. The next picture has to be painted even if its batches look like the
  // last ones, because the ground below them changes.
  if (card.held && !state.IsHeld()) {
    card.held = nullptr;
    state.drawAgain = true;
  }
  card.batches.Begin(card.held != nullptr);
  // Unlimited time for letters while pictures are waited for, none in a busy frame, otherwise 2.5
  // milliseconds times the pace.
  GlyphPictures::BeginFrame(state.waitsForPictures     ? INFINITY
                            : state.PutsOffNewThings() ? 0
                                                       : state.pace * MillisecondsForLetters);
  std::erase_if(card.afterimages, [](const Afterimage& each) { return each.Alpha() <= 0; });
  if (!card.held) card.DrawAfterimagesOn(nullptr);
  const auto& items = state.list.Items();
  // What lies behind the cover is already in the held picture, so the drawing begins with the
  // cover's first graphic. If there is none, the held picture stands alone.
  auto first = card.held ? std::ranges::find_if(items, [&](auto& item) { return state.IsCover(item); }) : items.begin();
  std::for_each(first, items.end(), [&](const DrawList::Item& item) {
    DrawGraphic(item, card.batches);
    card.DrawAfterimagesOn(item.graphic);
  });
  // Asked again, since drawing the graphics has taken time as well. The count raises the limit for
  // the next frame and falls back to 0 once nothing is put off.
  bool putsOff = state.PutsOffNewThings();
  state.framesPutOff = putsOff ? state.framesPutOff + 1 : 0;
  card.pages.SetShare(putsOff ? 0 : state.pace);
  bool changed = card.batches.Finish(card.pages, state.waitsForPictures);
  // Before the comparison below, as the last picture was rounded, too.
  card.CloseGaps(card.batches.Result());
  if (!card.pages.AwaitsDrawings() && !GlyphPictures::AreAnyLate()) Newcomers::Show();
  // What looks as before needs no work of the card.
  if (!changed && !state.drawAgain && card.batches.Result() == card.last) return;
  state.drawAgain = false;
  // Swapped rather than copied. It happens even when nothing is shown, so ReadPicture still gets
  // the newest picture.
  std::swap(card.last, card.batches.Result());
  if (!state.shows) return;
  card.Show(card.last);
  SDL_RenderPresent(card.sdl);
}

// Has to be called while the object is still in the scene: its picture is drawn from the list
// gathered here.
void Renderer::LetFade(const Object& gone) {
  auto& state = State();
  if (!state.Draws()) return;
  state.list.Gather();
  Afterimage image{Batches(state.card->multipliesAlpha)};
  auto& others = state.card->afterimages;
  auto place = others.end();
  bool isSeen = false;
  for (const auto& item : state.list.Items()) {
    const Object& object = item.graphic->GetObject();
    if (&object != &gone && !object.IsBelow(gone)) {
      // Ends up as the last graphic before the first one that goes. If there is none, the image
      // lies on the bare ground.
      if (!isSeen) image.below = item.graphic;
      continue;
    }
    isSeen = true;
    DrawGraphic(item, image.picture);
    for (auto other = others.begin(); other != others.end(); ++other) {
      if (other->below != item.graphic) continue;
      // Without this an older image would wait for a graphic that no longer comes up, and vanish
      // at once.
      other->below = image.below;  // it lay on what goes now
      // The new image goes in before the first of those that lay on it, which keeps the order from
      // back to front.
      place = std::min(place, other);
    }
  }
  if (isSeen) others.insert(place, std::move(image));
}

Pixels Renderer::ReadPicture() {
  auto& card = State().card;
  if (!card) return {};
  Vec2 size = Screen::Size();
  Pixels pixels{static_cast<int>(size.x), static_cast<int>(size.y), {}};
  pixels.rgba.resize(static_cast<size_t>(pixels.width) * pixels.height * 4);
  card->Show(card->last);                                    // what was presented may be gone from the card
  const SDL_Rect screen{0, 0, pixels.width, pixels.height};  // the window may still be larger
  if (SDL_RenderReadPixels(card->sdl, &screen, SDL_PIXELFORMAT_RGBA32, pixels.rgba.data(), pixels.width * 4) != 0) {
    Console::Error("The picture can't be read back: {}", SDL_GetError());
    // Empty pixels tell SavePicture that it failed.
    return {};
  }
  return pixels;
}

bool Renderer::SavePicture(const std::string& path) {
  Pixels pixels = ReadPicture();
  if (pixels.rgba.empty()) return false;
  std::vector<std::uint8_t> rgb;
  rgb.reserve(pixels.rgba.size() / 4 * 3);
  // The end is exclusive, so red, green and blue are copied and the alpha is left out.
  for (size_t i = 0; i < pixels.rgba.size(); i += 4) rgb.insert(rgb.end(), &pixels.rgba[i], &pixels.rgba[i + 3]);
  // A folder that can't be made shows up as an error when the file is written.
  std::error_code ignored;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
  // The pixbuf uses the bytes without copying them, so rgb has to live until it is released.
  auto* picture = gdk_pixbuf_new_from_data(rgb.data(), GDK_COLORSPACE_RGB, false, 8, pixels.width, pixels.height,
                                           pixels.width * 3, nullptr, nullptr);
  GError* error = nullptr;
  bool written = gdk_pixbuf_save(picture, path.c_str(), "png", &error, "compression", "2", nullptr);
  if (!written) Console::Error("The picture can't be written to {}: {}", path, error->message);
  g_clear_error(&error);
  g_object_unref(picture);
  return written;
}

void Renderer::Hold(const Ref<Object>& cover) {
  auto& state = State();
  // A hold that is running is neither prolonged nor robbed of its cover by a call without one.
  if (!cover && state.IsHeld()) return;
  // Asked before the cover is set. A cover that arrives during a hold takes over the picture
  // already frozen instead of freezing a later one.
  if (!state.IsHeld() && state.Draws() && state.shows) state.card->Hold();
  state.cover = cover;
  state.heldUntil = Clock::Steady() + LongestWithoutCover;
}
void Renderer::Release() {
  // Only ends the hold; the next Draw drops the frozen picture and paints anew.
  State().cover = nullptr;
  State().heldUntil = 0;
}
bool Renderer::IsHeld() {
  return State().IsHeld();
}
bool Renderer::AwaitsCover() {
  return !State().cover && State().IsHeld();
}

void Renderer::SetResting(bool rests) {
  State().rests = rests;
}

void Renderer::SetShowing(bool shows) {
  State().shows = shows;
}

int Renderer::CountTextures() {
  return Texture::CountAlive();
}
int Renderer::CountBatches() {
  return State().card ? static_cast<int>(State().card->last.batches.size()) : 0;
}

float Renderer::CountScreensPainted() {
  return State().card ? State().card->last.CountPixels() / (Screen::Size().x * Screen::Size().y) : 0;
}

void Renderer::Open(SDL_Renderer* sdl) {
  State().card.reset(Card::Open(sdl));
  State().drawAgain = true;
}
void Renderer::Close() {
  // The card's canvases belong to the SDL renderer, so this has to come before that is destroyed.
  Release();
  State().card = nullptr;
}
void Renderer::ForgetTextures() {
  if (State().card) {
    State().card->pages.ForgetAll();
    // Its batches point to pages that have just been forgotten, so it must not be painted again.
    State().card->last = {};
    State().card->shaded = nullptr;
    State().card->held = nullptr;
  }
  State().drawAgain = true;
}
void Renderer::SetWaitsForPictures(bool waits) {
  State().waitsForPictures = waits;
}
// Asks ahead for the sprites of active images and of all the animators' clips below the object, so
// that they are at hand when it appears.
void Renderer::MakeReady(const Object& object) {
  constexpr double SecondsUntilThen = 5;
  constexpr float Detail = 0.5f;  // nobody sees more while it rolls
  if (!State().Draws()) return;
  auto want = [](const SpritePtr& sprite) {
    if (sprite && sprite->texture)
      State().card->pages.Want(*sprite->texture, sprite->PixelSize() * ScreenView().xAxis.x * Detail, SecondsUntilThen);
  };
  for (auto& image : object.GetAllInChildren<Image>())
    if (image->IsActiveAndEnabled()) want(image->sprite);
  for (auto& animator : object.GetAllInChildren<Animator>())
    if (animator->set)
      for (auto& clip : animator->set->clips)
        for (auto& motion : clip.motions) std::ranges::for_each(motion.sprites, want);
}
void Renderer::AwaitPictures() {
  if (State().card) State().card->pages.AwaitDrawings();
}
bool Renderer::AwaitsPictures() {
  return State().card && State().card->pages.AwaitsDrawings();
}
bool Renderer::MayLackPictures() {
  // While pictures are waited for nothing is put off, so none can be lacking.
  return State().Draws() && !State().waitsForPictures;
}
void Renderer::DrawAgain() {
  State().drawAgain = true;
}

}  // namespace engine
