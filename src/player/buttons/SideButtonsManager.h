// The strip of feature buttons at the side of the lobby and of every machine, and the panels that take its place inside
// a machine. The server's design decides which buttons there are, where, and in which order.
//
// A feature says once what its button and its panel are, and asks for the button whenever it needs it:
//
//   SideButtonsManager::SetButton(SideButtonType::Pets, {.prefabPath = "Pets/SideButton", .onClick = &OpenPets});
//   if (auto button = SideButtonsManager::Instance->CreatePetsSideButton()) button->SetTimer(left);
#pragma once

#include "core/OfLogin.h"
#include "core/VoraMonoton.h"
#include "engine/motion/Job.h"
#include "player/buttons/MachinePanel.h"
#include "player/buttons/SideButtonBase.h"
#include "player/buttons/SimpleScrollSnap.h"

namespace objectLogic {
struct DynamicButtonData;
struct SocketAPIerror;
}  // namespace objectLogic

class SideButtonsManager : public VoraMonoton<SideButtonsManager>, ResetWithLogin {
 public:
  using SideButtonType = ::SideButtonType;
  using ButtonRef = Ref<SideButtonBase>;

  // ---- What features put into the tables ----

  // Fetches a template out of the feature's package. Nothing is told when that fails.
  using PrefabLoader = std::function<void(const std::string& name, Action<Ref<Object>> onLoaded)>;

  struct SideButton {
    std::string prefabPath;             // none: the regular button
    std::function<bool()> isAvailable;  // none: always
    Action<> onClick;
    PrefabLoader LoadPrefab;  // for the teams' and the pet missions' button
  };
  struct Panel {
    // High rollers: the player is in their lounge. Pet missions: begun, and not all completed. Royal tournament: it is
    // active. None: always.
    std::function<bool()> isWanted;
    PrefabLoader LoadPrefab;  // none: the template ships with the game
  };
  static void SetButton(SideButtonType type, SideButton button);
  static void SetPanel(MachinePanelType type, Panel panel);  // a panel that nobody has set is never made

  // ---- Buttons. Each gives the one that is there already, and none when it is refused ----

  ButtonRef CreateLoungeButton(SideButtonBase::Click onLoungeClickCallback, const std::string& imageURL = {}) {
    return CreateButton(SideButtonType::Lounge, onLoungeClickCallback, imageURL);
  }
  ButtonRef CreateLeagueOfStarsButton() { return CreateButton(SideButtonType::LeagueOfStars); }
  ButtonRef CreateSquadsButton() { return CreateButton(SideButtonType::Squads); }
  ButtonRef CreateVoraChaseButton() { return CreateButton(SideButtonType::VoraChase); }
  ButtonRef CreateMgButton() { return CreateButton(SideButtonType::MiniGame); }
  ButtonRef CreateSlotHuntSideButton(const Ref<Object>& loadedPrefab) {
    return CreateButton(SideButtonType::SlotHunt, {}, {}, loadedPrefab);
  }
  ButtonRef CreateMazeSideButton() { return CreateButton(SideButtonType::Maze); }
  ButtonRef CreateStampAlbumButton();
  ButtonRef CreateStampAlbumGlossyButton();
  ButtonRef CreateEndlessSaleButton() { return CreateButton(SideButtonType::EndlessSale); }
  ButtonRef CreateChampionOfTheDayButton() { return CreateButton(SideButtonType::ChampionOfTheDay); }
  ButtonRef CreateMissionsRoyaleButton() { return CreateButton(SideButtonType::MissionsRoyale); }
  ButtonRef CreateWelcomeMissionsButton() { return CreateButton(SideButtonType::WelcomeMissions); }
  void CreatePetsFTUeMissionsButton() { CreateFromPackage(SideButtonType::PetsFTUeMissions, "PetsMissionsSideButton"); }
  void CreateTeamsButton() { CreateFromPackage(SideButtonType::Teams, "TeamsSideButton"); }
  ButtonRef CreatePetsSideButton(const std::string& imageURL = {}) {
    return CreateButton(SideButtonType::Pets, {}, imageURL);
  }
  ButtonRef CreateQuestChallengesSideButton(const std::string& imageURL = {}) {
    return CreateButton(SideButtonType::QuestChallengesLobby, {}, imageURL);
  }
  void CreatePlatinumClub() { CreateButton(SideButtonType::PlatinumClub); }
  ButtonRef CreateWatchAdButton(const Ref<Object>& loadedPrefab) {
    return CreateButton(SideButtonType::WatchAd, {}, {}, loadedPrefab);
  }
  ButtonRef CreateRetentionBoxButton() { return CreateButton(SideButtonType::RetentionBox); }
  ButtonRef CreateButton(SideButtonType type, const SideButtonBase::Click& onClickCallback = {},
                         const std::string& imageURL = {}, const Ref<Object>& inputPrefab = {});

  ButtonRef CheckForButton(SideButtonType type) const;
  void RemoveSideButton(SideButtonType type);
  void RemoveButton(SideButtonType type) { RemoveSideButton(type); }
  float ToggleSideButtonPanel(bool state);  // shows or hides the strip, which takes so many seconds
  bool IsStripShown() const { return backToScreen; }

