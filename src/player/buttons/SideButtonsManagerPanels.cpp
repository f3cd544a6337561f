// The panels that take the strip's place inside a machine.
#include "core/log.h"
#include "engine/content/Resources.h"
#include "engine/platform/Preferences.h"
#include "kit/ShouldDoService.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/buttons/Neighbours.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/PlayState.h"
#include "records/ShownScene.h"

namespace {

using enum MachinePanelType;

std::map<MachinePanelType, SideButtonsManager::Panel> panelTable;

const char* TemplateOf(MachinePanelType type) {
  switch (type) {
    case Tournament:
      return "Prefab/TournamentPanel";
    case HighRollers:
      return "Prefab/HighRollersGameplayPanel";
    case WelcomeMissions:
      return "Prefab/WelcomeMissionsPanel";
    case QuestChallenges:
      return "Prefab/QuestChallengesPanel";
    case PetsFTUeMissions:
      return "PetsMissionsPanel";
    case TournamentRoyal:
      return "TournamentRoyalPanel";
  }
  return "";
}

// A type without an entry is refused before the preference is read, so the override can lift the
// isWanted condition of the high rollers' panel but can't bring up one that was never set.
bool IsWanted(MachinePanelType type) {
  auto entry = panelTable.find(type);
  if (entry == panelTable.end()) return false;
  if (type == HighRollers && Preferences::Has("HighRollerPopupOverride")) return true;
  return !entry->second.isWanted || entry->second.isWanted();
}

socketAPI::SocketDelegate& TournamentPushes() {
  return socketProvidor::socketDelegate(socketDelegateEnum::GET_SLOTS_TOURNAMENT_DATA);
}

}  // namespace

void SideButtonsManager::SetPanel(MachinePanelType type, Panel panel) {
  panelTable[type] = std::move(panel);
}

Ref<MachinePanel> SideButtonsManager::GetPanel(MachinePanelType type) const {
  auto panel = _panels.find(type);
  return panel == _panels.end() ? nullptr : panel->second;
}

// takesTouches is the mark of an open panel. SlidePanel flips it when the slide begins, so a panel
// on its way out already counts as closed and one on its way in as open.
bool SideButtonsManager::IsPanelOpen() const {
  for (auto& [type, panel] : _panels)
    if (panel && panel->Get<FadeGroup>()->takesTouches) return true;
  return false;
}

// ---- Entering and leaving a machine

void SideButtonsManager::CheckForGameplayPanels() {
  // The welcome missions keep the other panels out; InitializeTournament is called again once they
  // are completed.
  if (neighbours::isWelcomeMissionsActive()) return;
  PreparePanel(HighRollers);
  // OpenPanel doesn't make this panel itself, so the button is offered only when there is one to
  // open.
  if (GetPanel(HighRollers)) CreateButton(SideButtonType::HighRollersTournament);
  InitializeTournament();
}

void SideButtonsManager::InitializeQuestChallengesGameplayPanel() {
  // Starts the loading early, while the strip is still sliding away. OpenPanel asks again after
  // that slide, which does nothing if the panel is there by then.
  PreparePanel(QuestChallenges);
  CreateButton(SideButtonType::QuestChallengesGameplay);
  OpenQuestChallengesGameplayPanel();
}

void SideButtonsManager::InitializeTournamentRoyalPanel() {
  if (PlayState::isInSurvivorSlot) PreparePanel(TournamentRoyal);
}

void SideButtonsManager::OnDestroySlot() {
  // Templates that were asked for during this visit now carry an old number, and PreparePanel's
  // callback drops them when they arrive.
  ++_machineVisit;
  StopWaitingForTournament();
  // The map is emptied before the objects go, so GetPanel can't hand out a panel that is being
  // destroyed.
  for (auto& [type, panel] : std::exchange(_panels, {}))
    if (panel) panel->GetObject().Destroy();
  for (auto type : {SideButtonType::Tournament, SideButtonType::WildTournament, SideButtonType::HighRollersTournament,
                    SideButtonType::QuestChallengesGameplay, SideButtonType::SlotHunt})
    RemoveIfThere(type);
  // An opening that still waits for the strip's slide would otherwise prepare and show a panel
  // after the player has left.
  _panelOpening.Kill();
  _panelToCome.reset();
  ToggleSideButtonPanel(true);
}

