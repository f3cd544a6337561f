// What the symbols pay, as the server has said it.
#pragma once

#include "engine/text/Text.h"
#include "ui/PopupBase.h"
#include "ui/widgets/pages/HorizontalScrollSnap.h"

class Slot;
namespace objectLogic {
struct PayTableList;
struct WinPosition;
}  // namespace objectLogic

namespace UIlogic {

// Fills the texts that its template lays out, the highest symbol first. Its data is the page to open with.
class Paytable : public PopupBase {
 public:
  static PopupPtr RequestFor(Slot& slot);

  void initPopup(const AnyData& data) override;
  void OnClickedClose();

 protected:
  using Rows = std::vector<objectLogic::PayTableList>;
  static Rows PayingRows(Rows rows);  // in the order in which they are shown

  bool IncludeSlider = false;  // the pages turn by themselves
  bool IncludeMultipliers = true, IncludeDashes = true;
  Ref<HorizontalScrollSnap> scrollSnapRect;
  Ref<Button> backToGameBtn;
  std::vector<Ref<Text>> RegularTexts, FreeSpinsTexts, JackpotsTexts;
  Color MultipleColor;

 private:
  void Write(const Rows& rows, const std::vector<Ref<Text>>& texts, const std::string& countPattern) const;
  void CopyJackpots() const;
  void TurnPage();

  bool _isClosing = false, _isTurningBack = false;
  BOOST_DESCRIBE_CLASS(Paytable, (PopupBase), (OnClickedClose),
                       (IncludeSlider, IncludeMultipliers, IncludeDashes, scrollSnapRect, backToGameBtn, RegularTexts,
                        FreeSpinsTexts, JackpotsTexts, MultipleColor),
                       ())
};

// Lays its pages out by itself, for any machine: a card for each symbol that pays, its special symbols, its jackpots,
// its lines.
// Pages that the template brings come last.
class SymbolPaytable : public Paytable {
 public:
  void initPopup(const AnyData& data) override;

 private:
  static int CardsOnPage(const Ref<Object>& page);
  Ref<Object> AddCard(const Ref<Object>& cardTemplate, const Ref<Object>& pageTemplate, int number);
  void AddPays(const Rows& rows, const Ref<Object>& pageTemplate, std::vector<Ref<Text>>& texts);
  void AddSpecialSymbols();
  void AddJackpots();
  void AddLines(const std::vector<std::vector<objectLogic::WinPosition>>& lines);

  Ref<Object> pages;
  Ref<Object> paysPageTemplate, manyPaysPageTemplate, freeSpinsPageTemplate, specialsPageTemplate, jackpotsPageTemplate,
      linesPageTemplate;
  Ref<Object> payCardTemplate, specialCardTemplate, jackpotCardTemplate, lockedJackpotCardTemplate, lineCardTemplate;
  std::string wildText, scatterText, bonusText, jackpotText;
  Color lineColor;
  Ref<Object> _cards;  // of the last page that was added
  int _pagesAdded = 0;
  BOOST_DESCRIBE_CLASS(SymbolPaytable, (Paytable), (), (),
                       (pages, paysPageTemplate, manyPaysPageTemplate, freeSpinsPageTemplate, specialsPageTemplate,
                        jackpotsPageTemplate, linesPageTemplate, payCardTemplate, specialCardTemplate,
                        jackpotCardTemplate, lockedJackpotCardTemplate, lineCardTemplate, wildText, scatterText,
                        bonusText, jackpotText, lineColor))
};

}  // namespace UIlogic
