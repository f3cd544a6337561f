#include "core/Names.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"
#include "ui/widgets/fitting/FitsScreen.h"
#include "ui/widgets/fitting/LongPhone.h"

// For a screen that stretches over its parent and needs so much room: on a narrower display it is drawn smaller, and
// still covers it.
class AtLeastWide : public Component {
  void OnStart() override { OnLateFrame(); }
  void OnLateFrame() override {
    Vec2 room = GetObject().Parent()->place.Size();
    const bool isForTablets = tabletWidth > 0 && HasTabletPages();
    float scale = std::min(room.x / (isForTablets ? tabletWidth : leastWidth), 1.f);
    if (isForTablets) scale = std::min(scale, room.y / (tabletWidth * 3 / 4));  // small ones are less high than 4:3
    if (scale <= 0) return;
    const Vec2 added = room / scale - room;
    if (scale == GetPlace().LocalScale().x && (scale == 1 || added == GetPlace().AddedSize())) return;
    GetPlace().SetLocalScale(scale);
    GetPlace().SetAddedSize(added);
  }

  float leastWidth = 1920, tabletWidth = 0;  // 0: the same
  BOOST_DESCRIBE_CLASS(AtLeastWide, (Component), (), (), (leastWidth, tabletWidth))
};

// For what stands beside something on a phone, and below it on a tablet.
class TabletPlace : public FitsScreen {
  void Fit() override {
    auto& place = Change();
    const bool isPage = asPages || GetInParents<AtLeastWide>();
    if (!(isPage ? HasTabletPages() : IsTablet())) return;
    if (tabletAnchor != Vec2{}) place.SetAnchors(tabletAnchor, tabletAnchor);
    place.SetAnchoredPosition(tabletAt);
    if (tabletSize != Vec2{}) place.SetSize(tabletSize);
  }

  Vec2 tabletAt, tabletSize, tabletAnchor;  // of the last two, none keeps the usual one
  bool asPages = false;                     // at 16:10 there is still room where it stands on a phone
  BOOST_DESCRIBE_CLASS(TabletPlace, (FitsScreen), (), (), (tabletAt, tabletSize, tabletAnchor, asPages))
};

// It leaves a machine's jackpots less width than a phone, and more height: there they stand in two rows, each where its
// TabletPlace says, and are as large on every machine.
class TabletCrown : public FitsScreen {
  void FitToView() override {
    auto camera = Camera::Of(GetObject());
    if (!camera || !IsTablet()) return;
    auto& place = Change();
    float now =
        camera->WorldToScreen(place.LocalToWorld({0, 1})).y - camera->WorldToScreen(place.LocalToWorld({0, 0})).y;
    float share = PixelSize * ScreenView().xAxis.x / now, grown = place.LocalScale().y * (share - 1);
    place.SetLocalPosition(place.LocalPosition() + Vec2{0, HalfPlate * grown});  // they grow upwards from the reels
    place.SetLocalScale(place.LocalScale() * share);
    LiftTitle(place.WorldScale().y / PixelSize);
  }

  // Where it would lie behind them. There it stands between the seats and the signs of the top bar.
  void LiftTitle(float worldUnits) {
    auto look = title ? title->Get<SpriteRenderer>() : nullptr;
    if (!look) return;
    const Box name = look->Bounds();
    const float share = std::min(1.f, WidthOfTitle * worldUnits / name.Width());
    const float reach = name.Width() * share * DrawnOfTitle / 2;  // a notice that opens beside it doesn't lift it
    float top = name.min.y;
    for (auto& image : GetObject().GetAllInChildren<Image>()) {
      Box box = image->GetPlace().WorldBox();
      bool isAcross = box.min.x < name.Center().x + reach && box.max.x > name.Center().x - reach;
      if (!image->additive && isAcross && box.min.y < name.max.y) top = std::max(top, box.max.y);
    }
    if (top == name.min.y) return;
    auto& place = Change(title);
    place.SetLocalScale(place.LocalScale() * share);
    place.SetWorldPosition(place.WorldPosition() + Vec2{0, top - look->Bounds().min.y});
  }

  static constexpr float PixelSize = 0.87f;  // in units of a canvas: sums have 44 of them then, captions 28
  static constexpr float HalfPlate = 56, WidthOfTitle = 400, DrawnOfTitle = 0.88f;

  Ref<Object> title;
  BOOST_DESCRIBE_CLASS(TabletCrown, (FitsScreen), (), (), (title))
};

// For a shelf that was laid out for a parent of such a height: in a taller one it is drawn larger, and less of it shows
// at once.
class FillsHeight : public Component {
  void OnStart() override { OnLateFrame(); }
  void OnLateFrame() override {
    float scale = std::min(GetObject().Parent()->place.Height() / usualHeight, largest);
    if (scale > 0 && scale != GetPlace().LocalScale().x) GetPlace().SetLocalScale(scale);
  }

