// What the teams' screens do alike.
#pragma once

#include "core/TimerUtils.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/TeamsService.h"
#include "player/balance/PrizeMessageService.h"
#include "ui/PopupBase.h"

namespace Teams {

constexpr int ShownMemberLimit = 10;

// Switches the button off, and lets the deed follow its press animation.
void AfterPress(const Ref<Button>& button, Component* screen, Action<> deed);

void ShowLogo(const Ref<Image>& image, const std::string& teamLogoId);
void ShowFace(const Ref<Image>& image, int userId, const std::string& picture);  // the player's own as in the top bar
void ShowCount(const Ref<Object>& badge, const Ref<Text>& label, int count);     // hidden below 1
void CountUp(const Ref<Text>& label, std::int64_t from, std::int64_t to, double seconds);
float ShareDone(const TeamsTaskData& task);

// Who is sent away has no use for a member's screen, and must not pay for anything on it.
void CloseWithoutTeam(PopupBase* screen);

// Does the work when the running season ends. Without one there is nothing to wait for.
void OnSeasonEnd(Component* screen, Action<> work);

// The countdown of one label, which is moved rather than doubled.
class Countdown {
 public:
  bool Run(const TimerRequestData& request);  // false: its time is over, and it is stopped
  void Stop() { TimerUtils::RemoveTimer(std::exchange(_timerGuid, {})); }
  void Finish() { TimerUtils::FinishTimer(std::exchange(_timerGuid, {})); }  // the server may be the first to tell
  // "3 DAYS LEFT", "07:05:09" or "SEASON ENDED". False when it has ended before; then nobody is told.
  bool RunToSeasonEnd(const std::string& name, const Ref<Text>& label, Action<> onEnded = {});

 private:
  Guid _timerGuid;
};

// An upgrade that was bought arrives as a prize message. Once the prizes have left the screen, the team is fetched,
// also for nobody.
bool IsBought(const PrizeMessage& message, AvailablePrizes upgrade);
void WhenPrizesAreSeen(Action<TeamsService::TeamAnswer> onTeam = {});
void BuyUpgrade(const Shared<Vora::FeatureStore::StoreObject>& item, const Ref<Button>& button,
                const std::string& logName);

}  // namespace Teams

namespace Vora::Features::Teams {
using namespace ::Teams;
}
