// How the lounge joins the game.
#include "features/infinite/Neighbours.h"
#include "features/lounge/LoungeButtons.h"
#include "features/lounge/LoungeListener.h"
#include "kit/ActionWhile.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "shell/scenes/Neighbours.h"

namespace {

// Needs the listener to exist. The plug for the model name may be asked without one and so tests
// Instance first.
LoungeListener& Lounge() {
  return *LoungeListener::Instance;
}

void PlugInfiniteChallenges() {
  // An everyday look gives no prefix at all, where GetCurrentEventName would still return
  // "default_" for an event named "default".
  neighbours::loungeEventPrefix.Plug(
      [] { return LoungeListener::HasEverydayLook() ? "" : LoungeListener::GetCurrentEventName(); });
  neighbours::isRoundTwoActiveItemsCollections.Plug([] { return Lounge().IsRoundTwoActiveForItemsCollections(); });
  neighbours::areLoungeCollectionsActive.Plug(&LoungeListener::IsCollectionModelsActive);
  // The types are read at each call, since the event can change after plugging. The rooms open
  // inside the callback because OpenCollectionsPopup shows nothing while their packages are
  // missing.
  neighbours::openLoungeCollections.Plug(
      [] { WithLoungePackages(LoungeListener::GetCurrentLoungeTypes(), [] { Lounge().OpenCollectionsPopup(); }); });
  neighbours::showLoungeRewardPopup.Plug(
      [](auto& prize, Action<> onClosed) { Lounge().ShowRewardPopup(prize, std::move(onClosed)); });
  neighbours::showAllChallengesCompletedPopup.Plug(
      [](auto& prizes) { Lounge().ShowAllChallengesCompletedPopup(prizes); });
}

}  // namespace

void PlugLounge() {
  SideButtonsManager::SetButton(SideButtonType::Lounge, {.prefabPath = "Lounge/SideButton"});
  DynamicButtonManager::SetButton<Lobby::Side::LoungeDynamicButton>(LobbyButtonTypes::LOUNGE);
  // Passed as a function, so the lounge's state is asked when it matters and not once at plugging.
  SetActionWhile([] { return Lounge().isLoungeActive(); }, BtnActionType::OPEN_LOUNGE, &FetchAndOpenLounge);
  neighbours::loungeModelName.Plug([] { return LoungeListener::Instance ? Lounge().GetCurrentModelName() : ""; });
  PlugInfiniteChallenges();
}
