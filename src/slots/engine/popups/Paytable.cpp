/*
 * Fills the pages that tell what symbols and jackpots pay, and turns and closes them. Paytable
 * writes into texts it already has: PayingRows filters and sorts the rows, and Write puts row i
 * into text i. SymbolPaytable first builds its pages from templates, pushes the texts of the new
 * cards into the same lists and then calls Paytable::initPopup to fill them. The order in which
 * cards are added must therefore match the order in which Write and CopyJackpots go through their
 * data.
 */
#include "slots/engine/popups/Paytable.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Layout.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/jackpots/JackpotMeters.h"
#include "ui/widgets/pages/Slider.h"

namespace UIlogic {

REGISTER_COMPONENT(Paytable);
REGISTER_COMPONENT(SymbolPaytable);

namespace {

using objectLogic::PayList;
using objectLogic::PayTableList;

std::string ColorTag(Color color) {
  auto byte = [](float share) { return static_cast<int>(std::lround(share * 255)); };
  return fmt::format("<color=#{:02X}{:02X}{:02X}{:02X}>", byte(color.r), byte(color.g), byte(color.b), byte(color.a));
}

std::vector<Ref<Text>> JackpotAmounts() {
  std::vector<Ref<Text>> amounts;
  for (auto& meters : World::FindAll<JackpotMeter>())
    for (auto& amount : meters->GetJackpotAmountTexts()) amounts.push_back(amount);
  return amounts;
}

// The tallest picture that the symbol shows at rest.
SpritePtr PictureOfSymbol(int number) {
  auto& symbols = Slot::instance->symbolPrefabs;
  // Symbols count from 1, so the 0 that PlainWild gives for no wild ends here as no picture.
  if (number < 1 || number >= std::ssize(symbols) || !symbols[static_cast<size_t>(number)]) return nullptr;
  SpritePtr tallest;
  for (auto& part : symbols[static_cast<size_t>(number)]->GetAllInChildren<SpriteRenderer>(true)) {
    if (!part->sprite || !part->GetObject().IsActive()) continue;
    if (!tallest || part->sprite->PixelSize().y > tallest->PixelSize().y) tallest = part->sprite;
  }
  return tallest;
}

// The first: those after it belong to a feature. 0 when there is none.
int PlainWild(const Slot& slot) {
  // Numbers the sets from 1, to match symbolPrefabs: a wild in the third set gives 3.
  for (int symbol = 1; auto& set : slot.symbolSets) {
    if (set.typeofSet == SetsType::wild) return symbol;
    ++symbol;
  }
  return 0;
}

template <class T>
Ref<T> PartOf(const Ref<Object>& card, std::string_view name) {
  return card->FindDeep(name)->Get<T>();
}

}  // namespace

PopupPtr Paytable::RequestFor(Slot& slot) {
  return Popup::New()
      ->WithName("PAY_TABLE")
      ->WithParent(slot.GetObject())
      ->WithPopupManagerType(PopupManagerType::Slots)
      ->WithPrefab(slot.Paytable)
      ->WithPriority(SlotsPopupPriority::Paytable)
      ->WithNotification(PopupShowNotification::All);
}

void Paytable::initPopup(const AnyData& data) {
  if (auto animator = Get<Animator>()) animator->SetTrigger(START);
  if (backToGameBtn) {
    backToGameBtn->OnPress.RemoveAll();
    backToGameBtn->OnPress.Add(this, &Paytable::OnClickedClose);
  }
  if (Slot::instance && Slot::instance->Settings) {
    Write(Slot::instance->Settings->payTableList, RegularTexts, ColorTag(MultipleColor) + "x{0}</color>");
    Write(Slot::instance->Settings->payTableListFS, FreeSpinsTexts, "{0}X ");
  }
  CopyJackpots();
  if (!scrollSnapRect) return;
  if (IncludeSlider) Every({.every = 4, .first = 4}, this, {this, &Paytable::TurnPage});
  if (auto page = data.As<int>(); page && *page >= 0) scrollSnapRect->SetSpsefhic(*page);
}

Paytable::Rows Paytable::PayingRows(Rows rows) {
  // A row goes if none of its pays is above 0. The rest are sorted by num and, within a row, by
  // occur, both downwards; Write and AddPays both rely on this one order.
  std::erase_if(rows, [](auto& row) {
    return std::none_of(row.payList.begin(), row.payList.end(), [](auto& each) { return each.pay > 0; });
  });
  std::stable_sort(rows.begin(), rows.end(), [](auto& a, auto& b) { return a.num > b.num; });
  for (auto& row : rows)
    std::stable_sort(row.payList.begin(), row.payList.end(), [](auto& a, auto& b) { return a.occur > b.occur; });
  return rows;
}

void Paytable::Write(const Rows& rows, const std::vector<Ref<Text>>& texts, const std::string& countPattern) const {
  Rows paying = PayingRows(rows);
  for (size_t i = 0; i < std::min(paying.size(), texts.size()); ++i) {
    std::string text;
    for (const PayList& each : paying[i].payList) {
      if (each.pay <= 0) continue;
      if (&each != &paying[i].payList.front()) text += '\n';
      // occur is one less than the count that is shown: occur 4 with a pay of 500 reads "x5 - 500"
      // in the regular table.
      if (IncludeMultipliers) text += Format(countPattern, each.occur + 1);
      text += (IncludeDashes ? " - " : "") + std::to_string(each.pay);
    }
    if (texts[i]) texts[i]->Set(text);
  }
}

void Paytable::CopyJackpots() const {
  auto meters = JackpotAmounts();
  // Taken once, when the pop-up opens; the amounts do not follow the meters afterwards.
  for (size_t i = 0; i < std::min(meters.size(), JackpotsTexts.size()); ++i)
    if (meters[i] && JackpotsTexts[i]) JackpotsTexts[i]->Set(meters[i]->Value());
}

// Forth to the last page, and back to the first.
void Paytable::TurnPage() {
  int page = scrollSnapRect->GetPage();
  scrollSnapRect->Slide(_isTurningBack ? -1 : 1);
  // A page that has not changed means that the end is reached; that tick turns nothing, and the
  // next one goes the other way.
  if (scrollSnapRect->GetPage() == page) _isTurningBack = !_isTurningBack;
}

void Paytable::OnClickedClose() {
  if (std::exchange(_isClosing, true)) return;
  auto animator = Get<Animator>();
  if (animator) animator->SetTrigger(END);
  // Half a second leaves END time to play; without an animator there is nothing to wait for.
  After(animator ? 0.5 : 0, this, {this, &PopupBase::OnExit});
}

// ---- SymbolPaytable

int SymbolPaytable::CardsOnPage(const Ref<Object>& page) {
  auto grid = page->GetInChildren<GridLayout>(true);
  // The last row needs no spacing after it, so one spacing is added to the height: with a height
  // of 390, cells of 90 and a spacing of 10, 400 / 100 gives 4 rows, where 390 / 100 would give 3.
  // Three columns then make 12 cards.
  int rows = static_cast<int>((grid->GetPlace().Height() + grid->spacing.y) / (grid->cell.y + grid->spacing.y));
  // At least 1, because AddCard divides by this.
  return std::max(1, rows * grid->columns);
}

void SymbolPaytable::initPopup(const AnyData& data) {
  auto& settings = *Slot::instance->Settings;
  bool areMany = std::ssize(PayingRows(settings.payTableList)) > CardsOnPage(paysPageTemplate);
  AddPays(settings.payTableList, areMany ? manyPaysPageTemplate : paysPageTemplate, RegularTexts);
  AddPays(settings.payTableListFS, freeSpinsPageTemplate, FreeSpinsTexts);
  AddSpecialSymbols();
  AddJackpots();
  AddLines(settings.winningLines);
  // Counted after the cards are laid out, so that the slider knows the added pages too.
  GetInChildren<Assets::SimpleSlider::Scripts::Slider>()->InitSlider(pages->ChildCount());
  // Comes last, because it fills the texts that the cards above have brought, and may open a page
  // among those just added.
  Paytable::initPopup(data);
}

// The first card of a kind opens a page, and so does one for which the page has no room.
Ref<Object> SymbolPaytable::AddCard(const Ref<Object>& cardTemplate, const Ref<Object>& pageTemplate, int number) {
  // number restarts at 0 for each kind, and 0 opens a page whatever the page holds; with 12 cards
  // to a page, so do 12 and 24.
  if (number % CardsOnPage(pageTemplate) == 0) {
    auto page = Object::Copy(pageTemplate, pages);
    page->SetIndex(_pagesAdded++);
    _cards = page->GetInChildren<GridLayout>()->GetObject();
  }
  return Object::Copy(cardTemplate, _cards);
}

void SymbolPaytable::AddPays(const Rows& rows, const Ref<Object>& pageTemplate, std::vector<Ref<Text>>& texts) {
  for (int number = 0; const PayTableList& row : PayingRows(rows)) {
    auto card = AddCard(payCardTemplate, pageTemplate, number++);
    PartOf<Image>(card, "symbol")->SetSprite(PictureOfSymbol(row.num));
    texts.push_back(PartOf<Text>(card, "pays"));
  }
}

void SymbolPaytable::AddSpecialSymbols() {
  const Slot& slot = *Slot::instance;
  const std::pair<int, const std::string&> specials[] = {{PlainWild(slot), wildText},
                                                         {slot.ScatterSymbolIndex, scatterText},
                                                         {slot.BonusSymbolIndex, bonusText},
                                                         {slot.JackpotSymbolIndex, jackpotText}};
  for (int number = 0; auto& [symbol, text] : specials) {
    SpritePtr picture = PictureOfSymbol(symbol);
    if (!picture || text.empty()) continue;
    auto card = AddCard(specialCardTemplate, specialsPageTemplate, number++);
    PartOf<Image>(card, "symbol")->SetSprite(picture);
    PartOf<Text>(card, "rule")->Set(text);
  }
}

// Named and coloured like the machine's own meters, and locked like them.
void SymbolPaytable::AddJackpots() {
  const std::int64_t bet = Slot::instance->refs.credits->totalBet();
  int number = 0;
  for (auto& meters : World::FindAll<JackpotMeter>()) {
    for (std::size_t each = 0; auto& amount : meters->GetJackpotAmountTexts()) {
      const std::int64_t leastBet = meters->LeastBetFor(each++);
      const bool isLocked = bet < leastBet;
      auto card = AddCard(isLocked ? lockedJackpotCardTemplate : jackpotCardTemplate, jackpotsPageTemplate, number++);
      if (isLocked) PartOf<Text>(card, "leastBet")->Set("From a bet of " + ToText(leastBet, "N0"));
      // Pushed even when the meter has no amount text, and before the early continue, since
      // CopyJackpots pairs meters and cards by position.
      JackpotsTexts.push_back(PartOf<Text>(card, "amount"));
      auto meter = amount ? amount->GetObject().Parent() : Ref<Object>();
      auto kind = meter ? meter->FindDeep("kind") : Ref<Object>();
      if (!kind) continue;
      PartOf<Text>(card, "kind")->Set(kind->Get<Text>()->Value());
      card->Get<Image>()->color = meter->Get<Image>()->color;
    }
  }
}

// Each card is a small grid, with the cells of its line lit.
void SymbolPaytable::AddLines(const std::vector<std::vector<objectLogic::WinPosition>>& lines) {
  int reels = Slot::instance->numberOfReels, rows = Slot::instance->reelViewHeight();
  for (int number = 0; auto& line : lines) {
    auto card = AddCard(lineCardTemplate, linesPageTemplate, number++);
    PartOf<Text>(card, "number")->Set(std::to_string(number));
    auto grid = PartOf<GridLayout>(card, "cells");
    // The room is measured before the cells are resized, then split evenly less the spacing: 300
    // for 5 reels with a spacing of 2 gives cells 58 wide.
    Vec2 room = grid->GetPlace().Size();
    grid->columns = reels;
    grid->cell = Vec2{room.x / static_cast<float>(reels), room.y / static_cast<float>(rows)} - grid->spacing;
    Ref<Object> cells = grid->GetObject();
    // Starts at 1, as the first cell is already there: 5 reels and 3 rows need 14 copies.
    for (int i = 1; i < reels * rows; ++i) Object::Copy(cells->Child(0), cells);
    for (auto& position : line) {
      auto [row, reel] = position.At();
      // Positions off the grid are skipped. Cells lie row by row, so row 1, reel 2 of 5 reels is
      // child 7.
      if (row >= 0 && row < rows && reel >= 0 && reel < reels)
        cells->Child(row * reels + reel)->Get<Image>()->color = lineColor;
    }
  }
}

}  // namespace UIlogic
