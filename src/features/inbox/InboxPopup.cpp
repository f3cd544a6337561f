/*
 * Runs the inbox popup, the prizes that reach it while it is open, and a separate popup for one
 * private message. initPopup shares the messages with the player, hands each tab its part of the
 * answer, selects the updates tab and only then subscribes to the events that close it. As a prize
 * handler, InboxPopup accepts chosen envelopes and support rewards through CanHandle and passes
 * them on in Handle. The private message goes through HtmlDecode before it is shown.
 */
#include "features/inbox/InboxPopup.h"

#include <boost/locale/encoding_utf.hpp>
#include <charconv>

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "features/inbox/GiftsScreen.h"
#include "features/inbox/InboxCommands.h"
#include "features/inbox/SupportScreen.h"
#include "features/inbox/UpdatesScreen.h"
#include "features/notifications/InviteFriendsService.h"
#include "features/notifications/InviteFriends_Parent.h"
#include "kit/AskUntilAnswered.h"
#include "kit/Tabs.h"
#include "player/adverts/VoraAdsService.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/albums/StampsEnvelope.h"
#include "records/design/ManagerSettingsUnity.h"
#include "records/player/PlayerSwitches.h"
#include "records/prizes/AvailablePrizes.h"
#include "ui/AutoSpin.h"