// ---- Making them

void SideButtonsManager::PreparePanel(MachinePanelType type) {
  if (GetPanel(type) || !IsWanted(type)) return;
  // Both ways of loading end here. A template that ships with the game is built before
  // PreparePanel returns, so the caller finds it with GetPanel. One from a package may come later,
  // and is then opened only if OpenPanel has left its type in _panelToCome.
  Action<Ref<Object>> build(this, [this, type, visit = _machineVisit](Ref<Object> prefab) {
    if (visit != _machineVisit || !BuildPanel(type, prefab) || _panelToCome != type) return;
    _panelToCome.reset();
    animateGameplayPanel(type);
  });
  // IsWanted has found an entry for this type, so the lookup doesn't add an empty one.
  if (auto& load = panelTable[type].LoadPrefab)
    load(TemplateOf(type), build);
  else
    build(Resources::LoadTemplate(TemplateOf(type)));
}

Ref<MachinePanel> SideButtonsManager::BuildPanel(MachinePanelType type, const Ref<Object>& prefab) {
  // Two loads of the same type can be under way at once; the second to arrive is turned away here,
  // as is a failed one.
  if (GetPanel(type) || !prefab) return {};
  auto object = Object::Copy(prefab, GetObject());
  auto panel = _panels[type] = object->GetOrAdd<MachinePanel>();

  // The royal tournament's panel starts open: visible, touchable and in place, with the strip
  // moved off in no time and no close button set here. The others start transparent and off screen
  // until animateGameplayPanel slides them in.
  bool isThereAtOnce = type == TournamentRoyal;
  auto group = object->GetOrAdd<FadeGroup>();
  group->SetAlpha(isThereAtOnce ? 1 : 0);
  group->takesTouches = isThereAtOnce;
  object->place.SetLocalPosition({isThereAtOnce ? xOnScreenPanelsPos : xOffScreenPanelsPos, 0});
  if (isThereAtOnce)
    MoveStrip(false, 0);
  else
    panel->SetClosePanelButton({this, [this, object] { OnClosePanelClicked(object); }});
  return panel;
}

// ---- Opening and closing them

void SideButtonsManager::OpenPetsFTUeMissionsPanel() {
  // Asked before OpenPanel, which would send the strip away and back again for a panel that is
  // refused.
  if (IsWanted(PetsFTUeMissions)) OpenPanel(PetsFTUeMissions);
}

// The machines of a quest and of the survivor tournament open a panel of their own.
void SideButtonsManager::ShowPetsFTUeMissionsPanel() {
  if (ShownScene::IsSlot() && ShouldDoService::Instance().ShouldAutoOpenPetMissions()) OpenPetsFTUeMissionsPanel();
}

// Without a panel nothing would bring the strip back.
void SideButtonsManager::OpenPanel(MachinePanelType type) {
  // Only the latest request counts: one that is still waiting for the strip or for its template is
  // forgotten.
  _panelOpening.Kill();
  _panelToCome.reset();
  _panelOpening = After(ToggleSideButtonPanel(false), this, [this, type] {
    // The tournament's panel is built in OnTournamentData, since its template depends on the
    // server's answer, and the high rollers' one in CheckForGameplayPanels.
    if (type != Tournament && type != HighRollers) PreparePanel(type);
    if (GetPanel(type)) return animateGameplayPanel(type);
    // The template is still on its way. The strip returns for the time being, and
    // animateGameplayPanel hides it again when the panel has been built.
    _panelToCome = type;
    ToggleSideButtonPanel(true);
  });
}

