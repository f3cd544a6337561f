/*
 * Keeps a room of player bubbles in step with the server. After Join, each pushed list passes
 * through setPlayers, which filters and orders it, and then Seat, which unloads who has left, adds
 * who has come and fills the other places with invitations. Gestures leave through SendAction and
 * are played when the server's message reaches showAction. The bubbles on screen and the last
 * seated list are kept apart, so that ChooseGrid can rebuild the first from the second when the
 * screen changes shape.
 */
#include "features/slot_room/SlotRoomController.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/ScreenResized.h"
#include "features/pets/machine/PetsRoomSwitch.h"
#include "features/slot_room/SlotBubble.h"
#include "features/slot_room/SlotRoomActionPanel.h"
#include "network/NobodyWaits.h"
#include "network/socketProvidor.h"
#include "player/analytics/ClientEventManager.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/ManagerSettingsUnity.h"
#include "records/slots/GameDataRecords.h"
#include "ui/widgets/fitting/FitsScreen.h"

using namespace objectLogic;

REGISTER_COMPONENT(SlotRoomController);

namespace {

// None for an error, which is logged, and for anything else.
template <class Wanted>
std::shared_ptr<Wanted> Take(const std::shared_ptr<convertableObjects>& record,
                             const std::shared_ptr<SocketAPIerror>& error) {
  if (error) log::Error(error->msg);
  return error ? nullptr : std::dynamic_pointer_cast<Wanted>(record);
}

}  // namespace

void SlotRoomController::OnStart() {
  using enum socketDelegateEnum;
  _tabletGrid->SetActive(false);
  // Taken here as well as in ChooseGrid, which returns early when the screen is no tablet, because
  // _isInRow already starts as false.
  SlotsRoomAnimator = grid->Get<Animator>();
  ChooseGrid();
  ScreenResized().Add(this, &SlotRoomController::ChooseGrid);
  // The four listeners are set before Join, so that its answer and the lists after it find them in
  // place.
  socketProvidor::socketDelegate(JOIN_SOCIAL_BUBBLES) = {this, &SlotRoomController::joinSocialBubbleStatus};
  socketProvidor::socketDelegate(UPDATE_SOCIAL_BUBBLES) = {this, &SlotRoomController::updateSocialBubbles};
  socketProvidor::socketDelegate(SEND_ACTION_TO_USER) = {this, &SlotRoomController::showAction};
  socketProvidor::socketDelegate(SHOW_ANNOUNCEMENT) = {this, &SlotRoomController::showAnnouncement};
  Join();
  socketProvidor::OnReconnected.Add(this, &SlotRoomController::Join);
  // The animator is looked up at each tick, so the spin follows ChooseGrid to the other grid.
  Every({.every = 5}, this, [this] { SlotsRoomAnimator->SetTrigger(SPIN); });
  // Has to follow ChooseGrid, which may swap the grid this shows or hides.
  ShowPlayers(!Vora::Pets::PetsRoomSwitch::IsUp());
  GetObject().SetActive(false);  // until the first list
}

void SlotRoomController::Join() {
  constexpr int RoomChannel = 1000;  // the same in every machine
  roomKey.clear();                   // a new connection may lead into another room
  NobodyWaits unseen;
  socketProvidor::emitSocket(socketAPIcommand::JOIN_SOCIAL_BUBBLES, std::make_shared<SlotsInitGameRequest>(RoomChannel),
                             socketDelegateEnum::JOIN_SOCIAL_BUBBLES);
}

// ---- What the server tells

void SlotRoomController::joinSocialBubbleStatus(Record record, Error error) {
  constexpr double SecondsToAskAgain = 10;
  // A failed join is tried again after ten seconds, and so on until one brings no error.
  if (error) After(SecondsToAskAgain, this, {this, &SlotRoomController::Join});
  // The result is dropped; the call is made to log the error.
  Take<convertableObjects>(record, error);
}

