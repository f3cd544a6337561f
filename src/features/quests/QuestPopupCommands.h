// The ways into the screens of the quest.
#pragma once

#include "features/quests/QuestChallengesService.h"
#include "kit/OpenPopupCommand.h"

namespace Vora::Features::QuestChallenges {

// Trading is points for prizes, Buying is money for points.
enum class QuestChallengesMarketTabType { Trading = 0, Buying = 1 };

void OpenQuest();  // the path while the quest runs, then the market while that is open

// Only with a fresh state of the round.
class OpenQuestChallengesMainScreenCommand : public OpenPopupCommand<OpenQuestChallengesMainScreenCommand> {
 public:
  // Also serves to recognise the map elsewhere: the greeting checks the tour of the day by it, and
  // the market looks for a displayed map under this name.
  static constexpr const char* PopupName = "QUEST_CHALLENGES_MAIN_SCREEN";

  // For an opening without a tap. Must be called before Execute, since the wait decides whether a
  // repetition is refused and whether the screen may appear in a machine.
  auto& ByItself() { return Set(_wait, Wait::Shown); }

 private:
  void InternalExecute() override;
  void OnLobby(QuestChallengesService::LobbyAnswer answer);
  void HandOver(const PopupPtr& request) override;

  Wait _wait = Wait::AfterTap;
};

// Only with fresh offers of both kinds.
class OpenQuestChallengesMarketPopupCommand : public OpenPopupCommand<OpenQuestChallengesMarketPopupCommand> {
 public:
  // Must precede Execute; without it the market opens on the trades.
  auto& With(QuestChallengesMarketTabType tab) { return Set(_tabType, tab); }

 private:
  void InternalExecute() override;
  void OnLobby(QuestChallengesService::LobbyAnswer answer);
  void OnBuyOffers(std::shared_ptr<FeatureStore::GetStoreResponse> answer);
  void HandOver(const PopupPtr& request) override;

  QuestChallengesMarketTabType _tabType = QuestChallengesMarketTabType::Trading;
};

// ---- The small pop-ups ----

class OpenQuestPopupCommand : public OpenPopupCommand<OpenQuestPopupCommand> {
 public:
  // Takes the mission or the offer that the pop-up is about. Kinds with needsData set are not
  // opened without it, only logged.
  OpenQuestPopupCommand& With(AnyData data) { return Set(_popupData, std::move(data)); }

 protected:
  // Where the finished request goes. The first two wait in the machine's own list of pop-ups,
  // Child lies over the screen now shown, Main joins the ordinary queue and AtOnce skips it.
  enum class Queue { AfterSpin, AfterFeatures, Child, Main, AtOnce };
  // Filled by position in every Describe, so a new member belongs at the end, with a default, to
  // leave those initializers valid.
  struct Kind {
    const char *asset, *name;
    Queue queue;
    bool needsData = false;
    AssetBundleControllerType package{};  // none: the quest's own
  };
  // Called once when the command runs and again at hand-over. It must therefore be cheap and free
  // of side effects, and it may give another queue the second time.
  virtual Kind Describe() const = 0;

 private:
  void InternalExecute() override;
  void HandOver(const PopupPtr& request) override;

  AnyData _popupData;
};

// With the mission.
class OpenQuestChallengesMissionsCompletedPopupCommand : public OpenQuestPopupCommand {
  Kind Describe() const override {
    // Needs data and follows a spin, which together allow several of these to be open or waiting
    // at once.
    return {"QuestChallenges_MilestoneMissionCompletedPopup", "QUEST_CHALLENGES_MILESTONE_MISSION_COMPLETED",
            Queue::AfterSpin, true};
  }
};

// With the last mission.
class OpenQuestChallengesAllMissionsCompletedPopupCommand : public OpenQuestPopupCommand {
  Kind Describe() const override {
    return {"QuestChallenges_MilestoneAllMissionsCompletedPopup", "QUEST_CHALLENGES_MILESTONE_ALL_MISSIONS_COMPLETED",
            Queue::AfterFeatures, true};
  }
};

class OpenQuestChallengesCompletedRoundPopupCommand : public OpenQuestPopupCommand {
  Kind Describe() const override {
    // A child of the map, whose advance to the next round it sets off when it closes.
    return {"QuestChallenges_CompletedRoundPopup", "QUEST_CHALLENGES_ROUND_COMPLETED", Queue::Child};
  }
};

class OpenQuestChallengesEventCompletedPopupCommand : public OpenQuestPopupCommand {
  Kind Describe() const override {
    return {"QuestChallenges_EventCompletedPopup", "QUEST_CHALLENGES_EVENT_COMPLETED", Queue::Child};
  }
};

class OpenQuestChallengesNextRoundConfirmPopupCommand : public OpenQuestPopupCommand {
  Kind Describe() const override {
    return {"QuestChallenges_NextRoundConfirmationPopup", "QUEST_CHALLENGES_NEXT_ROUND_CONFIRMATION", Queue::Child};
  }
};

class OpenQuestChallengesEventEndedPopupCommand : public OpenQuestPopupCommand {
  // Defined in the source file because its queue depends on the scene.
  Kind Describe() const override;
};

// With the offer.
class OpenQuestChallengesExchangeConfirmPopupCommand : public OpenQuestPopupCommand {
  Kind Describe() const override;
};

}  // namespace Vora::Features::QuestChallenges