void SideButtonsManager::animateGameplayPanel(MachinePanelType type) {
  auto panel = GetPanel(type);
  if (!panel || PlayState::isInStory) return;
  if (backToScreen) ToggleSideButtonPanel(false);  // a button that was made meanwhile has brought it back
  for (auto& [other, before] : _panels)
    if (other != type && before && before->Get<FadeGroup>()->takesTouches) SlidePanel(before->GetObject(), false);
  panel->GetObject().SetActive(true);
  panel->ToggleCloseButtonInteraction(true);
  SlidePanel(panel->GetObject(), true);
}

void SideButtonsManager::OnClosePanelClicked(const Ref<Object>& panel, Action<> callback) {
  SlidePanel(panel, false).OnDone({this, [this, panel, callback] {
                                     // Another panel may have been opened during the slide, and
                                     // then the strip has to stay away.
                                     if (!IsPanelOpen()) ToggleSideButtonPanel(true);
                                     if (auto closed = panel->Get<MachinePanel>())
                                       closed->ToggleCloseButtonInteraction(true);
                                     callback();
                                   }});
}

// Touches change at once, while the fade and the move take animationDuration. The move is what is
// returned, so OnDone runs when the panel has arrived: by default at -500 when shown, at -1200
// when hidden.
Tween SideButtonsManager::SlidePanel(const Ref<Object>& panel, bool isShown) {
  auto group = panel->GetOrAdd<FadeGroup>();
  group->takesTouches = isShown;
  Tween::Fade(group, isShown ? 1 : 0, animationDuration);
  return Tween::MoveLocalX(panel, isShown ? xOnScreenPanelsPos : xOffScreenPanelsPos, animationDuration);
}

// ---- The machine's tournament

void SideButtonsManager::InitializeTournament() {
  if (GetPanel(Tournament) || PlayState::isInSurvivorSlot || !ShownScene::IsSlot() || !IsWanted(Tournament)) return;
  // Listens before it asks, so that a quick answer finds its receiver.
  TournamentPushes().AddOnly(this, &SideButtonsManager::OnTournamentData);
  neighbours::requestTournamentUpdate();
  // This can be called again while no panel has come yet; without the Kill two timers would be
  // asking.
  _tournamentQuestions.Kill();
  constexpr double UntilFirstSeemsLost = 6;
  _tournamentQuestions =
      Every({.every = 40, .first = UntilFirstSeemsLost}, this, [] { neighbours::requestTournamentUpdate(); });
}

void SideButtonsManager::StopWaitingForTournament() {
  _tournamentQuestions.Kill();
  TournamentPushes().RemoveAllOf(this);
}

void SideButtonsManager::OnTournamentData(std::shared_ptr<objectLogic::convertableObjects> answer,
                                          std::shared_ptr<objectLogic::SocketAPIerror> error) {
  // Neither a failure nor an unreadable answer ends the waiting, so the timer goes on asking.
  if (error) return log::logSocketAPIerror(httpAPICommand::JOIN_SLOTS_TOURNAMENT, error->ToString(), {}, {});
  if (!answer) return LogError("can't cast response to type TournamentResponse");
  // Has three outcomes: empty while the kind is unknown, otherwise true for wild and false for
  // regular.
  auto isWild = neighbours::isWildTournament(*answer);
  if (!isWild) return;  // between two of them nobody knows which kind comes next
  StopWaitingForTournament();
  if (GetPanel(Tournament)) return;

  // Both kinds are kept under Tournament in _panels, so opening and closing needn't tell them
  // apart; only the template and the button differ.
  auto prefab = Resources::LoadTemplate(*isWild ? "Prefab/WildTournamentPanel" : TemplateOf(Tournament));
  auto panel = BuildPanel(Tournament, prefab);
  if (!panel) return;
  panel->InitializeTournament(answer);

  auto type = *isWild ? SideButtonType::WildTournament : SideButtonType::Tournament;
  if (CheckForButton(type)) return;
  if (auto button = CreateButton(type); button && *isWild) button->SetTournamentData(answer);
}