void SlotRoomController::updateSocialBubbles(Record record, Error error) {
  if (!error) GetObject().SetActive(true);
  auto room = Take<socialBubbleResponse>(record, error);
  if (!room) return;
  // The first list after Join decides which room this is. If it brings key A, a later list with
  // key B is ignored until Join clears the key.
  if (roomKey.empty()) roomKey = room->roomKey;
  // An empty list changes nothing: whoever is seated stays.
  if (room->roomKey == roomKey && !room->players.empty()) Seat(setPlayers(room->players));
}

void SlotRoomController::showAction(Record record, Error error) {
  auto gesture = Take<socialBubbleSendItemReqeustResponse>(record, error);
  // Gestures are played for exactly one receiver, and not while the grid is hidden, as it is when
  // the pet is up.
  if (!gesture || gesture->destUsers.size() != 1 || !grid->IsActive()) return;
  auto sender = BubbleOf(gesture->senderId), receiver = BubbleOf(gesture->destUsers.front());
  if (sender && receiver) sender->SendAction(static_cast<BUBBLES_ACTIONS>(gesture->action), receiver);
}

void SlotRoomController::showAnnouncement(Record record, Error error) try {
  auto news = Take<AnnouncementResponse>(record, error);
  if (!grid->IsActive()) return;
  if (auto winner = news && news->actions ? BubbleOf(news->userId) : nullptr) winner->ShowEvent(*news->actions);
} catch (const std::exception& failure) {
  log::Error(std::string("Failed to showAnnouncement bubble: ") + failure.what());
}

// ---- Seats

void SlotRoomController::ChooseGrid() {
  const bool isInRow = IsTablet();
  // Without a change of shape the bubbles are left alone; rebuilding them would lose their panels
  // and balloons.
  if (std::exchange(_isInRow, isInRow) == isInRow) return;
  // The three pairs are swapped together, so the rest of the class can use grid, SlotBubbleObj and
  // ActionPanelTemplate without asking for the shape.
  std::swap(grid, _tabletGrid);
  std::swap(SlotBubbleObj, _tabletBubble);
  std::swap(ActionPanelTemplate, _tabletPanel);
  // After the swap _tabletGrid is the grid used until now, so its visibility passes to the new one
  // before it is hidden.
  grid->SetActive(_tabletGrid->IsActive());
  _tabletGrid->SetActive(false);
  SlotsRoomAnimator = grid->Get<Animator>();
  // These were copied from the other template, so they are destroyed and Seat makes new ones from
  // the last list.
  for (auto& bubble : std::exchange(bubbles, {})) bubble->GetObject().Destroy();
  if (!_seated.empty()) Seat(_seated);
}

// The own player first. A room without them seats nobody.
std::vector<SlotRoomController::Player> SlotRoomController::setPlayers(const std::vector<Player>& players) {
  for (auto& player : players)
    if (!localPlayer && player && player->id == GameState::user->guid) localPlayer = player;
  if (!localPlayer) return {};
  std::vector<Player> seated{localPlayer};
  // Leaves out nulls, invitations, ids of zero or below and the own player's second entry. With
  // own id 7, a list of 5, 7, 0 becomes 7, 5. Seat goes through it in this order, so the own
  // player gets a place first even if the list is too long.
  std::ranges::copy_if(players, std::back_inserter(seated), [&](auto& player) {
    return player && player->id > 0 && !player->isInvite && player->id != localPlayer->id;
  });
  for (auto& player : seated) player->taken = true;
  return seated;
}

void SlotRoomController::Seat(const std::vector<Player>& players) {
  // ChooseGrid passes _seated itself, so this can be a self-assignment, which a vector survives
  // unchanged.
  _seated = players;
  std::erase_if(bubbles, [&](auto& bubble) {
    // Invitations stay for now; they give way one by one below, when a newcomer needs the place.
    bool stays = bubble->IsInvite() ||
                 std::ranges::any_of(players, [&](auto& player) { return player->id == bubble->GetPlayerId(); });
    if (!stays) bubble->Unload();
    return !stays;
  });
  for (auto& player : players) {
    if (BubbleOf(player->id)) continue;
    // With one player and three invitations, a newcomer takes out one invitation, which leaves
    // three bubbles, and then becomes the fourth. With four players there is none to take out, and
    // the newcomer gets no bubble.
    if (bubbles.size() == MAX_PLAYERS) RemoveInviteBubble();
    if (bubbles.size() < MAX_PLAYERS) createPlayerBubble(player);
  }
  while (bubbles.size() < MAX_PLAYERS) createPlayerBubble(nullptr);
}

