/*
 * Answers two questions about a button from one table keyed by BtnActionType: which packages it
 * needs, and what happens on a tap. The table is built on first use, with openers for just a few
 * types; SetAction and SetPackages write the rest into it at run time. A tap passes several checks
 * before pop-ups are cleared and the opener runs. Until an opener has been set, a tap on that type
 * leaves a log line and changes nothing on the screen.
 */
#include "services/GameUtils.h"

#include "core/log.h"
#include "engine/platform/Device.h"
#include "engine/records/NewValue.h"
#include "network/Neighbours.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/Neighbours.h"
#include "ui/PopupTurns.h"

namespace {

using Data = GameUtils::Data;
using Packages = GameUtils::Packages;

// Most openers are filled in by their features.
struct GameAction {
  // OpensNothing makes a tap an error, even if an opener has been set.
  enum Way { Opens, OpensAfterClearing, OpensNothing };  // clearing: of all pop-ups
  Way way = Opens;
  Packages packages;
  std::function<void(Data)> open;
  // Wins over the fixed list when set, even if it returns no packages.
  std::function<Packages()> choosePackages;
};

std::string AddressOf(Data data) {
  // An empty address stands for "nothing to open"; both callers below check for it.
  if (!data) return {};
  return Device::platform == Platform::Ios ? data->urlToOpenIos : data->urlToOpenAndroid;
}

void OpenUrl(Data data) {
  if (auto address = AddressOf(data); !address.empty()) Device::OpenAddress(address);
}
void OpenUrlWithUserId(Data data) {
  auto address = AddressOf(data);
  if (!address.empty() && GameState::user) Device::OpenAddress(address + std::to_string(GameState::user->guid));
}

std::map<BtnActionType, GameAction> MakeActions() {
  using enum BtnActionType;
  using enum GameAction::Way;
  using Package = AssetBundleControllerType;
  // A row without a function waits for SetAction. The rows with a chooser that returns nothing
  // tell "no packages" without an error until SetPackages replaces it.
  return {
      {NONE, {Opens, {}, [](auto*) {}}},
      {GO_TO_GAME, {OpensAfterClearing}},
      {OPEN_LEAGUE_OF_STARS, {Opens, {Package::LEAGUE_OF_STARS}}},
      {OPEN_INBOX, {Opens, {Package::NEW_INBOX}}},
      {SHOW_SCRATCH_CARD, {OpensAfterClearing, {Package::SCRATCH_CARD}}},
      {OPEN_STORE, {OpensAfterClearing, {Package::NEW_STORE}}},
      {OPEN_SALE, {Opens, {}, [](auto*) { neighbours::openSaleOfTopBar(); }}},
      {OPEN_TOURNAMENTS, {OpensAfterClearing, {Package::TOURNAMENTS}}},
      {OPEN_ALBUM, {OpensAfterClearing, {Package::STAMP_ALBUM_BASE, Package::STAMPS}}},
      {OPEN_PIGGY, {OpensAfterClearing, {Package::PIGGYBANK}}},
      {OPEN_LOUNGE, {Opens, {Package::LOUNGE_MAIN, Package::LOUNGE_POPUPS_MANAGER, Package::LOUNGE_COLLECTION_ROOMS}}},
      {BUY_SCRATCH_CARD, {OpensNothing}},
      {OPEN_VORASTORY, {Opens, {}, {}, [] { return Packages(); }}},
      {OPEN_MINIGAME, {Opens, {}, {}, [] { return Packages(); }}},
      {OPEN_URL, {Opens, {}, OpenUrl}},
      {OPEN_MISSION_ROYALE, {Opens, {Package::MISSIONS_ROYALE}}},
      {OPEN_SQUADS, {Opens, {Package::SQUADS}}},
      {OPEN_QUESTS, {Opens, {Package::QUEST_CHALLENGES}}},
      {OPEN_AD, {Opens, {Package::WATCH_ADS}}},
      {OPEN_HIGH_ROLLERS, {Opens, {Package::HIGH_ROLLERS_LOUNGE, Package::HIGH_ROLLERS_LOUNGE_SCENE}}},
      {OPEN_CHANPION_OF_THE_DAY, {Opens, {Package::TOURNAMENTSCHAMPIONSHALL}}},
      {OPEN_PLATINUM_CLUB, {Opens, {Package::PLATINUM_CLUB}}},
      {OPEN_PETS_LOUNGE, {Opens, {Package::PETS_LOUNGE}}},
      {OPEN_PETS_STORE, {Opens, {Package::PETS_STORE}}},
      {OPEN_PROFILE, {Opens, {Package::AVATARSELECTIONANDUSERPROFILE}}},
      {OPEN_VIP_CHARTS, {Opens, {Package::VIP}}},
      {OPEN_STAMPS_MASTER, {Opens, {Package::STAMP_ALBUM_BASE, Package::ENVELOPES, Package::STAMPS_MASTER}}},
      {OPEN_CLAW_REDEEM, {OpensNothing, {Package::CLAW_REDEEM}}},
      {OPEN_TOURNAMENT_ROYAL_SURVIVOR, {Opens, {Package::TOURNAMENT_ROYAL}}},
      {OPEN_URL_WITH_USER_ID, {Opens, {}, OpenUrlWithUserId}},
      {OPEN_TEAMS, {Opens, {Package::TEAMS}}},
      {OPEN_ENDLESS_SALE, {Opens, {Package::ENDLESS_SALE}}},
      {OPEN_REWARD, {Opens, {Package::REWARD_POPUP}}},
  };
}

std::map<BtnActionType, GameAction>& Actions() {
  // Built at the first call, so that it is ready however early SetAction runs, and not destroyed
  // at exit.
  static auto* actions = new std::map<BtnActionType, GameAction>(MakeActions());
  return *actions;
}

// A number that the server sent, but nobody knows, has no entry.
const GameAction* FindAction(BtnActionType type) {
  // The operator [] would add an entry for an unknown number, which would then pass for a known
  // action.
  auto found = Actions().find(type);
  return found == Actions().end() ? nullptr : &found->second;
}

std::string OutOfRange(const char* parameter, BtnActionType value) {
  return fmt::format("Out of range: the argument {} is {}", parameter, NameOf(value));
}

}  // namespace

