/*
 * Tells what the boxes hold: first the prize in the picked one, then made-up contents in the rest.
 * The prize is an index into a fixed list of texts, and the other boxes draw from a shuffled copy
 * of that list without it.
 */
#include "slots/machines/1133/BoxPrizes.h"

#include "engine/basics/Random.h"

namespace BoxPrizes {
namespace {

constexpr int Winnable = 5;  // the others are only ever passed over
constexpr const char* Texts[] = {"JACKPOT",
                                 "10 Free Spins",
                                 "5 Free Spins<br>All Wins X2",
                                 "5 Free Spins<br>All Wins X3",
                                 "7 Free Spins<br>All Wins X3",
                                 "JACKPOT",
                                 "10 Free Spins"};

void Tell(const Ref<Text>& text, const char* prize, float alpha) {
  text->Set(prize);
  // Made clear before it is switched on, so the text fades in and does not flash.
  text->SetAlpha(0);
  text->GetObject().SetActive(true);
  Tween::Fade(text, alpha, 0.3);
}

void discoverAllResults(const Show& show) {
  std::vector<const char*> others(std::begin(Texts), std::end(Texts));
  // Removes one entry by position, not by text: after a jackpot, the second JACKPOT stays and may
  // turn up in another box.
  others.erase(others.begin() + show.prize);
  Random::Shuffle(others);
  // Six texts are left, so the index wraps. With seven boxes and box 2 picked, box 6 takes entry
  // 0, the same as box 0.
  for (int box = 0; box < std::ssize(show.texts); ++box)
    if (box != show.picked) Tell(show.texts[box], others[box % others.size()], show.othersAlpha);
}

}  // namespace

bool IsKnown(int prize) {
  return prize >= 0 && prize < Winnable;
}

// Show is taken by value, so that the routine keeps its own copy across the waits.
Routine Reveal(Show show) {
  co_await Tween::PunchScale(show.pickedBox, Vec2(0.1f, 0.1f), show.punchSeconds, 3, 1);
  show.onOpened();
  Tell(show.texts.at(show.picked), Texts[show.prize], 1);
  co_await Seconds(2);
  discoverAllResults(show);
}

}  // namespace BoxPrizes
