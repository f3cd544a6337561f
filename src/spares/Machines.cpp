/*
 * Runs small parts of a machine's scene: counters that grow at random, a text that shows only
 * while the mask lies within a band of heights, and an error popup. The counters are read from the
 * preferences once, at the start, and all are written after each growth. The popup takes its words
 * from the data it is given, and OK answers before it destroys the popup.
 */
#include "spares/Machines.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "slots/engine/SlotCredits.h"
#include "ui/Neighbours.h"

REGISTER_COMPONENT(PrefabUGIUSpin);
REGISTER_COMPONENT(Scatters);
REGISTER_COMPONENT(MaxBetButton);
REGISTER_COMPONENT(BetButton);
REGISTER_COMPONENT(HugeSymbolTextHider);
REGISTER_COMPONENT(ErrorPopup);

namespace {

constexpr const char* ScatterKeys[] = {"Scatter5", "Scatter6", "Scatter7"};

}  // namespace

void Scatters::OnStart() {
  auto machine = World::Find("SlotMachine");
  auto credits = machine ? machine->Get<SlotCredits>() : nullptr;
  if (!credits || !credits->persistant) return;
  for (size_t i = 0; i < scatters.size(); ++i) scatters[i] = Preferences::GetInt(ScatterKeys[i], scatterResets[i]);
}

void Scatters::OnFrame() {
  // About one frame in 200 gets past this, so the pace follows the frame rate.
  if (Random::Int(1, 10'000) <= 9950) return;
  ++Random::Pick(scatters);
  for (size_t i = 0; i < scatters.size(); ++i) Preferences::SetInt(ScatterKeys[i], scatters[i]);
}

void HugeSymbolTextHider::OnFrame() {
  auto mask = setup ? neighbours::symbolsMask() : Ref<Object>();
  if (!mask) return;
  // With offsetY at 0.4, a mask at local height 1 counts as 0.6.
  float y = GetPlace().WorldToLocal(mask->place.WorldPosition()).y - offsetY;
  _text->SetEnabled(y >= minY && y <= maxY);
}

void ErrorPopup::initPopup(const AnyData& data) {
  auto words = data.As<objectLogic::ErrorPopupObj>();
  if (!words) return;
  Title->Set(words->Title);
  Content->Set(words->Content);
  BtnText->Set(words->BtnText);
}

void ErrorPopup::OnOK() {
  DialogResponse(true);
  DestroyPopup();
}
