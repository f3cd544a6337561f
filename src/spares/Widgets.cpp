/*
 * Holds the bodies of several small widgets that share little but their registration as
 * components. RunningTextStabilizer lays a text out as large as fits, then freezes size and left
 * edge until a change calls for a new measurement. ScrollTest sends keys, arrow and page turns
 * through Step and the end of a drag straight to UpdatePage, which runs one glide at a time:
 * isLerpping guards it, and currentPage changes only on arrival. GUIMgr answers by name from the
 * index that cacheGui builds.
 */
#include "spares/Widgets.h"

#include "core/log.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"
#include "features/league/LeagueRows.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(DropDownViewController);
REGISTER_COMPONENT(ExtendedDropDownList);
REGISTER_COMPONENT(RunningTextStabilizer);
REGISTER_COMPONENT(ScrollTest);
REGISTER_COMPONENT(ScrollRectFixedSize);
REGISTER_COMPONENT(GUIMgr);
REGISTER_COMPONENT(LeagueOfStarsPointChartObject);

void DropDownViewController::SetSortingLayer() {
  if (auto canvas = Get<Canvas>()) canvas->layer = {_sortingLayerName, _sortingLayerOrder};
}

void RunningTextStabilizer::OnCreated() {
  _targetText = Get<Text>();
  if (!_targetText) {
    Destroy();
    return log::Error("RunningTextStabilizer: there must be a text component on " + Name());
  }
  _initialAlignment = _targetText->align;
  _initialWidthTextBox = GetPlace().Width();
}

void RunningTextStabilizer::OnEnabled() {
  if (!_targetText) return;
  // An earlier routine that still waits would clear _isForceUpdate in the middle of the new
  // period.
  Routines::StopAll(this);
  Start(this, ForceUpdateForDuration(_forceUpdateDurationOnEnabled));
  StabilizeText();
}

Routine RunningTextStabilizer::ForceUpdateForDuration(float seconds) {
  _isForceUpdate = true;
  co_await Seconds(seconds);
  _isForceUpdate = false;
}

void RunningTextStabilizer::OnFrame() {
  if (!_targetText || (!_isForceUpdate && _targetText->Value() == _stabilizedText)) return;
  bool hasNewLength = _targetText->Value().size() != _stabilizedText.size();
  // In a box 300 wide, a new text of the same length is laid out afresh only when narrower than
  // 270; otherwise 1998 turns into 1999 without a shift.
  bool isNarrow = _targetText->LaidOutSize().x + WIDTH_DELTA < _initialWidthTextBox;
  if (hasNewLength || _isForceUpdate || isNarrow) StabilizeText();
}

void RunningTextStabilizer::StabilizeText() {
  // Auto-size and empty margins must be back before measuring, or the width would be that of the
  // last frozen layout.
  SetInitialTextSettings();
  _laidOutWidth = _targetText->LaidOutSize().x;
  _stabilizedText = _targetText->Value();
  _targetText->size = _targetText->LaidOutFontSize() * _minimizeTextBy;
  _targetText->autoSize = false;
  _targetText->align = Align::MiddleLeft;
  _targetText->wraps = false;
  SetTextPosition();
}

void RunningTextStabilizer::SetInitialTextSettings() {
  _targetText->align = _initialAlignment;
  _targetText->autoSize = true;
  _targetText->margins = {};
}

void RunningTextStabilizer::SetTextPosition() {
  // Half the free width goes to the left: a text of 200 in a box of 300 starts at 50, plus the
  // offset.
  _targetText->margins = {.left = (_initialWidthTextBox - _laidOutWidth) / 2 + _marginOffsetX};
}

void ScrollTest::OnCreated() {
  ScrollRect = Get<ScrollView>();
  ScrollRect->OnPageTurn.Add(this, &ScrollTest::Step);
}

void ScrollTest::OnStart() {
  if (!ArrowButton) return;
  ArrowButton->OnPress.RemoveAll();
  ArrowButton->OnPress.Add(this, &ScrollTest::OnArrowClick);
}