void GameUtils::SetAction(BtnActionType type, std::function<void(Data)> open) {
  // A type without an entry gets one here, with the way Opens and no packages. A second call for
  // the same type replaces the first opener.
  Actions()[type].open = std::move(open);
}
void GameUtils::SetPackages(BtnActionType type, std::function<Packages()> choose) {
  Actions()[type].choosePackages = std::move(choose);
}

std::vector<BtnActionType> GameUtils::ActionsWithoutOpener() {
  std::vector<BtnActionType> types;
  for (auto& each : AllNamesOf<BtnActionType>()) {
    auto action = FindAction(BtnActionType(each.value));
    // Types without an entry are listed too; those that open nothing are left out, since they need
    // no opener.
    if (!action || (!action->open && action->way != GameAction::OpensNothing))
      types.push_back(BtnActionType(each.value));
  }
  return types;
}

Packages GameUtils::GetAssetBundlesByActionType(BtnActionType buttonActionType) {
  auto action = FindAction(buttonActionType);
  if (action && action->choosePackages) return action->choosePackages();
  // Entries with neither list nor chooser, such as GO_TO_GAME and OPEN_URL, end in the error
  // below.
  if (action && !action->packages.empty()) return action->packages;
  log::Error("{0}: Error in 'GetAssetBundlesByActionType' -> {1}", "GameUtils",
             OutOfRange("buttonActionType", buttonActionType));
  return {};
}

void GameUtils::OpenGameActionByType(BtnActionType type, Data data) {
  auto action = FindAction(type);
  if (!action || action->way == GameAction::OpensNothing) {
    log::Error("{0}: Error in 'OpenGameActionByType' type id : {1} -> {2}", "GameUtils", NameOf(type),
               OutOfRange("type", type));
    return;
  }
  // A game needs a positive number. Returning here, before the clearing, keeps the pop-ups on the
  // screen.
  if (type == BtnActionType::GO_TO_GAME && (!data || data->gameId <= 0)) return;
  if (neighbours::isInReConnectionProcess()) return;  // nobody is logged in, and is just being told so
  // Must come before the clearing too, or a tap without effect would still close the pop-ups.
  if (!action->open) return log::logMsg(LogLevel::Log, "GameUtils: Nothing opens " + NameOf(type));
  // The data may belong to a pop-up that goes now.
  auto kept = data ? std::optional(*data) : std::nullopt;
  if (action->way == GameAction::OpensAfterClearing) MakeWayForTapped();
  // The pointer leads to the local copy and is valid only until the opener returns; an opener that
  // goes on later must copy what it needs.
  action->open(kept ? &*kept : nullptr);
}
