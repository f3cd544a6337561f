// The strip and its buttons. The panels are in SideButtonsManagerPanels.cpp.
#include "player/buttons/SideButtonsManager.h"

#include "core/StartState.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/records/EnumNames.h"
#include "player/buttons/Neighbours.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/ShownScene.h"
#include "records/design/AppDesign.h"
#include "records/design/LobbyDesign.h"

REGISTER_COMPONENT(SideButtonsManager);

namespace {

constexpr const char* COLOR_PREFIX = "<color=#9933FF>";
constexpr const char* COLOR_POSTFIX = "</color>";
constexpr float SecondsBetweenClicks = 2;  // of the squads and lounge buttons

// What features registered for each type, kept outside the class so that it outlives any one
// manager. Lookups use [], which adds an empty entry for an unknown type, so they succeed but may
// find empty members.
std::map<SideButtonType, SideButtonsManager::SideButton> sideButtons;

std::string Colored(const std::string& text) {
  return COLOR_PREFIX + text + COLOR_POSTFIX;
}

bool WaitsForWelcomeMissions(SideButtonType type) {
  using enum SideButtonType;
  // Each type stands in the list once, so the count is 1 or 0 and serves as the answer.
  return std::ranges::count(
      std::array{Lounge, LeagueOfStars, Squads, VoraChase, MiniGame, SlotHunt, ChampionOfTheDay, MissionsRoyale}, type);
}

bool IsRefused(SideButtonType type) {
  if (neighbours::isWelcomeMissionsActive() && WaitsForWelcomeMissions(type)) {
    if (type == SideButtonType::Squads)
      SideButtonsManager::LogError(
          "Someone is trying to enable squads while we are in Welcome Missions, this is not supported so stop it");
    return true;
  }
  auto& isAvailable = sideButtons[type].isAvailable;
  // A type that registered no check of its own is not refused here.
  return isAvailable && !isAvailable();
}

// In some machines the chase doesn't count: nor is it promised there.
bool IsRunInMachine(SideButtonType type) {
  return type != SideButtonType::VoraChase || neighbours::isChaseAvailableInSlot();
}

// None: it is not shown in this scene.
std::optional<int> OrderInScene(SideButtonType type, const objectLogic::DynamicButtonData& settings) {
  // The result is optional because 0 is a valid order: a button with lobbyOrder 0 is shown, while
  // one with neither flag for the present scene gives none.
  if (settings.showInLobby && ShownScene::IsLobby()) return settings.lobbyOrder;
  if (settings.showInGamePlay && ShownScene::IsSlot() && IsRunInMachine(type)) return settings.inGameOrder;
  return {};
}

}  // namespace

void SideButtonsManager::SetButton(SideButtonType type, SideButton button) {
  sideButtons[type] = std::move(button);
}

void SideButtonsManager::LogError(const std::string& message) {
  log::Error("SideButtonsManager: " + message);
}

void SideButtonsManager::LogMessage(const std::string& message) {
  log::logMsg(LogLevel::Log, "<color=white>SideButtonsManager</color>: " + message);
}

// ---- Life

void SideButtonsManager::OnStart() {
  StartState::OnUserLoginComplete.AddListener({this, &SideButtonsManager::CheckForPanelToggle});
  ShownScene::MovedScene.Add(this, &SideButtonsManager::MovedScene);
  ButtonsScroller->OnPanelChanged.Add(this, &SideButtonsManager::CheckForScrollability);
  ButtonsScroller->OnPanelChanged.Add(this, &SideButtonsManager::checkForArrowButtonDirection);
  ButtonsScroller->Rebuild();
}

void SideButtonsManager::OnDestroyed() {
  StopWaitingForTournament();
  VoraMonoton::OnDestroyed();
}

void SideButtonsManager::MovedScene(const std::string&) {
  ButtonsScroller->ShowEnd();
  // Runs on each change of scene, as a button may be shown in only one of them or have a different
  // order there.
  SetButtonsOrder();
  CheckForPanelToggle();
  ShowPetsFTUeMissionsPanel();
}

// ---- Making and removing buttons

