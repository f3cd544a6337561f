// The reward for playing an up-to-date build: whether there is one, and its collect.
#pragma once

#include "core/OfLogin.h"
#include "engine/basics/Action.h"
#include "engine/widgets/Widgets.h"
#include "records/convertableObjects.h"

namespace Vora::Features::UpdateVersionWidget {

class UpdateVersionWidgetService : public VoraSingleton<UpdateVersionWidgetService> {
 public:
  enum class WidgetState { None = 0, UpdateVersion = 1, CollectReward = 2 };

  struct BonusResponse : convertableObjects {
    std::int64_t timeLeft = 0, reward = 0;
    bool isCollected = false, isAvailable = false;
    std::string availableForUnityVersion;  // for those newer than this one; empty: for all
    BOOST_DESCRIBE_CLASS(BonusResponse, (convertableObjects),
                         (timeLeft, reward, isCollected, isAvailable, availableForUnityVersion), (), ())
  };

  struct CollectBonusResponse : convertableObjects {
    std::int64_t voraCoins = 0, totalWin = 0;
    bool isSucceeded = false, isCollected = false;
    std::string voraCoinsStr, totalWinStr;
    BOOST_DESCRIBE_CLASS(CollectBonusResponse, (convertableObjects),
                         (voraCoins, totalWin, isSucceeded, isCollected, voraCoinsStr, totalWinStr), (), ())
  };

  static inline Event<> ShowWidgetEvent;
  static inline Event<std::int64_t, const std::string&> CollectRewardEvent;  // the coins, and the balance as text

  void Initialize();
  static bool IsEnabled();
  void RequestCheckBonus();
  void SendCollectRequest(const Ref<Button>& tapped);

  const std::shared_ptr<BonusResponse>& GetBonusResponse() const { return _bonusResponse; }
  WidgetState GetWidgetState() const;
  static bool IsLatestVersion(const std::string& version);  // also when that is no version

 private:
  void OnBonusResponse(std::shared_ptr<BonusResponse> answer, std::shared_ptr<objectLogic::HttpAPIError> error);
  void OnCollectBonusResponse(std::shared_ptr<CollectBonusResponse> answer);

  OfLogin<std::shared_ptr<BonusResponse>> _bonusResponse;
};

}  // namespace Vora::Features::UpdateVersionWidget

using Vora::Features::UpdateVersionWidget::UpdateVersionWidgetService;
