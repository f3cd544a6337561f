// The room of up to four players beside a machine: joins it, seats who is in it, and hands on what they do.
#pragma once

#include "core/VoraMonoton.h"
#include "records/clubs/Club.h"
#include "records/clubs/SlotRoomRecords.h"

class SlotBubble;
class SlotRoomActionPanel;
namespace objectLogic {
struct SocketAPIerror;
}

class SlotRoomController : public VoraMonoton<SlotRoomController> {
 public:
  static constexpr size_t MAX_PLAYERS = 4;
  static constexpr const char *ANNOUNCEMENT_BTN_TEXT = "Like", *LIKE_BACK_TEXT = "LIKE back!",
                              *POKE_BACK_TEXT = "Poke back!";
  static inline const std::vector<std::string> ANNOUNCEMENTS_TEXTS{"Yeah!", "Woohoo!", "Wow!", "Awesome!"},
      LIKE_TEXTS{"Like! :)", "Thumbs up!", "Great!"}, POKE_TEXTS{"Hi! :)", "Hello!"};

  static void SendAction(int receiverId,
                         objectLogic::BUBBLES_ACTIONS action);  // it is played when the server tells of it
  void MakeRoomForPanelOf(const SlotBubble& bubble);            // other panels and all balloons go
  bool HasOpenPanel() const;
  void UpdateBubbleClubs(const Shared<Vora::Clubs::ClubInfo>& notice);
  bool TakeTurnToSpeak();  // one balloon in the server's interval, for the whole room
  Ref<SlotRoomActionPanel> GetSlotsRoomActionPanelTemplate() const { return ActionPanelTemplate; }
  void ShowPlayers(bool areShown) { grid->SetActive(areShown); }  // they share their place with the pet

 protected:
  void OnStart() override;

 private:
  using Record = std::shared_ptr<convertableObjects>;
  using Error = std::shared_ptr<objectLogic::SocketAPIerror>;
  using Player = Shared<objectLogic::socialBubblePlayer>;
  static constexpr const char* SPIN = "Spin";

  void Join();
  void joinSocialBubbleStatus(Record record, Error error);
  void updateSocialBubbles(Record record, Error error);
  void showAction(Record record, Error error);
  void showAnnouncement(Record record, Error error);

  void ChooseGrid();  // by the screen's shape
  std::vector<Player> setPlayers(const std::vector<Player>& players);
  void Seat(const std::vector<Player>& players);
  void createPlayerBubble(const Player& player);  // none: an invitation
  void RemoveInviteBubble();
  Ref<SlotBubble> BubbleOf(int playerId) const;

  Ref<SlotBubble> SlotBubbleObj, _tabletBubble;
  Ref<SlotRoomActionPanel> ActionPanelTemplate, _tabletPanel;
  Ref<Object> grid, _tabletGrid;

  Ref<Animator> SlotsRoomAnimator;
  std::vector<Ref<SlotBubble>> bubbles;
  std::vector<Player> _seated;
  bool _isInRow = false;  // above a tablet's machine
  std::optional<UtcTime> LastBubbleSpeech;
  Player localPlayer;
  std::string roomKey;
  BOOST_DESCRIBE_CLASS(SlotRoomController, (Component), (), (),
                       (SlotBubbleObj, _tabletBubble, ActionPanelTemplate, _tabletPanel, grid, _tabletGrid))
};
