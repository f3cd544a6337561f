/*
 * Squeezes a text sideways, down to `least`, where that lets it be laid out in a larger font than
 * at its full width.
 */
#include "core/Names.h"
#include "engine/content/Describe.h"
#include "engine/text/Text.h"
#include "ui/widgets/fitting/FitsScreen.h"

// For a sum that may grow long: before it is drawn smaller it is drawn narrower.
class NarrowsFirst : public FitsScreen {
  void FitToView() override {
    _scale = GetPlace().LocalScale();
    _width = GetPlace().Width();
    _size = 0;
    OnLateFrame();
  }

  void ComeHome() override {
    GetPlace().SetLocalScale(_scale);
    GetPlace().SetWidth(_width);
  }

  void OnLateFrame() override {
    auto text = Get<Text>();
    const std::size_t letters = text->Value().size();
    // A text of the same length is fitted again only once its font is smaller than the last
    // fitting left it.
    if (std::exchange(_letters, letters) == letters && text->LaidOutFontSize() >= _size) return;
    Draw(least);
    const float largest = text->LaidOutFontSize();
    Draw(1);
    // A font of 27 at full width and 30 at the narrowest gives a share of 0.9.
    if (float usual = text->LaidOutFontSize(); usual < largest) Draw(std::max(least, usual / largest));
    _size = text->LaidOutFontSize();
  }

  void Draw(float share) {
    GetPlace().SetLocalScale(_scale * Vec2{share, 1});
    // Divided by the share, so the drawn width stays the same: 100 / 0.8 = 125, drawn at 0.8.
    GetPlace().SetWidth(_width / share);
  }

  float least = 0.76f;  // of its width
  Vec2 _scale;
  float _width = 0, _size = 0;
  std::size_t _letters = 0;
  BOOST_DESCRIBE_CLASS(NarrowsFirst, (FitsScreen), (), (), (least))
};
REGISTER_COMPONENT(NarrowsFirst);
