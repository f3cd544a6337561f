#include "engine/drawing/TexturePages.h"

#include <SDL2/SDL.h>

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/basics/FrameMeter.h"
#include "engine/drawing/Shelves.h"
#include "engine/drawing/Studio.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/Canvas.h"

namespace engine {
namespace {

constexpr int PageSide = 1032;      // room for four sheets of letters with their frames
constexpr int LargestShared = 512;  // larger pictures get a page of their own
constexpr int PlainSide = 4;
constexpr int PixelsOfStrip = 32'000;   // small enough to need no fresh memory of the system
constexpr int PixelsOfFrame = 300'000;  // what a quick frame brings to the card; the next ones do the rest
constexpr int ScreensKept = 3;          // beyond so many pixels, what has not been shown for a while leaves the card
constexpr float ScreensOfPicture = 4, ScreensOfSoftPicture = 1;
constexpr double SecondsKept = 0.5;
constexpr int FramesBetweenClearings = 60;
constexpr size_t SharedPagesKept = 2;
constexpr int PixelsOfSparsePages = PageSide * PageSide * 7 / 10;
constexpr size_t MostRetired = 2;  // pages that may wait for a frame without uploads
static_assert(PixelsOfFrame > LargestShared * LargestShared, "only a page of its own is filled over several frames");

struct Page {
  SDL_Texture* texture = nullptr;
  Shelves shelves{PageSide, PageSide};
  ~Page() {
    if (texture) SDL_DestroyTexture(texture);
  }
};

struct Size {
  int width = 0, height = 0;
  bool operator==(const Size&) const = default;
};

constexpr int CalmFrames = 30;
constexpr std::chrono::milliseconds Patience{3};  // for what was ordered in this frame: small pictures make it in time

struct Order {
  std::shared_ptr<Texture> texture;
  Size size;
  int version;
  std::future<Studio::Drawing> drawing;
  // A picture too large for one frame goes up in several, to a page that nobody sees yet.
  Studio::Drawing drawn;
  std::shared_ptr<Page> page;
  int rowsUp = 0;
};

}  // namespace

// What the card holds of one texture.
struct TextureSpot {
  std::weak_ptr<void> pages;  // that it belongs to
  std::function<void(TextureSpot&)> giveBack;
  std::shared_ptr<Page> page;
  bool ownPage = false;
  int x = 0, y = 0;
  Size size;  // as it was asked for
  Size room;  // what it takes on the page
  int version = -1;
  Opacity opacity;
  Vec2 wanted, wantedBefore;
  int coarserFrames = 0;  // so long it was wanted much smaller
  double lastWanted = 0;
  bool listed = false;
  bool isOrdered = false;
  bool moves = false;  // to another page, when it next goes up

  bool HasGone() const { return lastWanted < Clock::UnscaledTime() - SecondsKept; }
  ~TextureSpot() {
    if (page && !pages.expired()) giveBack(*this);
  }
};

struct TexturePages::State {
  SDL_Renderer* card;
  SDL_BlendMode blendMode;
  bool multiplied;
  std::vector<std::shared_ptr<Page>> shared;
  std::vector<std::shared_ptr<Page>> closed;   // shared ones whose pictures are moving out
  std::vector<std::shared_ptr<Page>> retired;  // the last frame may still be drawn again from them
  std::vector<std::shared_ptr<Texture>> wanted;
  std::vector<std::weak_ptr<Page>> all;
  std::vector<std::weak_ptr<TextureSpot>> spots;
  long frame = 0, pixelsHeld = 0, pixelsAtClosing = 0;
  int pixelsOfFrame = PixelsOfFrame;  // none: the frame is busy
  std::vector<std::uint32_t> framed;
  std::vector<Order> orders;
  Studio studio;  // ends before the orders let go of their textures

  // Textures may outlive the card.
  ~State() {
    for (auto& each : all)
      if (auto page = each.lock(); page && page->texture) SDL_DestroyTexture(std::exchange(page->texture, nullptr));
  }