  float usualHeight = 1080, largest = 2;
  BOOST_DESCRIBE_CLASS(FillsHeight, (Component), (), (), (usualHeight, largest))
};

// For a sheet that covers an ordinary phone's height: on a less wide screen it is higher, and what stands on it moves
// apart and grows as far as its width lets it.
class GrowsTaller : public FitsScreen {
  void Fit() override {
    float share = (ReferenceSize.x / Screen::Aspect() - air) / (ReferenceSize.y - air);
    if (share <= 1) return;
    Vec2 grown{isWider ? share : 1, share};
    Change().SetSize(GetPlace().Size() * grown);
    for (auto& part : GetObject().Children()) {
      auto& place = Change(part);
      place.SetAnchoredPosition(place.AnchoredPosition() * grown);
      auto image = part->Get<Image>();
      if (auto text = part->Get<Text>()) {
        place.SetSize(place.Size() * grown);
        text->maxSize *= share;
      } else if (image && image->keepAspect)
        place.SetSize(place.Size() * std::min(share, MostOfPictures));
    }
  }

  static constexpr float MostOfPictures = 1.12f;

  float air = 100;       // of the height, which doesn't grow
  bool isWider = false;  // it keeps its shape
  BOOST_DESCRIBE_CLASS(GrowsTaller, (FitsScreen), (air, isWider), (), ())
};

// For what stands by the left edge, but is laid out from the middle: on a longer phone it stays by that edge.
class StaysByLeftEdge : public Component {
  void OnCreated() override { _usualX = GetPlace().AnchoredPosition().x; }
  void OnStart() override { OnLateFrame(); }
  void OnLateFrame() override {
    Vec2 now = GetPlace().AnchoredPosition();
    float x = _usualX - std::max(0.f, (WidthSeen() - ReferenceSize.x) / 2);
    if (x != now.x) GetPlace().SetAnchoredPosition({x, now.y});
  }
  static float WidthSeen() { return Screen::Size().x / ScreenView().xAxis.x; }

  float _usualX = 0;
  BOOST_DESCRIBE_CLASS(StaysByLeftEdge, (Component), (), (), ())
};

// For scenery: a phone that folds shows more of the height than a tablet, or more of the width than other phones. On a
// long one the reels are wider and would hide what stands beside them: it grows from the ground, as much as half of
// that takes, and KeepsShape leaves it the other half.
class CoversEveryScreen : public FitsScreen {
  void Fit() override {
    constexpr Vec2 Drawn{2360, ReferenceSize.y};  // and 80 more on each side, for cameras that look from aside
    Vec2 seen = Screen::Size() / ScreenView().xAxis.x;
    float beside = std::sqrt(GrowsWithWidth::Share());
    auto& place = Change();
    place.SetLocalPosition(place.LocalPosition() + Vec2{0, ground * (1 - beside)});
    place.SetLocalScale(place.LocalScale() * std::max({beside, seen.x / Drawn.x, seen.y / Drawn.y}));
  }

  // There the machine stands lower than on a phone, and some are smaller.
  void FitToView() override {
    auto camera = Camera::Of(GetObject());
    auto look = Get<SpriteRenderer>();
    if (!IsTablet() || !camera || !look) return;
    const Box seen{camera->ViewportToWorld({0, 0}), camera->ViewportToWorld({1, 1})};
    float share = std::max(seen.Width() / look->Bounds().Width(), seen.Height() / look->Bounds().Height());
    auto& place = Change();
    if (share > 1) place.SetLocalScale(place.LocalScale() * share);
    const Box own = look->Bounds();
    Vec2 shift{0, std::max(0.f, seen.max.y - own.max.y) - std::max(0.f, own.min.y - seen.min.y)};
    place.SetWorldPosition(place.WorldPosition() + shift);
  }

  float ground = 0;  // its height
  BOOST_DESCRIBE_CLASS(CoversEveryScreen, (FitsScreen), (), (), (ground))
};

// For a picture that fills the rest of a column: it goes once the list above it needs its room, and with its last line.
class FillsRest : public Component {
  void OnStart() override { OnLateFrame(); }
  void OnLateFrame() override {
    if (!list) return;
    bool hasRoom = list->place.WorldBox().min.y >= GetPlace().WorldBox().max.y;
    Get<Image>()->SetEnabled(hasRoom && !list->Children().empty());
  }

  Ref<Object> list;
  BOOST_DESCRIBE_CLASS(FillsRest, (Component), (), (), (list))
};

REGISTER_COMPONENT(AtLeastWide);
REGISTER_COMPONENT(FillsHeight);
REGISTER_COMPONENT(GrowsTaller);
REGISTER_COMPONENT(StaysByLeftEdge);
REGISTER_COMPONENT(CoversEveryScreen);
REGISTER_COMPONENT(FillsRest);
REGISTER_COMPONENT(TabletPlace);
REGISTER_COMPONENT(TabletCrown);
