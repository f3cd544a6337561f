/*
 * Sizes objects and canvases by the screen's aspect, in most cases as the component is created.
 * Both canvas parts end in FitToHeight, one after asking the lobby camera's aspect, the other
 * after asking for a tablet. The sprite part measures the machine camera's view, writes the scale
 * that fills it and then calls Set on an AdjustObjTabletIpad beside it.
 */
#include "spares/Fitting.h"

#include "engine/content/Describe.h"
#include "records/GameState.h"
#include "ui/widgets/fitting/ViewFitters.h"

REGISTER_COMPONENT(WideDeviceScaler);
REGISTER_COMPONENT(MatchWidthOrHeight);
REGISTER_COMPONENT(TabletCanvasMatch);
REGISTER_COMPONENT(ShaderMask);
REGISTER_COMPONENT(AutoStretchSprite);

namespace {

void FitToHeight(const Ref<Canvas>& canvas) {
  if (!canvas) return;
  canvas->matchHeight = 1;
  if (canvas->IsOutermost()) canvas->Fit();
}

}  // namespace

void WideDeviceScaler::UpdateScale() {
  // Compared as a double: 1900 by 1000 gives a float just below 1.9 and is left alone.
  if (static_cast<double>(Screen::Aspect()) < 1.9) return;
  GetPlace().SetLocalScale(GetPlace().LocalScale() * Vec2{xScaleFacor, yScaleFacor});
}

void MatchWidthOrHeight::getComp() {
  if (!cnv) cnv = Get<Canvas>();
}

void MatchWidthOrHeight::OnCreated() {
  auto camera = Camera::Find("lobby");
  getComp();
  if (camera && camera->Aspect() > 1.7f) FitToHeight(cnv);
}

void TabletCanvasMatch::getComp() {
  cnvs = Get<Canvas>();
}

void TabletCanvasMatch::OnCreated() {
  if (!GameState::IsTabletOrIpad()) return;
  if (!cnvs) getComp();
  FitToHeight(cnvs);
}

void ShaderMask::OnCreated() {
  auto image = Get<Image>();
  if (image && image->material) image->material->Set("_MaskWidth", Screen::Aspect() < 1.5f ? -16 : -20.4f);
}

void AutoStretchSprite::Resize(bool keepAspect) {
  auto renderer = Get<SpriteRenderer>();
  if (!renderer || !renderer->sprite) return;
  float heightBefore = IgnoreHeight ? GetPlace().LocalScale().y : 1;
  // Reset before the camera is looked for, so without one no old stretch remains.
  GetPlace().SetLocalScale({1, heightBefore});
  auto camera = Camera::Find("machine");
  if (!camera) return;

  Vec2 own = renderer->sprite->PixelSize() / renderer->sprite->pixelsPerUnit;
  float height = 2 * camera->OrthographicSize();
  // A view of 4 by 3 and a sprite of 2 by 1 give 2 and 3; with the aspect kept, both become 3.
  Vec2 scale{height * Screen::Aspect() / own.x, height / own.y};
  if (keepAspect)
    scale.x = scale.y = std::max(scale.x, scale.y);
  else if (IgnoreHeight)
    scale.y = heightBefore;
  GetPlace().SetLocalScale(scale);
  if (auto adjusted = Get<AdjustObjTabletIpad>()) adjusted->Set();
}