  std::shared_ptr<Page> AddPage(Size size) {
    auto page = std::make_shared<Page>();
    std::erase_if(all, [](auto& each) { return each.expired(); });
    all.push_back(page);
    FrameMeter::Stretch cards(FrameMeter::Work::NotOurs);  // a card that is only software clears its memory here
    page->texture =
        SDL_CreateTexture(card, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, size.width, size.height);
    if (!page->texture) {
      Console::Error("The graphics card has no room for {} x {} pixels: {}", size.width, size.height, SDL_GetError());
      return page;
    }
    SDL_SetTextureBlendMode(page->texture, blendMode);
    SDL_SetTextureScaleMode(page->texture, SDL_ScaleModeLinear);
    return page;
  }

  std::shared_ptr<Page> AddSharedPage() {
    auto page = AddPage({PageSide, PageSide});
    page->shelves.Take(PlainSide, PlainSide);
    std::array<std::uint32_t, PlainSide * PlainSide> white;
    white.fill(0xffffffff);
    SDL_Rect corner{0, 0, PlainSide, PlainSide};
    if (page->texture) SDL_UpdateTexture(page->texture, &corner, white.data(), PlainSide * 4);
    shared.push_back(page);
    return page;
  }

  void FindRoom(TextureSpot& spot, Size size, std::shared_ptr<Page> filled = {}) {
    if (spot.page && spot.room == size && !filled && !spot.moves) return;
    spot.moves = false;
    GiveBack(spot);
    spot.room = size;
    pixelsHeld += size.width * size.height;
    spot.ownPage = std::max(size.width, size.height) > LargestShared;
    if (spot.ownPage) {
      spot.page = filled ? std::move(filled) : AddPage(size);
      spot.x = spot.y = 0;
      return;
    }
    auto take = [&](const std::shared_ptr<Page>& page) {
      auto room = page->shelves.Take(size.width + 2, size.height + 2);
      if (!room) return false;
      spot.page = page;
      spot.x = room->x + 1;
      spot.y = room->y + 1;
      return true;
    };
    if (!std::any_of(shared.begin(), shared.end(), take)) take(AddSharedPage());
  }

  void GiveBack(TextureSpot& spot) {
    if (!spot.page) return;
    pixelsHeld -= spot.room.width * spot.room.height;
    if (spot.ownPage)
      retired.push_back(std::move(spot.page));
    else
      spot.page->shelves.GiveBack(spot.x - 1, spot.y - 1);
    spot.page = nullptr;
  }

  // Templates and hidden screens hold many pictures that nobody sees. They are drawn again when they are next shown.
  void MakeRoom() {
    std::erase_if(spots, [](auto& each) { return each.expired(); });
    auto isFull = [&] { return static_cast<float>(pixelsHeld) > ScreensKept * Screen::Size().x * Screen::Size().y; };
    std::multimap<double, std::shared_ptr<TextureSpot>> byAge;
    if (isFull())
      for (auto& each : spots)
        if (auto spot = each.lock(); spot->page && spot->HasGone()) byAge.emplace(spot->lastWanted, spot);
    for (auto& [age, spot] : byAge)
      if (isFull()) GiveBack(*spot);
    if (frame % FramesBetweenClearings == 0) CloseSparsePages();
    for (auto& each : spots)
      if (auto spot = each.lock(); spot->moves && spot->HasGone()) GiveBack(*spot);
    RetireEmpty(closed, 0);
    RetireEmpty(shared, 1);  // one is kept for the next screen
  }

  void RetireEmpty(std::vector<std::shared_ptr<Page>>& pages, int kept) {
    for (auto& page : pages)
      if (page.use_count() == 1 && --kept < 0) retired.push_back(std::move(page));
    std::erase(pages, nullptr);
  }

  // A few small pictures would hold a whole page for good. Where two pages would fit on one, their pictures move out.
  void CloseSparsePages() {
    std::map<std::shared_ptr<Page>, int> pixelsOn;
    for (auto& each : spots)
      if (auto spot = each.lock(); spot->page && !spot->ownPage && !spot->moves)
        pixelsOn[spot->page] += spot->room.width * spot->room.height;
    if (pixelsOn.size() <= SharedPagesKept) return;
    std::vector<std::pair<int, std::shared_ptr<Page>>> byUse;
    for (auto& [page, pixels] : pixelsOn) byUse.emplace_back(pixels, page);
    std::sort(byUse.begin(), byUse.end());
    if (byUse[0].first + byUse[1].first > PixelsOfSparsePages) return;
    if (std::exchange(pixelsAtClosing, pixelsHeld) == pixelsHeld) return;  // the same pictures did not fit last time
    for (auto& page : {byUse[0].second, byUse[1].second}) {
      closed.push_back(page);
      std::erase(shared, page);
      for (auto& each : spots)
        if (auto spot = each.lock(); spot->page == page) {
          spot->moves = true;
          spot->version = -1;
        }
    }
  }

