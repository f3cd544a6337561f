// Shows the punch that a purchase has earned. A full card pays its prize.
#pragma once

#include "engine/motion/Tween.h"
#include "records/player/BalanceRecords.h"
#include "records/store/StoreRecords.h"
#include "ui/PopupBase.h"

namespace engine {
class Button;
class SoundClip;
class Text;
}  // namespace engine
class PunchRow;

class PurchaseCardPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 private:
  using Clip = std::shared_ptr<SoundClip>;
  using Win = std::shared_ptr<objectLogic::VoraCoinsWin>;
  // Seconds between drawing the earlier punches and adding the newest one.
  static constexpr double LAST_PUNCH_DELAY = 0.8;

  void SetTimerText(const DateTime& endDate);
  void CountPrize(std::int64_t from, float seconds);
  // The default marks the first try. The error handler passes false for the second, which is also
  // the last.
  void AskForPrize(bool isFirstTry = true);
  void OfferPrize(const Win& win);
  void ComeAfterLogin(const objectLogic::PunchCardData& card);
  void DrawPunches();
  void HandleLastPunch();
  void Claim();
  void Pay();
  // Pays a prize that was granted but not claimed. After a claim _win is empty and this does
  // nothing.
  void OnRemoved() override { Pay(); }
  void Play(const Clip& clip, float delay);
  float LengthOf(const char* clip) const;

  Ref<PunchRow> PunchesObjects;
  Ref<Object> BigFreeRewardObject, timerParent;
  Ref<Button> ClaimButton;
  Ref<Text> TotalPrizeText, timerText, _captionText;
  Clip IntroCoinClip, ShineClip, PunchClip, CollectPrizeClip, PrizeIntroClip, CrowdCheerClip;

  // initPopup keeps _punches between 0 and _needed, and DrawPunches counts on that.
  int _punches = 0, _needed = 0;
  // Starts as the card's total. OfferPrize can raise it but does not lower it.
  std::int64_t _prize = 0;
  // Set by Claim, to stop the delayed intro step from counting the prize again.
  bool _isClaimed = false;
  Tween _count;  // of the prize
  // Also true when no punches are needed, since 0 >= 0.
  bool IsFull() const { return _punches >= _needed; }
  // Set while the server is being asked, and cleared by OfferPrize. ComeAfterLogin takes it as the
  // sign that an answer is still due.
  std::shared_ptr<convertableObjects> _question;  // until it is answered
  Win _win;                                       // from the server's answer until it is paid
  BOOST_DESCRIBE_CLASS(PurchaseCardPopup, (PopupBase), (), (),
                       (PunchesObjects, BigFreeRewardObject, timerParent, ClaimButton, TotalPrizeText, timerText,
                        _captionText, IntroCoinClip, ShineClip, PunchClip, CollectPrizeClip, PrizeIntroClip,
                        CrowdCheerClip))
};
