/*
 * Shows one place of the slot room and plays what happens there: taps, gestures that fly to
 * another place, wins, and the balloon that offers an answer. BindData decides between an
 * invitation, another player and the own user, and most later branches go by player and isMe. A
 * gesture that reaches the own user and a win of someone else both lead to showSpeechBubble, which
 * needs a turn from the controller before Speak opens the balloon. The balloon's button then sends
 * the stored _answer.
 */
#include "features/slot_room/SlotBubble.h"

#include "core/Extensions.h"
#include "core/VoraAppBuildDataManager.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Device.h"
#include "engine/platform/OutsideServices.h"
#include "features/slot_room/SlotRoomActionPanel.h"
#include "features/slot_room/SlotRoomController.h"
#include "network/Neighbours.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "slots/engine/Slot.h"
#include "sound/GameSounds.h"

REGISTER_COMPONENT(SlotBubble);

namespace {

constexpr double StepSeconds = 0.5;  // of every motion here

void PlaySound(const std::string& name) {
  GameSounds::instance->PlaySound(SOUNDS_NAMES::other, name);
}

}  // namespace

void SlotBubble::OnStart() {
  GetPlace().SetLocalScale(0);
  Tween::Scale(GetObject(), 1, StepSeconds).Ease(Ease::OutBack);
}

void SlotBubble::Unload() {
  // No tap may start anything in the half second before the object is destroyed.
  _button->SetInteractable(false);
  Tween::Scale(GetObject(), 0, StepSeconds).OnDone([this] { GetObject().Destroy(); });
}

// ---- Who sits here

void SlotBubble::BindData(const Shared<objectLogic::socialBubblePlayer>& seated, const Ref<SlotRoomController>& room) {
  controller = room;
  // An invitation leaves player empty, which is how IsInvite and GetPlayerId recognise it, and
  // adds no listeners.
  if (!seated || seated->isInvite) {
    _nameLabel->Set("- Invite -");
    _playerImage->SetSprite(InviteSprite);
    return _clubFrame->GetObject().SetActive(false);
  }
  player = seated;
  // Must be known before the icon and the picture are set, as both choose their source by it.
  isMe = player->id == GameState::user->guid;
  UpdateClubIcon();
  setPlayerImg();
  // Only the own label contains markup. Another player's name is shown as written, even if it has
  // tags in it.
  _nameLabel->rich = isMe;
  _nameLabel->Set(isMe ? "<color=#A7FFFF>You</color>" : player->name);
  if (!isMe) return;
  Slot::OnSpinDone.Add(this, [this](auto, auto) { checkForAnnouncements(); });
  VoraEventSystem::Instance().ClubUpdated.AddListener({this, [this] { UpdateClubIcon(); }});
}

void SlotBubble::UpdateClubIcon(const Shared<Vora::Clubs::ClubInfo>& notice) {
  auto& user = *GameState::user;
  if (notice) {
    user.updateClub(*notice);
    player->club = notice->id;
  }
  // The own club is taken from the user's record and only without one from the seat. This reads
  // player unchecked, so the method is not for an invitation.
  int club = isMe && user.club ? user.club->id : player->club;
  // The club's id is the index: with five sprites, 1 to 4 have a frame, while -1, 0 and 5 hide it.
  // The list needs at least entry 0, or at() throws.
  bool hasFrame = club >= 1 && club < std::ssize(framesSprites);
  _clubFrame->SetSprite(framesSprites.at(hasFrame ? club : 0));
  _clubFrame->GetObject().SetActive(hasFrame);
}

void SlotBubble::setPlayerImg() {
  if (isMe) ProfileButton::OnChangedProfileImage.Add(this, &SlotBubble::SetLocalUserProfileImage);
  // The null makes SetLocalUserProfileImage fetch the sprite from ProfileButton::Instance, hence
  // the check that there is one.
  if (isMe && ProfileButton::Instance) return SetLocalUserProfileImage(nullptr);
  // Stands in until the picture arrives, and stays if the player has none.
  _playerImage->SetSprite(UserSprite);
  if (player->image.empty()) return;
  ProfileSpriteService::Instance().GetSprite(
      player->image, {this, [this](const SpritePtr& face) { _playerImage->SetSprite(face ? face : UserSprite); }});
}