  // A scene leaves many pages behind, and each takes the card a while.
  void DropRetired(bool dropsAll) {
    if (dropsAll) retired.clear();
    if (pixelsOfFrame > 0 && retired.size() > (orders.empty() ? 0 : MostRetired)) retired.pop_back();
  }

  // To this place within the spot.
  void Upload(const TextureSpot& spot, CardPixels& pixels, int x = 0, int y = 0) {
    if (!spot.page->texture) return;
    if (!multiplied) TakeAlphaOut(pixels);
    if (spot.ownPage) {
      SDL_Rect area{x, y, pixels.width, pixels.height};
      SDL_UpdateTexture(spot.page->texture, &area, pixels.argb.data(), pixels.width * 4);
      return;
    }
    // The edge is repeated around the picture, so that a smooth enlargement never sees its neighbours.
    int left = x == 0, top = y == 0;
    int width = left + pixels.width + (x + pixels.width == spot.room.width);
    int height = top + pixels.height + (y + pixels.height == spot.room.height);
    framed.resize(std::max(framed.size(), static_cast<size_t>(width) * height));
    for (int row = 0; row < height; ++row) {
      const auto* from =
          pixels.argb.data() + static_cast<size_t>(std::clamp(row - top, 0, pixels.height - 1)) * pixels.width;
      auto* to = framed.data() + static_cast<size_t>(row) * width;
      to[0] = from[0];
      to[width - 1] = from[pixels.width - 1];
      std::copy_n(from, pixels.width, to + left);
    }
    SDL_Rect area{spot.x + x - left, spot.y + y - top, width, height};
    SDL_UpdateTexture(spot.page->texture, &area, framed.data(), width * 4);
  }

  void Put(Texture& texture, Size size, int version, Studio::Drawing drawing) {
    CardPixels& pixels = drawing.pixels;
    if (pixels.argb.empty()) {
      Console::Warning("The picture {} can't be drawn", texture.name);
      pixels = {1, 1, {0}};
    }
    auto& spot = *texture._spot;
    FindRoom(spot, {pixels.width, pixels.height});
    Upload(spot, pixels);
    NoteArrival(texture, size, version, std::move(drawing));
  }

  void NoteArrival(Texture& texture, Size size, int version, Studio::Drawing drawing) {
    auto& spot = *texture._spot;
    spot.size = size;
    spot.version = version;
    spot.opacity = drawing.opacity;
    spot.isOrdered = false;
    texture._changedArea = {};
    if (drawing.pixels.argb.size() > PixelsOfStrip) studio.Discard(std::move(drawing.pixels));
  }

  // True once it is whole.
  bool PutNextRows(Order& order, int mostPixels) {
    CardPixels& pixels = order.drawn.pixels;
    if (!order.page) {
      order.page = AddPage({pixels.width, pixels.height});
      if (!multiplied) TakeAlphaOut(pixels);
    }
    SDL_Rect area{0, order.rowsUp, pixels.width, std::min(mostPixels / pixels.width, pixels.height - order.rowsUp)};
    if (order.page->texture)
      SDL_UpdateTexture(order.page->texture, &area, &pixels.argb[static_cast<size_t>(area.y) * area.w], area.w * 4);
    order.rowsUp += area.h;
    if (order.rowsUp < pixels.height) return false;
    FindRoom(*order.texture->_spot, {pixels.width, pixels.height}, std::move(order.page));
    NoteArrival(*order.texture, order.size, order.version, std::move(order.drawn));
    return true;
  }

  // True when one came.
  bool TakeDrawings(std::chrono::steady_clock::time_point until, bool waitsForAll, int taken) {
    return std::erase_if(orders, [&](Order& order) {
             int pixels = order.size.width * order.size.height;
             bool fits = taken == 0 || taken + pixels <= pixelsOfFrame;
             if (!waitsForAll && !fits) return false;
             if (order.drawing.valid()) {
               if (!waitsForAll && order.drawing.wait_until(until) != std::future_status::ready) return false;
               order.drawn = order.drawing.get();
             }
             taken += pixels;
             if (order.drawn.pixels.argb.size() > PixelsOfFrame)
               return PutNextRows(order, waitsForAll ? INT_MAX : pixelsOfFrame);
             Put(*order.texture, order.size, order.version, std::move(order.drawn));
             return true;
           }) > 0;
  }