Shared<objectLogic::DynamicButtonData> SideButtonsManager::CheckForButtonSettings(SideButtonType type) {
  if (!GameState::AppDesign || !GameState::AppDesign->managerSideButtons) {
    LogError("Couldn't find 'managerSideButtons' !!!");
    return {};
  }
  auto settings = GameState::AppDesign->managerSideButtons->Find(NameOf(type));
  if (!settings)
    LogError("Missing settings in 'managerSideButtons' in Couchbase for button of type " + NameOf(type) + " !!!");
  return settings;
}

Ref<SideButtonBase> SideButtonsManager::CheckForButton(SideButtonType type) const {
  // The list can hold empty entries of destroyed buttons until CheckForPanelToggle sweeps them
  // out.
  for (auto& button : sideButtonsDictionary)
    if (button && button->GetButtonType() == type) return button;
  return {};
}

Ref<SideButtonBase> SideButtonsManager::CreateButton(SideButtonType type, const SideButtonBase::Click& onClickCallback,
                                                     const std::string& imageURL, const Ref<Object>& inputPrefab) {
  // The refusal comes before the search, so a refused type gives none even when its button already
  // exists.
  if (IsRefused(type)) return {};
  // Keeps to one button per type. The existing one is returned as it is, and the new callback and
  // picture are ignored.
  if (auto there = CheckForButton(type)) return there;
  auto settings = CheckForButtonSettings(type);
  if (!settings) return {};
  if (!settings->enabled) {
    LogError("Button of type " + NameOf(type) + " is disabled in CouchBase -> managerDesignUnity!");
    return {};
  }

  auto button = MakeButton(type, inputPrefab);
  if (!button) return {};
  // Must come before InitButton: with an empty imageURL, that would otherwise count the button as
  // finished before this picture has come.
  if (!settings->overrideDeafultImgs.empty()) button->SetButtonImage(settings->overrideDeafultImgs.front());
  if (!settings->overrideFeatureText.empty()) button->SetButtonName(settings->overrideFeatureText);
  button->ToggleTimer(settings->enableTimer);
  button->InitButton({this, &SideButtonsManager::OnSideButtonClick}, onClickCallback, imageURL);
  // The button has to be in the list before the two calls below, which work from it.
  sideButtonsDictionary.push_back(button);

  SetButtonsOrder();
  CheckForPanelToggle();
  LogMessage(Colored("Created") + " side button of type -> " + Colored(NameOf(type)));
  return button;
}

Ref<SideButtonBase> SideButtonsManager::MakeButton(SideButtonType type, const Ref<Object>& inputPrefab) {
  auto prefab = inputPrefab;
  // The caller's template wins, then the one at the type's registered path, then the regular one.
  if (auto& path = sideButtons[type].prefabPath; !prefab && !path.empty()) prefab = Resources::LoadTemplate(path);
  if (!prefab) prefab = regularSideButton_PREFAB;
  // Checked on the template, so that a wrong one leaves no stray copy in the strip.
  if (!prefab->Get<SideButtonBase>()) {
    LogError("The template for " + NameOf(type) + " is no side button");
    return {};
  }
  auto button = Object::Copy(prefab, ButtonsContent)->Get<SideButtonBase>();
  button->SetType(type);
  button->GetObject().name = NameOf(type) + "SideButton";
  return button;
}

void SideButtonsManager::CreateFromPackage(SideButtonType type, const std::string& asset) {
  auto& load = sideButtons[type].LoadPrefab;
  if (!load || CheckForButton(type)) return;
  load(asset, {this, [this, type, login = Ref(PresentLogin::Get())](Ref<Object> prefab) {
                 // Loading takes time: if the login that asked has gone meanwhile, no button is
                 // made. CreateButton repeats its own checks, so a button made in the meantime is
                 // not doubled.
                 if (prefab && login) CreateButton(type, {}, {}, prefab);
               }});
}

Ref<SideButtonBase> SideButtonsManager::CreateStampAlbumButton() {
  // The two album buttons exclude each other, so each creation first removes the other kind.
  RemoveIfThere(SideButtonType::StampAlbum_Glossy);
  return CreateButton(SideButtonType::StampAlbum);
}

