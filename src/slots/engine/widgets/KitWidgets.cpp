/*
 * Times a spin, puts drawn things on a chosen layer and looks up interface objects by name. The
 * timer lives from the slot's begin and done events, while the lookup works on an index built when
 * its component is created.
 */
#include "slots/engine/widgets/KitWidgets.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Particles.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(SlotSpinTimer);
REGISTER_COMPONENT(ExposeSortingLayer);
REGISTER_COMPONENT(GUIMgr);

// ---- SlotSpinTimer

void SlotSpinTimer::OnStart() {
  Slot::OnSpinBegin.Add(this, [this](const auto&) { _startedAt = Clock::Time(); });
  Slot::OnSpinDone.Add(this, [this](std::int64_t, std::int64_t) { _startedAt.reset(); });
}

// After the spin _startedAt is empty, but _elapsed keeps its value, so the last time stays
// readable. 3725.5 seconds give 62 minutes and show as 1:02:05.500.
void SlotSpinTimer::OnFrame() {
  if (_startedAt) _elapsed = Clock::Time() - *_startedAt;
  int minutes = static_cast<int>(_elapsed / 60);
  _timerText->Set(fmt::format("{}:{:02}:{:06.3f}", minutes / 60, minutes % 60, _elapsed - minutes * 60));
}

// ---- ExposeSortingLayer

void ExposeSortingLayer::setSorting() {
  Layer layer{sortingLayerName, sortingLayerOrder};
  if (auto particles = Get<Particles>()) particles->layer = layer;
  if (auto text = Get<Text>()) text->layer = layer;
}

void ExposeSortingLayer::OnFrame() {
  if (realTime) setSorting();
}

// ---- GUIMgr

void GUIMgr::cacheGui() {
  // The index is a snapshot: children added or renamed later are found only after another call,
  // which starts from nothing.
  elements.clear();
  for (auto& child : GetObject().Children()) elements.emplace(child->name, child);
  log::DebugLog(LogLevel::Log, "GUI indexed " + std::to_string(elements.size()) + " Items.");
}

Ref<Object> GUIMgr::getUI(const std::string& name) const {
  // A missing name is logged and gives an empty reference, which callers must test.
  if (auto found = elements.find(name); found != elements.end()) return found->second;
  log::DebugLog(LogLevel::Log, "key not found = " + name);
  return {};
}

void GUIMgr::activatePanel(const std::string& name) {
  auto panel = getUI(name);
  if (!panel) return;
  panel->SetActive(true);
  panel->MoveLast();
}

void GUIMgr::deactivatePanel(const std::string& name) {
  if (auto group = Find<FadeGroup>(name)) group->interactable = false;
}