// Each bubble has a place of its own, so that nobody else moves when somebody comes or goes.
void SlotRoomController::createPlayerBubble(const Player& player) {
  auto places = grid->Children();
  auto isFree = [&](auto& place) {
    return std::ranges::none_of(bubbles, [&](auto& bubble) { return bubble->GetObject().IsBelow(*place); });
  };
  auto free = std::ranges::find_if(places, isFree);
  // If no place is free, the bubble goes directly under the grid.
  bubbles.push_back(Object::Copy(SlotBubbleObj, free == places.end() ? grid : *free));
  bubbles.back()->BindData(player, this);
}

void SlotRoomController::RemoveInviteBubble() {
  auto invitation = std::ranges::find_if(bubbles, [](auto& bubble) { return bubble->IsInvite(); });
  if (invitation == bubbles.end()) return;
  (*invitation)->Unload();
  bubbles.erase(invitation);
}

Ref<SlotBubble> SlotRoomController::BubbleOf(int playerId) const {
  auto found = std::ranges::find_if(
      bubbles, [=](auto& bubble) { return !bubble->IsInvite() && bubble->GetPlayerId() == playerId; });
  return found == bubbles.end() ? nullptr : *found;
}

// ---- For the bubbles

void SlotRoomController::SendAction(int receiverId, BUBBLES_ACTIONS action) {
  // Only ids above zero belong to players, as in setPlayers.
  if (receiverId <= 0) return;
  auto gesture = std::make_shared<socialBubbleSendItemReqeustResponse>();
  gesture->destUsers = {receiverId};
  gesture->action = static_cast<int>(action);
  gesture->senderId = GameState::user->guid;
  NobodyWaits unseen;
  socketProvidor::emitSocket(socketAPIcommand::SEND_ACTION_TO_USER, gesture, socketDelegateEnum::SEND_ACTION_TO_USER);
  ClientEventManager::SendEvent(action == BUBBLES_ACTIONS::LIKE   ? "Like"
                                : action == BUBBLES_ACTIONS::POKE ? "Poke"
                                                                  : "",
                                AnalyticType::Attribution | AnalyticType::AnalyticsService | AnalyticType::PushEvents);
}

void SlotRoomController::MakeRoomForPanelOf(const SlotBubble& bubble) {
  for (auto& each : bubbles) {
    if (each.Get() != &bubble) each->CloseActionPanel();
    each->closeSpeech();
  }
}

bool SlotRoomController::HasOpenPanel() const {
  return std::ranges::any_of(bubbles, [](const Ref<SlotBubble>& bubble) { return bubble && bubble->HasOpenPanel(); });
}

void SlotRoomController::UpdateBubbleClubs(const Shared<Vora::Clubs::ClubInfo>& notice) {
  if (auto own = BubbleOf(GameState::user->guid)) own->UpdateClubIcon(notice);
}

bool SlotRoomController::TakeTurnToSpeak() {
  // The ratio makes the setting count minutes: a value of 2 keeps the room silent for 120 seconds
  // after a balloon.
  std::chrono::duration<double, std::ratio<60>> interval(
      ManagerSettingsUnity::Current().SocialBubbleNotificationInterval);
  // The first request passes, since no time is stored yet. A refused one leaves the stored time
  // alone, so asking often does not lengthen the silence.
  if (LastBubbleSpeech && Clock::Utc() - *LastBubbleSpeech < interval) return false;
  LastBubbleSpeech = Clock::Utc();
  return true;
}