namespace Features::NewInbox {

REGISTER_COMPONENT(InboxPopup);
REGISTER_COMPONENT(InboxTabNotificationsView);

void InboxTabNotificationsView::SetNotification(int count) {
  SetGeneralNotification(count > 0);
  _counterText->Set(Format("{0}", count));
}

bool IsMessageAnnouncement(const std::string& couponSource) {
  auto& settings = objectLogic::ManagerSettingsUnity::Current().inboxSettings;
  // Without inbox settings no source counts as an announcement.
  return settings && std::ranges::count(settings->couponSources, couponSource) > 0;
}

void InboxPopup::initPopup(const AnyData& data) {
  auto inbox = data.As<GetInboxResponseData>();
  if (!inbox) return DestroyPopup();
  try {
    // inboxData can be read unchecked here because OpenNewInboxCommand::OnData refuses an answer
    // without it.
    ShareMessages(*inbox->inboxData);
    GetInChildren<UpdatesScreen>(true)->Init(inbox->inboxData);
    GetInChildren<SupportScreen>(true)->Init(inbox->inboxData);
    GetInChildren<GiftsScreen>(true)->Init(inbox->friendsAndGifts);
    InitInviteScreen();
    OpenScreenByIndex(Updates);
    // Comes after the screens are filled, so an exception in one of them leaves none of these
    // subscriptions behind.
    Subscribe();
    Get<Animator>()->SetTrigger(START);
    LeaveByItself(*this, {this, &InboxPopup::EndPopup});  // a letter may open it
  } catch (const std::exception& error) {
    log::Error("{0}: An Exception Was Thrown On initPopup(), Ex: {1}", "InboxPopup", ExceptionText(error));
    DestroyPopup();
  }
}

// Shows one of three objects: the old invite screen when the switch is off or the switches are
// missing, otherwise the waiting sign until the answer arrives, then the new screen. The request
// repeats on failure, so the waiting sign stays up until then.
void InboxPopup::InitInviteScreen() {
  using namespace InviteFriendRewards;
  auto& switches = GameState::user->enableBySwitch;
  bool hasRewards = switches && switches->inviteFriendsRewards;
  oldInviteFriendsParent->SetActive(!hasRewards);
  inviteFriendsParent->SetActive(false);
  inviteWaits->SetActive(hasRewards);
  if (!hasRewards) return;
  Action<InviteAnswer> show(this, [this](InviteAnswer answer) {
    inviteFriendsParent->SetActive(true);
    inviteWaits->SetActive(false);
    auto view = inviteFriendsParent->Get<InviteFriends_Parent>();
    view->Init(answer);
    view->TogglePopupMode(false);
  });
  AskUntilAnswered(
      {this, [show](Action<> onFailed) { InviteFriendsService::Instance().SendGetRequest(show, onFailed); }});
}

void InboxPopup::Subscribe() {
  PrizeMessageService::Instance().SubscribeForMessages(this);
  // Collected prizes close the popup with its outro, while the end of an advert, watched or
  // failed, and a change of scene destroy it directly.
  VoraEventSystem::Instance().ZendeskMessagePrizesCollectedEvent.AddListener({this, &InboxPopup::EndPopup});
  VoraAdsService::Instance().ViewingAdCompleted.Add(this, &InboxPopup::DestroyPopup);
  VoraAdsService::Instance().ViewingAdFailed.Add(this, &InboxPopup::DestroyPopup);
  ShownScene::MovedScene.Add(this, [this](auto&) { DestroyPopup(); });  // a prize may lead into a machine
}

void InboxPopup::OpenScreenByIndex(int index) {
  _tabs->Select(index);
}

void InboxPopup::EndPopup() {
  DestroyAfterOutro(Get<Animator>(), "Inbox_Out");
}

// An envelope is taken only when its coupon source is listed in the inbox settings; a support
// reward is taken whatever its gift type.
bool InboxPopup::CanHandle(const PrizeMessage& message) {
  bool isEnvelope =
      message->giftType == AvailablePrizes::ENVELOPE || message->giftType == AvailablePrizes::ENVELOPE_PACKAGE;
  return (isEnvelope && IsMessageAnnouncement(message->couponSource)) ||
         message->couponSource == "zendeskCommentReward";
}

void InboxPopup::Handle(const PrizeMessage& message) {
  // Must come before the message is handed back to the service. The source "zendeskCommentReward"
  // becomes "zendeskCommentReward_handled", which CanHandle no longer matches, so the message does
  // not return here in a loop.
  message->couponSource += "_handled";
  if (message->giftType == AvailablePrizes::ENVELOPE && !message->EnvelopeData) return;
  PrizeMessageService::ShowEnvelopeBy(message, SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
  PrizeMessageService::Instance().HandleExternalMessage(message);
}

}  // namespace Features::NewInbox

namespace UIlogic {

REGISTER_COMPONENT(PrivateMessagePopup);

namespace {

// What stands between "&" and ";". 0: it names no letter.
char32_t LetterOfEntity(std::string_view name) {
  // Names are compared exactly, so "amp" is found but "AMP" is not.
  constexpr std::pair<std::string_view, char32_t> Named[] = {
      {"lt", '<'},     {"gt", '>'},     {"quot", '"'},   {"apos", '\''},  {"amp", '&'},    {"nbsp", U'\u00a0'},
      {"euro", U'€'},  {"pound", U'£'}, {"copy", U'©'},  {"reg", U'®'},   {"trade", U'™'}, {"hellip", U'…'},
      {"ndash", U'–'}, {"mdash", U'—'}, {"lsquo", U'‘'}, {"rsquo", U'’'}, {"ldquo", U'“'}, {"rdquo", U'”'}};
  for (auto [entity, letter] : Named)
    if (name == entity) return letter;
  if (!name.starts_with('#')) return 0;
  bool isHex = name.starts_with("#x") || name.starts_with("#X");
  std::uint32_t code = 0;
  auto end = name.data() + name.size();
  // The number counts only if it is read to the very end: "#65" and "#x41" both give the letter A,
  // while "#12a" stops at the "a" and gives 0. A bare "#" or a number too big for 32 bits leaves
  // code at its initial 0, so it names no letter either.
  return std::from_chars(name.data() + (isHex ? 2 : 1), end, code, isHex ? 16 : 10).ptr == end ? code : 0;
}

std::string HtmlDecode(std::string text) {
  // Stepping past each "&" keeps a decoded one from being read again: "&amp;lt;" becomes "&lt;"
  // and stays so. An unknown name is left as it stands and the search goes on just behind its "&",
  // so in "a & b &lt; c" the second one is still decoded.
  for (size_t begin = 0; (begin = text.find('&', begin)) != text.npos; ++begin) {
    size_t end = text.find(';', begin);
    // With no ";" after this "&", there is none after a later one either, so the search can stop.
    if (end == text.npos) break;
    if (char32_t letter = LetterOfEntity(std::string_view(text).substr(begin + 1, end - begin - 1)))
      text.replace(begin, end - begin + 1, boost::locale::conv::utf_to_utf<char>(&letter, &letter + 1));
  }
  return text;
}

}  // namespace

void PrivateMessagePopup::initPopup(const AnyData& data) {
  try {
    // Data of another type or none leaves the text as it was and the popup open; only an exception
    // closes it.
    if (auto message = data.As<objectLogic::Message>()) MessageText->Set(HtmlDecode(message->mobileDesc));
  } catch (const std::exception& error) {
    log::Error(std::string("error on opening a private message, ex: ") + error.what());
    DestroyPopup();
  }
}

void PrivateMessagePopup::OnClose() {
  // OnExit waits for the end of the move, so the popup remains until its background has slid away.
  Tween::MoveLocalBy(MessageBg, {0, 1050}, 0.3).OnDone({this, &PrivateMessagePopup::OnExit});
}

}  // namespace UIlogic