  Ref<Object> GetButtonTimerPrefab() const { return sideButtonTimer_PREFAB; }
  Ref<Object> GetButtonNamePrefab() const { return sideButtonName_PREFAB; }
  Ref<Object> GetButtonMissionCounterPrefab() const { return sideButtonMissionCounter_PREFAB; }

  // ---- Panels inside a machine ----

  void CheckForGameplayPanels();  // once the machine is loaded, and after its tutorial
  void OnDestroySlot();           // the player has left it

  void InitializeTournament();  // also for the welcome missions to call when all are completed
  void InitializeWelcomeMissionsPanel() { PreparePanel(MachinePanelType::WelcomeMissions); }
  void InitializePetsFTUeMissionsPanel() { PreparePanel(MachinePanelType::PetsFTUeMissions); }
  void InitializeQuestChallengesGameplayPanel();
  void InitializeTournamentRoyalPanel();

  void OpenTournamentPanel() { OpenPanel(MachinePanelType::Tournament); }
  void OpenHighRollersTournamentPanel() { OpenPanel(MachinePanelType::HighRollers); }
  void OpenWelcomeMissionsPanel() { OpenPanel(MachinePanelType::WelcomeMissions); }
  void OpenQuestChallengesGameplayPanel() { OpenPanel(MachinePanelType::QuestChallenges); }
  void OpenPetsFTUeMissionsPanel();
  void ShowPetsFTUeMissionsPanel();
  void OnClosePanelClicked(const Ref<Object>& panel, Action<> callback = {});
  Ref<MachinePanel> GetPanel(MachinePanelType type) const;

  static void LogError(const std::string& message);
  static void LogMessage(const std::string& message);

 protected:
  void OnStart() override;
  void OnDestroyed() override;

 private:
  static constexpr int BUTTONS_COUNT_FOR_SCROLL = 3;

  static Shared<objectLogic::DynamicButtonData> CheckForButtonSettings(SideButtonType type);
  ButtonRef MakeButton(SideButtonType type, const Ref<Object>& inputPrefab);
  void CreateFromPackage(SideButtonType type, const std::string& asset);
  void RemoveIfThere(SideButtonType type);
  void ResetAppLogic() override;
  void OnSideButtonClick(SideButtonBase& clickedButton);
  void ToggleSquadsAndLounge(bool state);

  void MovedScene(const std::string& scene);
  void SetButtonsOrder();
  void CheckForScrollability();
  void checkForArrowButtonDirection();
  void CheckForPanelToggle();
  void MoveStrip(bool isShown, float seconds);

  void PreparePanel(MachinePanelType type);
  Ref<MachinePanel> BuildPanel(MachinePanelType type, const Ref<Object>& prefab);
  void OpenPanel(MachinePanelType type);
  void animateGameplayPanel(MachinePanelType type);
  Tween SlidePanel(const Ref<Object>& panel, bool isShown);
  void OnTournamentData(std::shared_ptr<objectLogic::convertableObjects> answer,
                        std::shared_ptr<objectLogic::SocketAPIerror> error);
  bool IsPanelOpen() const;
  void StopWaitingForTournament();

  Ref<Object> regularSideButton_PREFAB, sideButtonTimer_PREFAB, sideButtonName_PREFAB, sideButtonMissionCounter_PREFAB;
  Ref<VoraButton> ArrowButton;  // its parent is what is mirrored
  Ref<Text> moreText;           // how many buttons are out of sight
  Ref<Object> SideButtonsContainer, ButtonsContent, DisbaledSideButtonsContainer;
  Ref<SimpleScrollSnap> ButtonsScroller;
  float xOffScreenPos = -300, xOnScreenPos = 0;
  float scaleOnScreen = 1;               // so that widgets end before the reels
  float xInLobby = 0, scaleInLobby = 1;  // where the machines want the room
  float xOffScreenPanelsPos = -1200, xOnScreenPanelsPos = -500;
  float animationDuration = 1;

  std::vector<ButtonRef> sideButtonsDictionary;  // one of each type at most, in the order of their making
  std::map<MachinePanelType, Ref<MachinePanel>> _panels;
  bool backToScreen = true;
  Job _panelOpening, _tournamentQuestions;
  std::optional<MachinePanelType> _panelToCome;  // which opens as soon as its template has been read
  int _machineVisit = 0;                         // a package that comes late is of no use to the next one

  BOOST_DESCRIBE_CLASS(SideButtonsManager, (Component), (), (),
                       (regularSideButton_PREFAB, sideButtonTimer_PREFAB, sideButtonName_PREFAB,
                        sideButtonMissionCounter_PREFAB, ArrowButton, moreText, SideButtonsContainer, ButtonsContent,
                        DisbaledSideButtonsContainer, ButtonsScroller, xOffScreenPos, xOnScreenPos, xInLobby,
                        scaleInLobby, scaleOnScreen, xOffScreenPanelsPos, xOnScreenPanelsPos, animationDuration))
};
