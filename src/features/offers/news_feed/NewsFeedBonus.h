// Coins for who has looked at every entry of the feed, and the countdown to the next ones.
#pragma once

#include "engine/content/Designed.h"
#include "records/offers/OfferRecords.h"

class PrizeCell;

namespace Features::NewsFeed {

class NewsFeedBonus : public Designed {
 public:
  static constexpr const char* REQUEST_NAME = "SalesFeed";

  Event<> OnKnown;  // once: how it stands when the feed opens

  void Init();  // asks how it stands
  void SetBonusIfAvailableAndWatchedAllPopups();
  bool IsKnown() const { return _isKnown; }
  bool MayWaitForCollect() const { return !_isKnown || collectBtn->GetObject().IsActive(); }
  void ToggleRaycastBlocker(bool state) { raycastBlocker->SetActive(state); }

 private:
  void Ask(Action<> onFailed);
  void Show(const SalesFeedBonusResponse& bonus);
  void SetTimerAndAnimation(const DateTime& next);
  void OnCollect();
  void SendCollect();
  void OnCollected(std::shared_ptr<SalesFeedCollectBonusResponse> answer);
  void AskAnew();

  Ref<Button> collectBtn;
  Ref<Text> timerText, rewardText;
  Ref<Object> hint, raycastBlocker;
  Ref<PrizeCell> _availablePrizeContainer;
  SoundClipPtr hoverAudioClip, bonusCollectSound;
  bool _isKnown = false, _isHttpAvailable = false, _isCollecting = false, _isCollectingAvailablePrize = false;
  Guid _timer;
  Job _nextBonus;
  BOOST_DESCRIBE_CLASS(NewsFeedBonus, (Designed), (), (),
                       (collectBtn, timerText, rewardText, hint, raycastBlocker, _availablePrizeContainer,
                        hoverAudioClip, bonusCollectSound, OnCollect))
};

}  // namespace Features::NewsFeed