void SlotBubble::SetLocalUserProfileImage(const SpritePtr& picture) {
  _playerImage->SetSprite(picture ? picture : ProfileButton::Instance->GetUserSprite());
}

// ---- A tap

void SlotBubble::OnClickBubble() {
  PlaySound("press");
  _button->Get<Animator>()->SetTrigger("Press");
  if (IsInvite()) return Invite();
  isMe ? ShowProfile() : ActionPanel().ToggleActionPanel();
}

void SlotBubble::Invite() {
  auto* build = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild();
  if (!build) return;
  auto& link = Device::platform == Platform::Ios ? build->AppStoreUrl : build->GooglePlayUrl;
  ShareService::Get().Share(build->ProductName,
                            "Let's spin together. Click to play " + build->ProductName + " > " + link, {}, {});
}

SlotRoomActionPanel& SlotBubble::ActionPanel() {
  // Made at the first need and then kept, so its LastLike and LastPoke survive each closing.
  if (!actionsPanel) {
    actionsPanel = Object::Copy(controller->GetSlotsRoomActionPanelTemplate(), GetObject());
    actionsPanel->GetPlace().SetLocalPosition(panelAt);
    actionsPanel->SetController(controller);
  }
  return *actionsPanel;
}

void SlotBubble::CloseActionPanel() {
  if (actionsPanel) actionsPanel->Close();
}

bool SlotBubble::HasOpenPanel() const {
  return actionsPanel && actionsPanel->IsOpen();
}

void SlotBubble::ShowProfile() {
  ProfileButton::Instance->OnProfileClick(isMe ? ProfileButton::OwnProfile : player->id);
}

void SlotBubble::Like() {
  SlotRoomController::SendAction(GetPlayerId(), Gesture::LIKE);
  // An answer from the balloon may come before the panel was ever opened. ActionPanel() makes it
  // then, so that the pause for likes counts from this one as well.
  ActionPanel().LastLike = Clock::Utc();
  _speech->SetInteractable(false);
}

void SlotBubble::Poke() {
  SlotRoomController::SendAction(GetPlayerId(), Gesture::POKE);
  ActionPanel().LastPoke = Clock::Utc();
}

// ---- Gestures

void SlotBubble::SendAction(Gesture action, const Ref<SlotBubble>& receiver) try {
  auto picture = Object::Make("Gesture", controller->GetObject());
  picture->place.MakeRect();
  auto image = picture->Add<Image>();
  // The picture flies across other places and must not catch their taps.
  image->takesTouches = false;
  image->SetSprite(action == Gesture::LIKE ? LikeSprite : PokeSprite);
  image->SetNativeSize();
  picture->place.SetWorldPosition(GetPlace().WorldPosition());
  picture->place.SetLocalScale(0);
  // Half a second each to grow, to fly and to shrink, 1.5 in all. removeAction runs on arrival,
  // before the shrinking.
  Sequence(picture)
      .Append(Tween::Scale(picture, 1, StepSeconds).Ease(Ease::OutBack))
      .Append(Tween::MoveWorld(picture, receiver->GetPlace().WorldPosition(), StepSeconds))
      .Call({this, [=, this] { removeAction(action, receiver); }})
      .Append(Tween::Scale(picture, 0, StepSeconds).Ease(Ease::InBack))
      .OnDone([picture] { picture->Destroy(); });
} catch (const std::exception& failure) {
  log::Warning(std::string("Error sending action to bubble, ex: ") + failure.what());
}

void SlotBubble::removeAction(Gesture action, const Ref<SlotBubble>& receiver) {
  // The receiver may have left during the flight.
  if (!receiver) return;
  PlaySound(action == Gesture::LIKE ? "like" : "poke");
  if (action == Gesture::POKE) Tween::PunchScale(receiver->GetObject(), {0.2f, 0.2f}, 4, 3, 1).Delay(StepSeconds);
  // The balloon rises at the sender's place, and only when someone else has reached the own user,
  // who can then answer.
  if (receiver->isMe && !isMe) showSpeechBubble(action);
}