Ref<SideButtonBase> SideButtonsManager::CreateStampAlbumGlossyButton() {
  RemoveIfThere(SideButtonType::StampAlbum);
  return CreateButton(SideButtonType::StampAlbum_Glossy);
}

void SideButtonsManager::RemoveIfThere(SideButtonType type) {
  if (CheckForButton(type)) RemoveSideButton(type);
}

// Each feature of the next login asks for its button anew.
void SideButtonsManager::ResetAppLogic() {
  // Walks a copy, because RemoveSideButton leads to CheckForPanelToggle, which erases from the
  // list itself.
  for (auto& button : std::vector(sideButtonsDictionary))
    if (button) RemoveSideButton(button->GetButtonType());
  OnDestroySlot();  // nor is a panel left
}

void SideButtonsManager::RemoveSideButton(SideButtonType type) {
  auto button = CheckForButton(type);
  if (!button)
    return LogMessage(Format("{0} - Couldn't remove side button of type {1} because it does not exist in {2}",
                             ClassName(*this), NameOf(type), "sideButtonsDictionary"));
  // The list entry is not erased here but by CheckForPanelToggle. When that returns early, say
  // because a panel is open, the empty entry stays until a later call.
  button->GetObject().Destroy();
  ButtonsScroller->Rebuild();
  CheckForPanelToggle();
  LogMessage(Colored("Removed") + " side button of type -> " + Colored(NameOf(type)));
}

// ---- Clicks

void SideButtonsManager::OnSideButtonClick(SideButtonBase& clickedButton) {
  switch (clickedButton.GetButtonType()) {
    case SideButtonType::Tournament:
    case SideButtonType::WildTournament:
      OpenTournamentPanel();
      break;
    case SideButtonType::HighRollersTournament:
      OpenHighRollersTournamentPanel();
      break;
    case SideButtonType::WelcomeMissions:
      OpenWelcomeMissionsPanel();
      break;
    case SideButtonType::QuestChallengesGameplay:
      OpenQuestChallengesGameplayPanel();
      break;
    case SideButtonType::PetsFTUeMissions:
      OpenPetsFTUeMissionsPanel();
      break;
    case SideButtonType::Squads:
    case SideButtonType::Lounge:
      // A press on either button blocks both for 2 seconds, so they cannot be opened one right
      // after the other.
      ToggleSquadsAndLounge(false);
      After(SecondsBetweenClicks, this, [this] { ToggleSquadsAndLounge(true); });
      break;
    default:
      break;
  }
  // Runs for every type, also after a panel was opened above. The callback given to CreateButton
  // follows, since InitButton added it after this handler.
  sideButtons[clickedButton.GetButtonType()].onClick();
}

void SideButtonsManager::ToggleSquadsAndLounge(bool state) {
  for (auto type : {SideButtonType::Squads, SideButtonType::Lounge})
    if (auto button = CheckForButton(type)) button->ToggleInteraction(state);
}

// ---- The strip

void SideButtonsManager::SetButtonsOrder() {
  try {
    // Sorted by order, lowest first; buttons with equal orders are both kept, in the order of the
    // list.
    std::multimap<int, Ref<Object>> shown;
    for (auto& button : std::vector(sideButtonsDictionary)) {
      auto settings = button ? CheckForButtonSettings(button->GetButtonType()) : nullptr;
      if (!settings) continue;
      auto order = OrderInScene(button->GetButtonType(), *settings);
      button->GetObject().SetParent(order ? ButtonsContent : DisbaledSideButtonsContainer, Keep::LocalPlace);
      // A button whose picture is still awaited gets its place but stays inactive; SetButtonImage
      // turns it on later.
      button->GetObject().SetActive(order && button->IsFinishedDownloadingImage());
      if (order)
        shown.emplace(*order, button->GetObject());
      else
        LogMessage("Side button of type -> " + Colored(NameOf(button->GetButtonType())) +
                   " is NOT enabled in current scene!");
    }
    // Each one is moved in front of those before, so the result is reversed: orders 1, 2, 3 end up
    // as 3, 2, 1, with the lowest at the end, where MovedScene scrolls to.
    for (auto& [order, button] : shown) button->MoveFirst();
    ButtonsScroller->Rebuild();
  } catch (const std::exception& error) {
    LogError("Couldn't set buttons appearance order! -> " + ExceptionText(error));
  }
}

