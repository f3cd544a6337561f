#include "features/quests/QuestPopupCommands.h"
#include "kit/TourOfTheDay.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "records/prizes/AvailablePrizes.h"
#include "selling/sales/Neighbours.h"
#include "selling/sales/ServerPopups.h"
#include "services/GameUtils.h"
#include "slots/tiles/LobbyStage.h"

using namespace Vora::Features::QuestChallenges;

void PlugQuests() {
  ServerPopups::SetLobbyStep(LobbyStep::Quests, [] {
    Quest().Initialize();
    if (Quest().ShouldAutoOpenQuest() && IsTourOfTheDay("quest"))
      New<OpenQuestChallengesMainScreenCommand>()->ByItself().Execute();
  });
  GameUtils::SetAction(BtnActionType::OPEN_QUESTS, [](auto*) { OpenQuest(); });
  PrizeMessageService::SetPrize(AvailablePrizes::QUEST_POINTS, [](auto& message, auto&) { Quest().Handle(message); });
  neighbours::isReturnedFromQuestSlot.Plug([] { return Quest().IsReturnedFromQuestSlot(); });

  SideButtonsManager::SetButton(SideButtonType::QuestChallengesLobby,
                                {.prefabPath = "Quests/LobbySideButton", .onClick = &OpenQuest});
  SideButtonsManager::SetButton(SideButtonType::QuestChallengesGameplay, {.prefabPath = "Quests/GameplaySideButton"});
  SideButtonsManager::SetPanel(MachinePanelType::QuestChallenges, {});
  LobbyStage::OnCatalogueArrived.Add([] {
    auto& bar = SideButtonsManager::Instance;
    if (!bar) return;
    if (Quest().IsEnabled() && !Quest().IsOver())
      bar->CreateQuestChallengesSideButton();
    else if (bar->CheckForButton(SideButtonType::QuestChallengesLobby))  // of the login before
      bar->RemoveButton(SideButtonType::QuestChallengesLobby);
  });
}