// ---- Wins

void SlotBubble::ShowEvent(const objectLogic::AnnouncementActions& won) {
  if (!Slot::instance) return;
  // The own win would give the result away while the reels still turn, so it waits for OnSpinDone.
  // A newer win replaces one that is waiting.
  if (isMe && neighbours::areReelsTurning())
    _waitingAnnouncement = won;
  else
    Announce(won);
}

void SlotBubble::checkForAnnouncements() {
  // Taking the win out makes sure that the next spin does not announce it again.
  if (auto won = std::exchange(_waitingAnnouncement, {})) Announce(*won);
}

void SlotBubble::Announce(const objectLogic::AnnouncementActions& won) try {
  // One label only, and the first match wins: a big win with free spins reads BIG WIN.
  AnnouncementFront->Set(won.BigWin           ? "BIG\nWIN"
                         : won.BonusGameWin   ? "BONUS\nGAME"
                         : won.FreeSpinsWin   ? "FREE\nSPINS"
                         : won.FiveOfAKindWin ? "5 OF\nA KIND"
                                              : "");
  _announcement->SetTrigger("Announcement");
  After(_announcement->ClipLength("SlotsRoom_Announcement_On"), this, [this] { AnnouncementFront->Set(""); });
  if (!isMe) showSpeechBubble(Gesture::NONE);
} catch (const std::exception& failure) {
  log::Error(std::string("Error Show event bubble - ex: ") + failure.what());
}

// ---- The balloon

void SlotBubble::showSpeechBubble(Gesture action) {
  if (controller && controller->TakeTurnToSpeak()) Speak(action);
}

// An open panel lies where it would come.
void SlotBubble::Speak(Gesture action) try {
  using Room = SlotRoomController;
  if (controller->HasOpenPanel()) {
    // Looks again every half second until no panel is open. It calls Speak and not
    // showSpeechBubble, because the turn has already been taken.
    _speechEnd = After(0.5, this, [this, action] { Speak(action); });
    return;
  }
  bool isPoke = action == Gesture::POKE, isLike = action == Gesture::LIKE;
  // A poke is answered with a poke, a like and a win (NONE) with a like.
  _answer = isPoke ? Gesture::POKE : Gesture::LIKE;
  _speechText->Set(CollectionExtensions::Random(isPoke   ? Room::POKE_TEXTS
                                                : isLike ? Room::LIKE_TEXTS
                                                         : Room::ANNOUNCEMENTS_TEXTS));
  _speechButtonLabel->Set(isPoke ? Room::POKE_BACK_TEXT : isLike ? Room::LIKE_BACK_TEXT : Room::ANNOUNCEMENT_BTN_TEXT);
  _speech->GetObject().SetActive(true);
  _speech->SetInteractable(true);
  _speech->Get<Animator>()->SetTrigger("Start");
  PlaySound("message");
  // A close planned for an earlier balloon would cut the 4 seconds of this one short.
  _speechEnd.Kill();
  _speechEnd = After(4, this, {this, &SlotBubble::closeSpeech});
} catch (const std::exception& failure) {
  log::Warning(std::string("Error showing speech bubble, ex: ") + failure.what());
}

void SlotBubble::closeSpeech() {
  if (!_speech->GetObject().IsActive()) return;
  auto animator = _speech->Get<Animator>();
  animator->SetTrigger("End");
  _speechEnd.Kill();
  _speechEnd = After(animator->ClipLength("Leave"), this, [this] { _speech->GetObject().SetActive(false); });
}

void SlotBubble::OnSpeechClick() {
  PlaySound("press");
  closeSpeech();
  // Emptied as it is read: a second tap while the balloon is leaving sends nothing.
  auto answer = std::exchange(_answer, Gesture::NONE);
  if (answer == Gesture::LIKE) Like();
  if (answer == Gesture::POKE) Poke();
}