void SideButtonsManager::CheckForScrollability() {
  // If the limit were 4, for example, 6 panels would give "+2" and scrolling, while 4 or fewer
  // give an empty text, no scrolling and no arrow.
  int unseen = ButtonsScroller->NumberOfPanels() - BUTTONS_COUNT_FOR_SCROLL;
  bool scrolls = unseen > 0;
  moreText->Set(scrolls ? Format("+{0}", unseen) : "");
  ButtonsScroller->vertical = scrolls;
  ArrowButton->GetObject().SetActive(scrolls);
}

// At the last of the buttons, the arrow turns round and leads back to the first.
void SideButtonsManager::checkForArrowButtonDirection() {
  // The strip is read from its end towards index 0, so a low nearest index means the far end has
  // been reached.
  bool isFlipped = ButtonsScroller->NumberOfPanels() > BUTTONS_COUNT_FOR_SCROLL &&
                   ButtonsScroller->NearestPanel() < BUTTONS_COUNT_FOR_SCROLL;
  Tween::Scale(ArrowButton->GetObject().Parent(), Vec2{1, isFlipped ? -1.f : 1.f}, 0.2);
  // This runs on each panel change; without the clearing, handlers for both directions would pile
  // up on the arrow.
  ArrowButton->OnPress.RemoveAll();
  ArrowButton->OnPress.Add(ButtonsScroller.Get(),
                           isFlipped ? &SimpleScrollSnap::GoToEnd : &SimpleScrollSnap::GoToPreviousPanel);
}

void SideButtonsManager::CheckForPanelToggle() {
  // The order of these checks is the priority: in a machine the Welcome Missions come before even
  // a panel that is already open.
  if (ShownScene::IsSlot() && neighbours::isWelcomeMissionsActive()) return OpenWelcomeMissionsPanel();
  if (IsPanelOpen()) return;  // it keeps the place until it is closed
  if (ShownScene::IsSlot() && PlayState::isInSurvivorSlot) return MoveStrip(false, 0);  // its panel is to come
  // Has to happen before the counting: a tournament button beside one just destroyed would make 2
  // and not pass as alone.
  std::erase(sideButtonsDictionary, nullptr);
  bool isTournamentAlone = sideButtonsDictionary.size() == 1 && CheckForButton(SideButtonType::Tournament);
  ToggleSideButtonPanel(!sideButtonsDictionary.empty() && !isTournamentAlone);
  // A strip with the tournament as its only button is not worth showing, so its panel takes the
  // place directly.
  if (isTournamentAlone) animateGameplayPanel(MachinePanelType::Tournament);
}

// The tasks of a story have the place of the strip and the panels until their machine is left.
float SideButtonsManager::ToggleSideButtonPanel(bool state) {
  MoveStrip(state && !(PlayState::isInStory && ShownScene::IsSlot()), animationDuration);
  // The full duration is returned in each case, also when the strip stays hidden because of a
  // story.
  return animationDuration;
}

void SideButtonsManager::MoveStrip(bool isShown, float seconds) {
  backToScreen = isShown;
  auto canvasGroup = SideButtonsContainer->Get<FadeGroup>();
  // Touches change at once, so a strip that is still fading out cannot be pressed.
  canvasGroup->takesTouches = isShown;
  // A slide that is still running would pull towards the old place against the new one.
  Tweens::KillOf(SideButtonsContainer);
  Tween::Fade(canvasGroup, isShown ? 1 : 0, seconds);
  bool isLobby = ShownScene::IsLobby();
  SideButtonsContainer->place.SetLocalScale(isLobby ? scaleInLobby : scaleOnScreen);
  Tween::MoveLocalX(SideButtonsContainer,
                    !isShown  ? xOffScreenPos
                    : isLobby ? xInLobby
                              : xOnScreenPos,
                    seconds)
      .Ease(isShown ? Ease::Linear : Ease::OutQuad);
  // The tournament's panel, if there is one, hears the opposite: it counts as open while the strip
  // is away.
  if (auto tournament = GetPanel(MachinePanelType::Tournament)) tournament->SetTournamentOpenFlag(!isShown);
}
