/*
 * Shows winning pay lines as line objects laid through the places of the symbols on the reels.
 * Slot's static events drive it: a list of wins or a single win ends up in Show, which makes a
 * line on first use through MakeLine and PointsOf, keeps it by number and afterwards only switches
 * it on or off. OnCreated has to find the layer and make the container before any of this, because
 * MakeLine puts the copied template into that container and on that layer.
 */
#include "slots/engine/SlotWinLines.h"

#include "core/log.h"
#include "engine/basics/Color.h"
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/drawing/LineRenderer.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(SlotWinLines);

namespace {

constexpr const char* LineTemplate = "Prefab/Slots/WinLineRenderer_PREFAB";
constexpr float Y_POS_TOLERANCE = 0.23f;
constexpr float Reach = 10;  // to either side; the window cuts it off
constexpr const char* Palette[] = {"FF0023", "FF3A00", "FFB800", "FFFA3B", "CCFF00", "66B500", "5EC539",
                                   "007601", "00C521", "00FFBC", "00D1B9", "248893", "006C9D", "3D9DFF",
                                   "0072FF", "002098", "0011FD", "381AFF", "4E009F", "A007FF", "5D0082",
                                   "9A0095", "FF0B22", "FF00A4", "FF7CC5"};

Color ColorOf(int lineNumber) {
  return ParseColor(std::string("#") + Palette[(lineNumber - 1) % std::ssize(Palette)]).value_or(Color::White());
}

}  // namespace

void SlotWinLines::OnCreated() {
  _slot = Get<Slot>();
  _lineTemplate = Template::Find(LineTemplate);
  if (!_lineTemplate) log::Error("SlotWinLines: Error loading line renderer prefab from path -> {0} !!!", LineTemplate);
  // Leaves before any event is subscribed, so the handlers can count on both references. The
  // container doesn't exist yet, which is why OnDestroyed tests it.
  if (!_slot || !_lineTemplate) return Destroy();

  FindLayer();
  _winLinesContainer = Object::Make("WinLinesContainer", GetObject());
  if (_slot->SymbolsMask) _winLinesContainer->SetParent(_slot->SymbolsMask);
  Slot::OnAllLinesWinDisplayed.Add(this, [this](const std::vector<SlotWinDataPtr>& wins) { ShowWinLines(wins); });
  Slot::OnLineWinDisplayed.Add(this, [this](const SlotWinDataPtr& win, bool isFirst) { ShowWinLines(win, isFirst); });
  Slot::OnStopSymbolsAnim.Add(this, &SlotWinLines::HideAll);
}

void SlotWinLines::OnDestroyed() {
  if (_winLinesContainer) _winLinesContainer->Destroy();
}

// Just above all symbols at rest.
void SlotWinLines::FindLayer() {
  for (auto& symbol : _slot->symbolPrefabs) {
    if (!symbol) continue;
    symbol->Walk([this](Object& part) {
      auto sprite = part.Get<SpriteRenderer>();
      // With >= a part on the same order still pushes the layer up, so the lines end one above the
      // highest: parts at 3 and 5 give 6. The layer's name comes from that highest part.
      if (sprite && sprite->layer.order >= _layer.order) _layer = {sprite->layer.name, sprite->layer.order + 1};
      return true;
    });
  }
}

void SlotWinLines::ShowWinLines(const std::vector<SlotWinDataPtr>& wins) {
  HideAll();
  for (auto& win : wins)
    if (win) Show(win->lineNumber);
}

void SlotWinLines::ShowWinLines(const SlotWinDataPtr& win, bool) {
  // In this mode each win replaces the one before; in any other mode the lines add up until
  // HideAll.
  if (_slot->mode == SlotMode::none) HideAll();
  if (win) Show(win->lineNumber);
}

// Some wins lie on no line.
void SlotWinLines::Show(int lineNumber) {
  if (lineNumber < 1 || lineNumber > std::ssize(_slot->Settings->winningLines)) return;
  // The lookup leaves an empty entry for a new number. If MakeLine fails or finds no points, the
  // entry stays null, so the next win on that line tries again, and HideAll has to skip it.
  auto& line = _winLinesObjectsDictionary[lineNumber];
  try {
    if (!line) line = MakeLine(lineNumber);
  } catch (const std::exception& error) {
    log::Error("{0}: Error creating win line for line number -> {1} | Total lines available -> {2}. ex -> {3}",
               "SlotWinLines", lineNumber, _slot->Settings->winningLines.size(), ExceptionText(error));
  }
  if (line) line->SetActive(true);
}

Ref<Object> SlotWinLines::MakeLine(int lineNumber) {
  auto points = PointsOf(lineNumber);
  if (points.empty()) return nullptr;
  // Carries the line out level on both sides, at the height of its first and its last point.
  points.insert(points.begin(), {-Reach, points.front().y});
  points.push_back({Reach, points.back().y});

  auto object = Object::Copy(_lineTemplate, _winLinesContainer);
  object->name = fmt::format("WinLineObject_Line_{}", lineNumber);
  auto line = object->Get<LineRenderer>();
  line->points = std::move(points);
  line->startColor = line->endColor = ColorOf(lineNumber);
  line->layer = _layer;
  return object;
}

// Where the symbols come to rest: the last reel is still bouncing when the first line is made.
std::vector<Vec2> SlotWinLines::PointsOf(int lineNumber) const {
  std::vector<Vec2> points;
  for (auto& cell : _slot->Settings->winningLines[lineNumber - 1]) {
    if (!_slot->SymbolAt(cell.col, cell.row)) continue;
    Vec2 point = GetPlace().WorldToLocal(_slot->GetSymbolTransformPosition(cell.col, cell.row));
    // Levels out small differences in height between neighbours. The comparison is with the point
    // already levelled: heights 1.0, 1.2 and 1.4 become 1.0, 1.0 and 1.4, since the last is 0.4
    // away from 1.0.
    if (!points.empty() && std::abs(point.y - points.back().y) < Y_POS_TOLERANCE) point.y = points.back().y;
    points.push_back(point);
  }
  return points;
}

void SlotWinLines::HideAll() {
  for (auto& [number, line] : _winLinesObjectsDictionary)
    if (line) line->SetActive(false);
}
