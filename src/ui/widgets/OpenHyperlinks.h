// Makes the links of the text on its object work: the one under the finger changes its colour, a tap opens it or tells
// its id.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"

class OpenHyperlinks : public Component {
 public:
  Event<const std::string&> OnClickedHyperLink;  // with the link's id

  bool initOnStart = false;
  bool openUrlOnClick = true;
  bool doesColorChangeOnHover = true;
  Color hoverColor{60 / 255.f, 120 / 255.f, 1, 1};

  void Init();
  bool isLinkHighlighted() const { return pCurrentLink >= 0; }
  std::string GetText() const;
  // Colours each letter of a link by its place in it, and returns the colours that were there.
  std::vector<Color> SetLinkToColor(int linkIndex, const std::function<Color(int)>& colorOf);

 protected:
  void OnStart() override;
  void OnLateFrame() override;

 private:
  void OnPointerClick(const std::string& id);
  int LinkUnderPointer() const;

  Ref<Text> _text;
  int pCurrentLink = -1;
  std::vector<Color> pOriginalColors;  // of the highlighted link
  std::string _highlightedIn;          // the whole text then
  BOOST_DESCRIBE_CLASS(OpenHyperlinks, (Component), (initOnStart, openUrlOnClick, doesColorChangeOnHover, hoverColor),
                       (), ())
};
