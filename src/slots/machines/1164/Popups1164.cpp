/*
 * Adjusts shared pop-ups for one machine: the start and free spins pop-ups get a lighter backdrop,
 * and the paytable shows shortened copies of longer texts. Each override does its own small step
 * and leaves the rest to its base class.
 */
#include "slots/machines/1164/Popups1164.h"

#include "core/log.h"
#include "engine/content/Describe.h"

REGISTER_COMPONENT(Jackpot_BonusGame_1164);
REGISTER_COMPONENT(LinkedBonusStartPopup1164);
REGISTER_COMPONENT(FreeSpins_1164);
REGISTER_COMPONENT(Paytable_1164);

namespace {

void SetVisibilityBlackBG(const Ref<Image>& background) {
  background->SetAlpha(0.6f);
}

std::string FirstTwoLines(std::string_view text) {
  std::string lines;
  for (int taken = 0; taken < 2 && !text.empty();) {
    auto line = text.substr(0, text.find_first_of("\r\n"));
    // The last line may have no break after it, so the cut is limited to what is left.
    text.remove_prefix(std::min(text.size(), line.size() + 1));
    // Blank lines don't count, which also handles the empty piece inside "\r\n": "A\r\nB\nC" gives
    // "A\nB\n".
    if (line.empty()) continue;
    lines.append(line).push_back('\n');
    ++taken;
  }
  return lines;
}

}  // namespace

void LinkedBonusStartPopup1164::PlayIntro(bool isResumed) {
  SetVisibilityBlackBG(_blackBgImage);
  LinkedBonusStartPopup::PlayIntro(isResumed);
}

void FreeSpins_1164::initPopup(const AnyData& data) {
  After(1.5, this, [this, data] {
    SetVisibilityBlackBG(_blackBgImage);
    FreeSpins::initPopup(data);
  });
}

void Paytable_1164::initPopup(const AnyData& data) {
  SymbolPaytable::initPopup(data);
  // Texts are paired by index, so lists of different lengths are refused.
  if (texts.empty() || texts.size() != textsToCopy.size())
    return log::Error("Paytable_1164: Something went wrong while setting paytable's texts values");
  for (std::size_t each = 0; each < texts.size(); ++each) texts[each]->Set(FirstTwoLines(textsToCopy[each]->Value()));
}