  // Sheets of letters grow letter by letter: only what has changed goes up. False for what can't be had in parts.
  bool UploadInStrips(Texture& texture, Size size) {
    if (size != Size{texture.Width(), texture.Height()} || texture.RenderArea({0, 0, 1, 1}).argb.empty()) return false;
    auto& spot = *texture._spot;
    auto area = texture._changedArea;
    if (!spot.page || spot.room != size || area.IsEmpty() || spot.version < texture._wholeVersion)
      area = {0, 0, size.width, size.height};
    FindRoom(spot, size);
    int rows = std::max(1, PixelsOfStrip / area.width), bottom = area.y + area.height;
    for (int y = area.y; y < bottom; y += rows) {
      CardPixels strip = texture.RenderArea({area.x, y, area.width, std::min(rows, bottom - y)});
      Upload(spot, strip, area.x, y);
    }
    spot.size = size;
    spot.version = texture.Version();
    spot.opacity = {};
    texture._changedArea = {};
    return true;
  }

  static void TakeAlphaOut(CardPixels& pixels) {
    for (auto& argb : pixels.argb) {
      std::uint32_t a = argb >> 24, plain = argb & 0xff000000u;
      if (a == 0 || a == 255) continue;
      for (int shift : {0, 8, 16}) plain |= std::min<std::uint32_t>(255, (argb >> shift & 255) * 255 / a) << shift;
      argb = plain;
    }
  }
};

namespace {

Size Natural(const Texture& texture) {
  return {std::max(1, texture.Width()), std::max(1, texture.Height())};
}

// A picture that is larger than the screen is mostly out of sight: beyond a limit it is stretched.
Vec2 Affordable(const Texture& texture, Vec2 wanted) {
  float screens = texture.SharpSizes() == Texture::Sizes::UpToNatural ? ScreensOfSoftPicture : ScreensOfPicture;
  float most = screens * Screen::Size().x * Screen::Size().y, pixels = wanted.x * wanted.y;
  return pixels > most ? wanted * std::sqrt(most / pixels) : wanted;
}

// The size that serves the wanted one. Pictures made of pixels are only ever halved.
Size Serving(const Texture& texture, Vec2 wanted, int limit) {
  Size natural = Natural(texture);
  auto fit = [&](float side, int full) {
    int size = static_cast<int>(std::clamp(std::ceil(side - 0.05f), 1.0f, static_cast<float>(limit)));
    if (texture.SharpSizes() == Texture::Sizes::Any) return size;
    if (texture.SharpSizes() == Texture::Sizes::UpToNatural) return std::min(size, full);
    size = std::min(full, limit);
    if (texture.SharpSizes() == Texture::Sizes::Natural) return size;
    while (size >= 2 * side && size > 1) size = (size + 1) / 2;
    return size;
  };
  return {fit(wanted.x, natural.width), fit(wanted.y, natural.height)};
}

// A picture that grows or shrinks on the screen is not drawn anew at each step: only when it would look coarse, or when
// it has come to rest.
Size Choose(const Texture& texture, TextureSpot& spot, int limit) {
  Size serving = Serving(texture, spot.wanted, limit);
  if (!spot.page) {
    // First seen very small: it is probably about to grow.
    Size natural = Natural(texture);
    bool isTiny = spot.wanted.x < 0.3f * natural.width && spot.wanted.y < 0.3f * natural.height;
    return isTiny ? Serving(texture, Vec2{natural.width / 2.0f, natural.height / 2.0f}, limit) : serving;
  }
  float growth = std::max(static_cast<float>(serving.width) / static_cast<float>(spot.size.width),
                          static_cast<float>(serving.height) / static_cast<float>(spot.size.height));
  bool rests = (spot.wanted - spot.wantedBefore).Length() < 0.5f;
  spot.coarserFrames = growth < 0.5f ? spot.coarserFrames + 1 : 0;
  if (growth > 1.5f || (growth > 1.02f && rests) || spot.coarserFrames > CalmFrames) return serving;
  return spot.size;
}

}  // namespace

TexturePages::TexturePages(SDL_Renderer* card, unsigned blendMode, bool multiplied)
    : _state(std::make_shared<State>()) {
  _state->card = card;
  _state->blendMode = static_cast<SDL_BlendMode>(blendMode);
  _state->multiplied = multiplied;
}

TexturePages::~TexturePages() = default;

void TexturePages::Want(Texture& texture, Vec2 size, double within) {
  auto& spot = texture._spot;
  if (!spot || spot->pages.lock() != _state) {
    spot = std::make_shared<TextureSpot>();
    spot->pages = _state;
    spot->giveBack = [state = _state.get()](TextureSpot& each) { state->GiveBack(each); };
    _state->spots.push_back(spot);
  }
  spot->lastWanted = std::max(spot->lastWanted, Clock::UnscaledTime() + within);
  if (!spot->listed) {
    spot->listed = true;
    spot->wanted = {};
    _state->wanted.push_back(texture.shared_from_this());
  }
  size = Affordable(texture, size);
  spot->wanted = {std::max(spot->wanted.x, size.x), std::max(spot->wanted.y, size.y)};
}

bool TexturePages::Update(bool waitsForPictures) {
  _state->DropRetired(waitsForPictures);
  if (++_state->frame % 10 == 0) _state->MakeRoom();
  SDL_RendererInfo info{};
  SDL_GetRendererInfo(_state->card, &info);
  int limit = std::min(4096, info.max_texture_width > 0 ? info.max_texture_width : 4096);

  bool changed = false;
  auto until = std::chrono::steady_clock::now();
  int taken = 0;
  size_t orderedBefore = _state->orders.size();
  for (auto& texture : _state->wanted) {
    auto& spot = *texture->_spot;
    spot.listed = false;
    Size size = Choose(*texture, spot, limit);
    spot.wantedBefore = spot.wanted;
    if (spot.isOrdered || (spot.page && spot.size == size && spot.version == texture->Version())) continue;
    if (texture->SharpSizes() <= Texture::Sizes::UpToNatural) {
      spot.isOrdered = true;
      _state->orders.push_back(
          {texture, size, texture->Version(), _state->studio.Order(*texture, size.width, size.height)});
      continue;
    }
    if (!spot.page && !waitsForPictures) {  // as a sheet of letters that comes back to the card
      if (taken >= _state->pixelsOfFrame / 2) continue;
      taken += size.width * size.height;
    }
    changed = true;
    if (!_state->UploadInStrips(*texture, size))
      _state->Put(*texture, size, texture->Version(), Studio::Draw(*texture, size.width, size.height));
  }
  _state->wanted.clear();
  if (_state->pixelsOfFrame == 0) return changed;
  if (_state->orders.size() > orderedBefore) until += Patience;
  return _state->TakeDrawings(until, waitsForPictures, taken) || changed;
}

void TexturePages::SetShare(double share) {
  _state->pixelsOfFrame = static_cast<int>(share * PixelsOfFrame);
}

void TexturePages::AwaitDrawings() const {
  for (const auto& order : _state->orders)
    if (order.drawing.valid()) order.drawing.wait();
}

bool TexturePages::AwaitsDrawings() const {
  return !_state->orders.empty();
}

TexturePages::Part TexturePages::Find(const Texture& texture) const {
  const auto* spot = texture._spot.get();
  if (!spot || !spot->page) return {};
  if (spot->ownPage) return {spot->page->texture, {0, 0}, {1, 1}, {}, false, &spot->opacity};
  constexpr float Share = 1.0f / PageSide;
  return {spot->page->texture,
          Vec2(spot->x, spot->y) * Share,
          Vec2(spot->room.width, spot->room.height) * Share,
          Vec2{PlainSide, PlainSide} * (Share / 2),
          true,
          &spot->opacity};
}

TexturePages::Part TexturePages::Plain() {
  if (_state->shared.empty()) _state->AddSharedPage();
  constexpr float Share = 1.0f / PageSide;
  return {_state->shared.front()->texture, {}, {1, 1}, Vec2{PlainSide, PlainSide} * (Share / 2), true};
}

void TexturePages::ForgetAll() {
  auto fresh = std::make_shared<State>();
  fresh->card = _state->card;
  fresh->blendMode = _state->blendMode;
  fresh->multiplied = _state->multiplied;
  _state = std::move(fresh);  // textures notice that their spot belongs to another one
}

}  // namespace engine