int ScrollTest::LastPage() const {
  return ScrollRect && ScrollRect->content ? std::max(ScrollRect->content->ChildCount() - 1, 0) : 0;
}

void ScrollTest::OnFrame() {
  if (isLerpping) return;
  // Even a step of 0 can move: if the content shrinks from five pages to three while page 4 is
  // current, the clamp leads to page 2.
  Step(Input::WasKeyPressed(Key::Up) ? 1 : Input::WasKeyPressed(Key::Down) ? -1 : 0);
}

void ScrollTest::OnArrowClick() {
  Utils::DoPressAnimation(ArrowButton);
  Step(-1);
}

void ScrollTest::Step(int pages) {
  int page = std::clamp(currentPage + pages, 0, LastPage());
  if (page != currentPage) UpdatePage(page);
}

void ScrollTest::UpdatePage(int page, bool force) {
  // With force the same page is glided to again, but a running glide still turns the call away.
  if ((page == currentPage && !force) || isLerpping) return;
  isLerpping = true;
  lerpCoroutine = Start(this, LerpFunction(page));
}

Routine ScrollTest::LerpFunction(int page) {
  ScrollRect->Stop();
  float from = ScrollRect->Position().y;
  // Page 1 of five lies at 1/4 of the way; a single page gets 0, which avoids a division by zero.
  float to = LastPage() > 0 ? static_cast<float>(page) / static_cast<float>(LastPage()) : 0;
  for (float passed = 0; passed < duration; passed += static_cast<float>(Clock::Delta())) {
    ScrollRect->SetVertical(from + passed / duration * (to - from));
    co_await NextFrame();
  }
  ScrollRect->SetVertical(to);
  isLerpping = false;
  currentPage = page;
}

int ScrollTest::GetCurrentPage() const {
  float position = std::clamp(ScrollRect->Position().y, 0.f, 1.f);
  int page = static_cast<int>(std::nearbyint(position * static_cast<float>(LastPage())));
  log::logMsg(LogLevel::Log, Format("@@@@@@@ ON DRAG END PAGE = {0}", page));
  return page;
}

void ScrollTest::StopGlide() {
  lerpCoroutine.Stop();
  // A stopped routine doesn't reach its last lines; left set, the flag would block the keys and
  // later glides.
  isLerpping = false;
}

void ScrollTest::OnDragBegin(const Touch&) {
  StopGlide();
}

void ScrollTest::OnDragEnd(const Touch&) {
  // Forced, because a drag moves the view but not currentPage: letting go near the same page must
  // still snap to it.
  UpdatePage(GetCurrentPage(), true);
}

void ScrollTest::ToggleArrowButton(bool isShown) {
  if (ArrowButton) ArrowButton->GetObject().SetActive(isShown);
}

void ScrollTest::ToggleScrollable(bool isScrollable) {
  if (ScrollRect) ScrollRect->vertical = isScrollable;
}

void ScrollRectFixedSize::ShowBars() {
  ScrollView::ShowBars();
  if (verticalBar) verticalBar->SetHandleSize(fixedHandleSize);
}

void GUIMgr::cacheGui() {
  // Children added or renamed later stay unknown until this runs again.
  elements.clear();
  for (auto& child : GetObject().Children()) elements.emplace(child->name, child);
  log::DebugLog(LogLevel::Log, "GUI indexed " + std::to_string(elements.size()) + " Items.");
}

Ref<Object> GUIMgr::getUI(const std::string& name) const {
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

void LeagueOfStarsPointChartObject::SetPointChartObject(int points, int descriptionValue, int rank) {
  GetObject().SetActive(true);
  PointsAmountText->Set(std::to_string(points));
  if (descriptionValue != -1) FillLeagueText(DescriptionText, "{value}", std::to_string(descriptionValue));
  if (rank != -1) RankText->Set(std::to_string(rank));
}
