/*
 * Each late frame compares the link under the first finger with the one noted last, gives the old
 * one its saved colours back and paints the new one, saving the colours it covers. Taps come
 * another way, from the text's own link event. Both need Init to have found a text; until then the
 * frame work does nothing.
 */
#include "ui/widgets/OpenHyperlinks.h"

#include "engine/content/Describe.h"
#include "engine/platform/Device.h"

REGISTER_COMPONENT(OpenHyperlinks);

void OpenHyperlinks::OnStart() {
  if (initOnStart) Init();
}

void OpenHyperlinks::Init() {
  _text = Get<Text>();
  if (!_text) return;
  _text->takesTouches = true;
  _text->OnLink.AddOnly(this, &OpenHyperlinks::OnPointerClick);
}

std::string OpenHyperlinks::GetText() const {
  return _text ? _text->Value() : std::string();
}

void OpenHyperlinks::OnPointerClick(const std::string& id) {
  if (openUrlOnClick) Device::OpenAddress(id);
  OnClickedHyperLink(id);
}

// ---- Highlighting

int OpenHyperlinks::LinkUnderPointer() const {
  // A finger that lifts in this frame counts as none, so the highlight goes with the release.
  if (Input::Fingers().empty() || Input::Fingers().front().phase == TouchPhase::Ended) return -1;
  Vec2 point = GetPlace().WorldToLocal(Input::Fingers().front().touch.world);
  return GetPlace().LocalBox().Contains(point) ? _text->LinkIndexAt(point) : -1;
}

std::vector<Color> OpenHyperlinks::SetLinkToColor(int linkIndex, const std::function<Color(int)>& colorOf) {
  auto link = _text->Links().at(linkIndex);
  std::vector<Color> before;
  for (int i = 0; i < link.letterCount; ++i) {
    before.push_back(_text->LetterColor(link.firstLetter + i));
    _text->SetLetterColor(link.firstLetter + i, colorOf(i));
  }
  return before;
}

void OpenHyperlinks::OnLateFrame() {
  if (!_text) return;
  int link = LinkUnderPointer();
  if (link == pCurrentLink) return;
  // Saved colours fit only the text they were taken from. In another one the old index could mean
  // other letters or no link at all, so they are dropped unused.
  bool isSameText = _highlightedIn == _text->Value();  // another one came with colours of its own
  if (!pOriginalColors.empty() && isSameText)
    SetLinkToColor(pCurrentLink, [this](int letter) { return pOriginalColors[letter]; });
  pOriginalColors.clear();
  pCurrentLink = link;
  if (link < 0 || !doesColorChangeOnHover) return;
  _highlightedIn = _text->Value();
  pOriginalColors = SetLinkToColor(link, [this](int) { return hoverColor; });
}
