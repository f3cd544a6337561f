/*
 * Receives single and grouped messages from the socket and passes both to one routine, which adds
 * those not yet known to the user's list, has the header updated and may open the inbox. A single
 * message opens it only in the lobby, a group in a machine as well.
 */
#include "lobby/top_bar/HeaderInbox.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/inbox/InboxCommands.h"
#include "network/socketProvidor.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/inbox/MessageLists.h"
#include "records/prizes/AvailablePrizes.h"

REGISTER_COMPONENT(HeaderInbox);

namespace {

// In a machine it waits for its turn.
void OpenInbox() {
  Features::NewInbox::OpenInbox(!ShownScene::IsSlot(), false);
}

}  // namespace

void HeaderInbox::OnStart() {
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_DIRECT_MESSAGE) = {this, &HeaderInbox::sendDirectMessage};
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_MULTI_MESSAGES) = {this, &HeaderInbox::sendMultiMessage};
}

// Who sits at a machine finds it on the lobby's badge.
void HeaderInbox::sendDirectMessage(Push push, Error error) {
  if (error) return log::Error(error->msg);
  auto message = std::dynamic_pointer_cast<objectLogic::Message>(push);
  if (message) Start(this, AddMsgToInbox({message}, ShownScene::IsLobby()));
}

void HeaderInbox::sendMultiMessage(Push push, Error error) {
  if (error) return log::Error(error->msg);
  auto list = std::dynamic_pointer_cast<objectLogic::MultiMessageResponse>(push);
  if (!list || list->messageArray.empty()) return;
  Start(this, AddMsgToInbox(list->messageArray));
  auto isCoinBag = [](auto& each) { return each && each->giftType == AvailablePrizes::COINSMULTI; };
  // A coin bag opens the inbox whatever the tutorial's state, which the routine above does heed.
  if (std::ranges::any_of(list->messageArray, isCoinBag)) OpenInbox();
}

Routine HeaderInbox::AddMsgToInbox(std::vector<Shared<objectLogic::Message>> messages, bool opensInbox) {
  // A push can come before the user's record is there; the messages wait in the routine's own
  // copy.
  if (!GameState::user) co_await Until([] { return GameState::user != nullptr; });
  auto& known = GameState::user->messages;  // an inbox that was fetched meanwhile has brought it already
  for (auto& message : messages)
    if (message && std::ranges::none_of(known, [&](auto& each) { return each && each->id == message->id; }))
      GameState::user->AddMessage(message);
  // Told once, after the whole group has been gone through.
  header::OnUpdateMessagesEvent();
  // Until the first tutorial is finished the messages are only stored.
  if (opensInbox && Preferences::GetInt(ConstPlayerPrefs::FINISHED_TUTORIAL_FIRST_TIME) == 1) OpenInbox();
}
