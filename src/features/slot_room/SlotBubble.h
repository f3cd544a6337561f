// One place of the slot room: a player with their gestures and wins, or an invitation.
#pragma once

#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/clubs/Club.h"
#include "records/clubs/SlotRoomRecords.h"

class SlotRoomActionPanel;
class SlotRoomController;

class SlotBubble : public Component {
 public:
  using Gesture = objectLogic::BUBBLES_ACTIONS;

  // Call it once for each bubble: for the own user it adds listeners, and an invitation does not
  // clear an earlier player.
  void BindData(const Shared<objectLogic::socialBubblePlayer>& seated, const Ref<SlotRoomController>& room);
  // The object shrinks for half a second first and then destroys itself.
  void Unload();
  // True before BindData, too, since only a seated player fills the field.
  bool IsInvite() const { return !player; }
  bool IsLocalUser() const { return isMe; }
  // 0 for an invitation.
  int GetPlayerId() const { return player ? player->id : 0; }
  // With a notice, the new club is first written to the user's record and to this player; without
  // one the icon is only redrawn.
  void UpdateClubIcon(const Shared<Vora::Clubs::ClubInfo>& notice = {});

  void Like();
  void Poke();
  void ShowProfile();
  void CloseActionPanel();
  bool HasOpenPanel() const;
  void closeSpeech();

  void SendAction(Gesture action, const Ref<SlotBubble>& receiver);  // plays it
  void ShowEvent(const objectLogic::AnnouncementActions& won);
  void checkForAnnouncements();

 protected:
  void OnStart() override;

 private:
  void setPlayerImg();
  void SetLocalUserProfileImage(const SpritePtr& picture);
  void OnClickBubble();
  void Invite();
  SlotRoomActionPanel& ActionPanel();
  void removeAction(Gesture action, const Ref<SlotBubble>& receiver);
  void Announce(const objectLogic::AnnouncementActions& won);
  void showSpeechBubble(Gesture action);  // NONE: about a win
  void Speak(Gesture action);
  void OnSpeechClick();

  Ref<Button> _button, _speech;
  Ref<Image> _playerImage, _clubFrame;
  Ref<Text> _nameLabel, _speechText, _speechButtonLabel, AnnouncementFront;
  Ref<Animator> _announcement;
  SpritePtr LikeSprite, PokeSprite, UserSprite, InviteSprite;
  std::vector<SpritePtr> framesSprites;  // by club
  Vec2 panelAt{-170, 0};

  Shared<objectLogic::socialBubblePlayer> player;
  // Used by the gestures, the action panel and the balloon, so BindData has to come before them.
  Ref<SlotRoomController> controller;
  // Empty until ActionPanel() is first called; CloseActionPanel and HasOpenPanel allow for that.
  Ref<SlotRoomActionPanel> actionsPanel;
  bool isMe = false;
  std::optional<objectLogic::AnnouncementActions> _waitingAnnouncement;  // for the end of the own spin
  Gesture _answer = Gesture::NONE;                                       // what the balloon's button sends
  // Serves three steps in turn: the retry while a panel is open, the close after 4 seconds, and
  // the hiding once the leave clip has run.
  Job _speechEnd;
  BOOST_DESCRIBE_CLASS(SlotBubble, (Component), (), (),
                       (OnClickBubble, OnSpeechClick, _button, _speech, _playerImage, _clubFrame, _nameLabel,
                        _speechText, _speechButtonLabel, AnnouncementFront, _announcement, LikeSprite, PokeSprite,
                        UserSprite, InviteSprite, framesSprites, panelAt))
};
