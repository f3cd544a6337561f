#include "ui/widgets/fitting/FitsScreen.h"

#include "core/CameraTypes.h"
#include "engine/content/Describe.h"
#include "engine/motion/Stillness.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/ScreenResized.h"
#include "engine/text/Text.h"
#include "engine/widgets/Layout.h"

REGISTER_COMPONENT(FitsScreen);

bool IsTablet() {
  return Screen::Aspect() < Utils::NarrowestPhone;
}
bool HasTabletPages() {
  return Screen::Aspect() < Utils::NarrowestPhonePage;
}

namespace {

// How an object stands, as far as fitting changes it.
struct Stand {
  Vec2 position, scale, anchorMin, anchorMax, pivot, addedSize;
  float letters = 0;  // the largest of a text
  bool operator==(const Stand&) const = default;

  static Stand Of(const Object& object) {
    auto& place = object.place;
    auto text = object.Get<Text>();
    return {place.IsRect() ? place.AnchoredPosition() : place.LocalPosition(),
            place.LocalScale(),
            place.AnchorMin(),
            place.AnchorMax(),
            place.Pivot(),
            place.AddedSize(),
            text ? text->maxSize : 0};
  }
  BOOST_DESCRIBE_CLASS(Stand, (), (position, scale, anchorMin, anchorMax, pivot, addedSize, letters), (), ())
};

// What one becomes if it is changed as another was.
Stand ChangedAs(const Stand& from, const Stand& to, const Stand& one) {
  auto share = [](float part, float whole) { return whole != 0 ? part / whole : 1; };
  return {one.position + (to.position - from.position),
          one.scale * Vec2{share(to.scale.x, from.scale.x), share(to.scale.y, from.scale.y)},
          to.anchorMin == from.anchorMin ? one.anchorMin : to.anchorMin,
          to.anchorMax == from.anchorMax ? one.anchorMax : to.anchorMax,
          to.pivot == from.pivot ? one.pivot : to.pivot,
          one.addedSize + (to.addedSize - from.addedSize),
          one.letters * share(to.letters, from.letters)};
}

// On all that fits the screen: how it was laid out, and how it stands since it was fitted. Whatever code has moved
// since then, it has moved from there.
class Fitted : public Component {
 public:
  void Note(const Stand& before, const Stand& after) {
    _laidOut = _isNew ? before : ChangedAs(_fitted, before, _laidOut);
    _fitted = after;
    _isNew = false;
  }

  void TakeBack() {
    if (auto layout = Get<Layout>()) layout->GrowBack();  // it will become smaller anew, from the size that it gets
    _before = _fitted;
    _moved = Stand::Of(GetObject());
    _wasArranged = IsArranged();
    Put(_fitted = _laidOut);
  }
  void MoveAsBefore() {
    const bool isFreeNow = _wasArranged && !IsArranged();
    if (_moved != _before && !isFreeNow) Put(ChangedAs(_before, _moved, _fitted));
  }

 private:
  // By a layout above it.
  bool IsArranged() const {
    auto parent = GetObject().Parent();
    auto layout = parent ? parent->Get<Layout>() : nullptr;
    auto item = Get<LayoutItem>();
    return layout && layout->IsEnabled() && !(item && item->ignored);
  }

  void Put(const Stand& wanted) {
    const Stand now = Stand::Of(GetObject());
    auto& place = GetPlace();
    if (wanted.anchorMin != now.anchorMin || wanted.anchorMax != now.anchorMax)
      place.SetAnchors(wanted.anchorMin, wanted.anchorMax);
    if (wanted.pivot != now.pivot) place.SetPivot(wanted.pivot);
    if (wanted.addedSize != now.addedSize) place.SetAddedSize(wanted.addedSize);
    if (wanted.scale != now.scale) place.SetLocalScale(wanted.scale);
    if (wanted.position != now.position)
      place.IsRect() ? place.SetAnchoredPosition(wanted.position) : place.SetLocalPosition(wanted.position);
    if (wanted.letters != now.letters) Get<Text>()->maxSize = wanted.letters;
  }

  Stand _laidOut, _fitted;
  Stand _before, _moved;  // while the screen turns: how it was fitted, and where it stood
  bool _wasArranged = false;
  bool _isNew = true;
  BOOST_DESCRIBE_CLASS(Fitted, (Component), (), (), (_laidOut, _fitted, _isNew))
};
REGISTER_COMPONENT(Fitted);

std::vector<std::pair<Ref<Object>, Stand>> touched;  // by the fitting that runs, and how it stood before
int countOfFittings = 0;

}  // namespace

Place& FitsScreen::Change(const Ref<Object>& object) {
  if (std::ranges::find(touched, object, &decltype(touched)::value_type::first) == touched.end())
    touched.emplace_back(object, Stand::Of(*object));
  return object->place;
}

void FitsScreen::Run(void (FitsScreen::*fitting)()) {
  auto outer = std::exchange(touched, {});  // one that fits what is below it
  Guard("fitting the screen", [&] { (this->*fitting)(); });
  for (auto& [object, before] : touched) object->GetOrAdd<Fitted>()->Note(before, Stand::Of(*object));
  touched = std::move(outer);
}

void FitsScreen::FitOnce() {
  static const bool listens = (ScreenResized().Add(&FitsScreen::FitAll), true);
  if (_place == 0) _place = ++countOfFittings;
  if (listens && !std::exchange(_isFitted, true)) Run(&FitsScreen::Fit);
}

void FitsScreen::OnStart() {
  _placeInView = ++countOfFittings;
  if (!std::exchange(_isFittedToView, true)) Run(&FitsScreen::FitToView);
}

void FitsScreen::FitAll() {
  const Stillness still;
  auto all = World::FindAll<FitsScreen>(true);
  for (auto& each : all)
    if (each->_isFittedToView) Guard("coming home", [&] { each->ComeHome(); });
  const auto fitted = World::FindAll<Fitted>(true);
  for (auto& each : fitted) each->TakeBack();
  std::ranges::sort(all, {}, [](auto& each) { return each->_place; });
  for (auto& each : all)
    if (each->_isFitted) each->Run(&FitsScreen::Fit);
  std::ranges::sort(all, {}, [](auto& each) { return each->_placeInView; });
  for (auto& each : all)
    if (each->_isFittedToView) each->Run(&FitsScreen::FitToView);
  for (auto& each : fitted) each->MoveAsBefore();
}
