// Shows any prize: its picture, how much of it, and its name where the template has room for that.
//
//   <object name="_prize" extends="PrizeCell" width="160" height="190"/>      _prize->Show(task->prize);
//   <row name="_prizes" component="PrizeRow" cell="PrizeCell"/>               _prizes->Show(task->prizes);
#pragma once

#include "player/prizes/AvailablePrizesUtils.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class PrizeCell : public Component {
 public:
  void Show(const AvailablePrizesUtils::Prize& prize);  // none hides the cell
  void Show(const AvailablePrizesUtils::Message& message);
  void Show(const AvailablePrizesUtils::TextAndSprite& readyMade);
  void ShowCoins(std::int64_t coins);

  // Never empty, whatever the server left out: "1.5M", "50%", "x3".
  static std::string AmountOf(const AvailablePrizesUtils::Prize& prize);

 private:
  SpritePtr PictureOf(const AvailablePrizesUtils::Prize& prize) const;

  Ref<Image> _picture;
  Ref<Text> _amount, _caption;

  BOOST_DESCRIBE_CLASS(PrizeCell, (Component), (), (), (_picture, _amount, _caption))
};

// A cell for each prize of a list, laid out by the row, column or grid that it is on. Cells are kept for the next list.
class PrizeRow : public Component {
 public:
  void Show(const AvailablePrizesUtils::Prizes& prizes);
  const std::vector<Ref<PrizeCell>>& Cells() const { return _cells; }  // those without a prize are hidden

 private:
  Ref<PrizeCell> _cell;  // a template, or a hidden child
  std::vector<Ref<PrizeCell>> _cells;

  BOOST_DESCRIBE_CLASS(PrizeRow, (Component), (), (), (_cell))
};
