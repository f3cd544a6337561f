// Holds the state of the infinite challenges and the completions that the player has not seen, and brings up their
// pop-up.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Job.h"
#include "kit/Latest.h"
#include "kit/PlayerWaits.h"
#include "records/infinite/InfiniteChallengesRecords.h"

namespace objectLogic {
struct ClientData;
struct Message;
}  // namespace objectLogic

namespace Features::InfiniteChallenges {

class InfiniteChallengesListener : public VoraMonoton<InfiniteChallengesListener> {
 public:
  using State = std::shared_ptr<InfiniteChallengesData>;
  static constexpr const char* PopupName = "INFINITE_CHALLENGES_POPUP";
  static constexpr const char* PresentsSource = "infiSecondaryBar";

  static inline Event<const State&> OnInfiniteChallengesDataUpdatedEvent;
  static inline Event<const State&> OnSecondaryBarUpdated;  // with the answer to its collect
  static inline Event<> OnCompletedInSight;                 // a task, while the pop-up is open
  std::vector<InfiniteChallengeTask> AllCompletedTasks;     // a task may stand here several times

  static bool IsInfiChallengesActive();
  static Shared<objectLogic::ClientData> LoungeSettings();  // may be none
  static std::vector<Shared<objectLogic::Message>> LettersOfPresent(const std::shared_ptr<convertableObjects>& push);
  Shared<InfiniteChallengesData> GetUpdatedData() const { return _infiniteChallengesData; }
  int PreviousSecondaryBarPoints() const { return _previousSecondaryBarPoints; }  // -1: there was no state

  void OpenPopupWithUpdatedData();
  void OpenAfterLogin();  // with the state that each login asks for
  void RequestUpdatedData();
  static void SendCollectRewardsToServer();
  void SendCollectSecondaryBarRewardsToServer(Action<> onRefused);

  void EnableLoadingScreen();
  void DisableLoadingScreen();

 private:
  void OnEnabled() override;
  void onUserLoginComplete();
  void AskForState(Action<State> take);
  void TakeLoginsState(State state);
  void Store(const State& state);
  void SetInfiChallengeData(State state);
  void SetInfiSecondaryData(State answer);
  void ListenForPresent(std::shared_ptr<convertableObjects> push, std::shared_ptr<objectLogic::SocketAPIerror> error);
  void TellOfPresentAfterLogin();
  void OnPush(std::shared_ptr<convertableObjects> push, std::shared_ptr<objectLogic::SocketAPIerror> error);
  void loadPopup(bool forceOpen);
  void QueuePopup(const Ref<Object>& prefab, bool forceOpen);
  void FailToOpen();  // whoever has tapped for it is told
  void OnErrorLoadingPopup();

  State _infiniteChallengesData;
  int _previousSecondaryBarPoints = -1;
  Action<> OnDataRecivedCallback;
  std::optional<PlayerWaits> _wait;  // for the pop-up
  Job autoToggleLoadingScreen;
  Latest _latest;
  std::shared_ptr<convertableObjects> _presentsQuestion;  // until its prizes have come, or it was refused
  BOOST_DESCRIBE_CLASS(InfiniteChallengesListener, (Component), (), (), ())
};

}  // namespace Features::InfiniteChallenges

using Features::InfiniteChallenges::InfiniteChallengesListener;
