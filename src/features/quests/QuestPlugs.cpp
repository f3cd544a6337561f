/*
 * Connects the quest to the lobby, the side buttons, the prize messages and the way back from a
 * machine by handing each of them a callback. A tap and the automatic greeting both end in the
 * command for the main screen, though a tap may lead to the market instead. They share one stored
 * mark, Greeted: either way of opening sets it, and the greeting stays away once it is there.
 */
#include "engine/platform/Preferences.h"
#include "features/quests/QuestPopupCommands.h"
#include "kit/AfterGifts.h"
#include "kit/ShowUntilSeen.h"
#include "kit/TourOfTheDay.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "records/prizes/AvailablePrizes.h"
#include "selling/sales/Neighbours.h"
#include "selling/sales/ServerPopups.h"
#include "services/GameUtils.h"
#include "slots/tiles/LobbyStage.h"

using namespace Vora::Features::QuestChallenges;

// Only the presence of this key is tested, so its value does not matter.
static constexpr const char* Greeted = "QUEST_CHALLENGES_GREETED";

// Whoever finds the way alone needs no greeting on another day.
static void OpenByTap() {
  Preferences::SetInt(Greeted, 1);
  OpenQuest();
}

// The tour waits in the map for who has closed it.
static bool GreetOnce() {
  constexpr const char* Map = OpenQuestChallengesMainScreenCommand::PopupName;
  if (Preferences::Has(Greeted) || !IsTourOfTheDay(Map)) return false;
  // Marked before the command runs, so that a second call in the meantime finds the key and
  // returns false.
  Preferences::SetInt(Greeted, 1);
  ForgetUnlessSeen(Map, Greeted);
  New<OpenQuestChallengesMainScreenCommand>()->ByItself().Execute();
  return true;
}

// The callbacks capture nothing and ask Quest() when they are called, so they see the state of
// that moment and not that of the registration.
void PlugQuests() {
  ServerPopups::SetLobbyStep(LobbyStep::Quests, [] {
    Quest().Initialize();
    if (Quest().ShouldAutoOpenQuest()) AfterGifts(&GreetOnce);
  });
  GameUtils::SetAction(BtnActionType::OPEN_QUESTS, [](auto*) { OpenByTap(); });
  PrizeMessageService::SetPrize(AvailablePrizes::QUEST_POINTS, [](auto& message, auto&) { Quest().Handle(message); });
  neighbours::isReturnedFromQuestSlot.Plug([] { return Quest().IsReturnedFromQuestSlot(); });

  SideButtonsManager::SetButton(SideButtonType::QuestChallengesLobby,
                                {.prefabPath = "Quests/LobbySideButton", .onClick = &OpenByTap});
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
