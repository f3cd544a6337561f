#include "ui/widgets/fitting/ScreenScalers.h"

#include "engine/content/Describe.h"
#include "records/GameState.h"

REGISTER_COMPONENT(TabletScaler);
REGISTER_COMPONENT(WideDeviceScaler);
REGISTER_COMPONENT(MatchWidthOrHeight);
REGISTER_COMPONENT(TabletCanvasMatch);
REGISTER_COMPONENT(ShaderMask);

namespace {

constexpr float TabletAspect = 1.5f;  // below it

void FitToHeight(const Ref<Canvas>& canvas) {
  if (!canvas) return;
  canvas->matchHeight = 1;
  if (canvas->IsOutermost()) canvas->Fit();
}

}  // namespace

void TabletScaler::UpdateScale() {
  auto camera = Camera::Find("machine");
  if (!camera || camera->Aspect() >= TabletAspect) return;
  GetPlace().SetLocalScale(GetPlace().LocalScale() * Vec2{xScaleFacor, yScaleFacor});
  GetPlace().SetLocalPosition(GetPlace().LocalPosition() + shift);
}

void WideDeviceScaler::UpdateScale() {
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
  if (image && image->material) image->material->Set("_MaskWidth", Screen::Aspect() < TabletAspect ? -16 : -20.4f);
}
