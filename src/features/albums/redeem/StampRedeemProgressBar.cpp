/*
 * Draws the chosen tickets as a bar with three claws and fills the bubble of prizes at each claw.
 * Show turns a ticket count into a place on the bar, sets fill and marker from that one place, and
 * then tells the claws which of them is active. A claw that has just become active opens its
 * bubble, and the bubble's event travels through the claw to the bar, which closes the other two.
 * Populate must come before Show, as it stores the costs and connects those events.
 */
#include "features/albums/redeem/StampRedeemProgressBar.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "records/store/StoreRecords.h"

namespace Vora::Albums {

REGISTER_COMPONENT(ClawPrizeWidget);
REGISTER_COMPONENT(RedeemClawUI);
REGISTER_COMPONENT(StampRedeemProgressBar);

// ---- The bubble

void ClawPrizeWidget::Populate(const StampClawPrize& claw) {
  // A slot without an image or a label makes at() throw. That is logged here, and the bubble keeps
  // what was filled until then.
  try {
    // Clears and hides the slots first, so a shorter list of prizes leaves nothing behind from an
    // earlier call.
    for (size_t slot = 0; slot < _prizeImage.size(); ++slot) ShowSlot(slot, nullptr, {});
    Prizes coins, envelopes, others;
    for (auto& prize : claw.uniquePossibleAvailablePrizes) {
      auto type = prize->giftType;
      (type == AvailablePrizes::COINSMULTI ? coins
       : type == AvailablePrizes::ENVELOPE ? envelopes
                                           : others)
          .push_back(prize);
    }
    ShowCoins(coins);
    // With no envelopes, the first of the other prizes moves up so that slot 1 is not empty: of
    // two others, one goes to slot 1 and the next to slot 4.
    if (envelopes.empty() && !others.empty()) {
      envelopes = {others.front()};
      others.erase(others.begin());
    }
    SetPrizesAtIndexRange(envelopes, FirstEnvelopeSlot, FirstOtherSlot);
    SetPrizesAtIndexRange(others, FirstOtherSlot, _prizeImage.size());
  } catch (const std::exception&) {
    log::Error("Exception Thrown In: ClawPrizeWidget Script - Populate() Method");
  }
}

// Coin prizes share one slot, shown as a range from least to most with the picture of the largest.
// If both ends read the same, the text is given once.
void ClawPrizeWidget::ShowCoins(Prizes coins) {
  if (coins.empty()) return;
  std::ranges::stable_sort(coins, {}, [](auto& prize) { return prize->voraCoins; });
  std::string least = AvailablePrizesUtils::GetAvailablePrizeText(coins.front());
  std::string most = AvailablePrizesUtils::GetAvailablePrizeText(coins.back());
  ShowSlot(CoinSlot, AvailablePrizesUtils::GetAvailablePrizeSprite(coins.back()),
           least == most ? least : least + "-" + most);
}

void ClawPrizeWidget::SetPrizesAtIndexRange(const Prizes& prizes, size_t first, size_t end) {
  // Prizes beyond the range are dropped: of five envelopes, the first three fill slots 1 to 3.
  for (size_t i = 0; i < prizes.size() && first + i < end; ++i) {
    auto& prize = prizes[i];
    // A voucher shows its gain over 1 as a rounded percentage, so a rate of 1.25 reads "25%".
    // Other prizes have no text.
    bool isVoucher = prize->giftType == AvailablePrizes::VOUCHER && prize->voucher;
    ShowSlot(first + i, AvailablePrizesUtils::GetAvailablePrizeSprite(prize),
             isVoucher ? Format("{0}%", std::lround((prize->voucher->multipleRate - 1) * 100)) : "");
  }
}

void ClawPrizeWidget::ShowSlot(size_t slot, const SpritePtr& picture, const std::string& text) {
  _prizeImage.at(slot)->SetSprite(picture);
  _prizeLabel.at(slot)->Set(text);
  // The parent is switched rather than the label, so a null picture hides the whole slot.
  _prizeLabel[slot]->GetObject().Parent()->SetActive(picture != nullptr);
}

void ClawPrizeWidget::SetPrizeShow(bool isShown) {
  // The earlier timer has to go first, or it would close a bubble that was just opened again.
  _autoHideJob.Kill();
  Get<Animator>()->SetBool("Show", isShown);
  // Hiding raises no event. The bar answers the event by hiding the other bubbles, and that must
  // not start another round.
  if (!isShown) return;
  OnShowActivated();
  _autoHideJob = After(_autoShowTime, this, [this] { SetPrizeShow(false); });
}

// ---- A claw

void RedeemClawUI::Populate(const StampClawPrize& claw) {
  _clawWidget->OnShowActivated.AddOnly(this, [this] { OnShowActivated(); });
  _clawWidget->Populate(claw);
  SetTickets(claw.cost);
}

void RedeemClawUI::SetClawActive(bool isActive) {
  // The old state is read before it is overwritten below, so the bubble opens on becoming active
  // and not at each further ticket.
  if (isActive && !_clawAnimator->GetBool("Active")) SetPrizeShow(true);
  _clawAnimator->SetBool("Active", isActive);
}

// ---- The bar

void StampRedeemProgressBar::Populate(const std::vector<StampClawPrize>& priceList) {
  // Another length is logged but not refused: prices after the third are passed over, and a
  // shorter list makes at() throw below.
  if (priceList.size() != _costs.size())
    log::Error("Redeem UI has only support for 3 Redeem Levels, we got {0}", priceList.size());
  for (size_t i = 0; i < _costs.size(); ++i) {
    _costs[i] = priceList.at(i).cost;
    Claw(i)->Populate(priceList[i]);
    Claw(i)->OnShowActivated.Add(this, [this, i] {
      for (size_t other = 0; other < _costs.size(); ++other)
        if (other != i) Claw(other)->SetPrizeShow(false);
    });
  }
}

void StampRedeemProgressBar::Show(int tickets) {
  // The costs are zeros until Populate has run, so an early call ends here as well.
  if (_costs.back() == 0) return log::Warning("Something is not right, can't divide by 0 in StampRedeemProgressBar");
  float begin = _zeroBound->place.LocalPosition().x, end = _thirdClaw->GetPlace().LocalPosition().x,
        x = PlaceOf(tickets);
  // The fill follows the place and not the tickets, so its edge stays at the marker though the
  // stretches differ in scale.
  _progressFillImage->SetFill((x - begin) / (end - begin));
  _progressMarker->place.SetLocalX(x);
  _totalRedeemLabel->Set(std::to_string(tickets));
  // One claw at most is active, the dearest one reached. With costs 10, 30 and 60, 40 tickets
  // light the second.
  for (size_t i = 0; i < _costs.size(); ++i)
    Claw(i)->SetClawActive(tickets >= _costs[i] && (i + 1 == _costs.size() || tickets < _costs[i + 1]));
}

// The claws stand evenly whatever they cost, so each stretch of the bar has a scale of its own.
float StampRedeemProgressBar::PlaceOf(int tickets) const {
  // With claws at x 100, 200 and 300, a start at 0 and costs 10, 30 and 60, 20 tickets are half
  // way from 10 to 30 and so stand at 150.
  float from = _zeroBound->place.LocalPosition().x;
  int costBefore = 0;
  for (size_t i = 0; i < _costs.size(); ++i) {
    float to = Claw(i)->GetPlace().LocalPosition().x;
    // For tickets of 0 or more, passing this test means that this cost is above the one before, so
    // the division below is not by zero.
    if (tickets < _costs[i])
      return std::lerp(from, to, static_cast<float>(tickets - costBefore) / static_cast<float>(_costs[i] - costBefore));
    from = to;
    costBefore = _costs[i];
  }
  // From the last cost on, the marker stays at the third claw.
  return from;
}

}  // namespace Vora::Albums
