// How a feature takes part in what the server lets pop up. In its Plug:
//
//   ServerPopups::SetKind<RewardPopupObject>(PopupKind::rewardPopup, [](auto reward) { ... open it ... });
//   ServerPopups::SetLobbyStep(LobbyStep::Pets, [] { New<PetsStartUpCommand>()->Execute(); });
#pragma once

#include "records/sales/PopupObject.h"

using PopupKind = objectLogic::PopupType;

// What is looked after, in this order, when the player has reached the lobby and the server's pop-ups are queued.
BOOST_DEFINE_ENUM_CLASS(LobbyStep, WheelOfFortune, WheelOfPayments, MystBox, PunchCard, PendingEnvelopes,
                        DailyFortuneWheel,  // only while the player's switch is on
                        PlatinumClub, MiniGame, Maze, ShowPopups, ForgetChampionOfTheDay, Pets, Quests, DynamicVideo)

class ServerPopups {
 public:
  // The record that pop-ups of this kind hold, and how one opens in the lobby.
  template <class Record>
  static void SetKind(PopupKind kind, std::function<void(Shared<Record>)> open) {
    SetKind(
        kind, [](const std::string& json) { return objectLogic::convertFromJSON<Record>(json); },
        [open](const objectLogic::PopupObject& envelope) {
          if (auto record = envelope.As<Record>()) open(record);
        });
  }
  static void SetRawKind(PopupKind kind, std::function<void(const Json& content)> open);  // one without a record
  static void SetLobbyStep(LobbyStep step, std::function<void()> run);

  // Gives the envelope its typed record, if its kind has one. False when the content is no such record.
  static bool Convert(objectLogic::PopupObject& envelope);
  static void Open(objectLogic::PopupObject& envelope);
  static void RunLobbyStep(LobbyStep step);  // a failure is logged, and harms no other step

  static std::vector<PopupKind> KindsWithoutOpener();
  static std::vector<LobbyStep> StepsWithoutFeature();

 private:
  using Reader = std::function<std::shared_ptr<convertableObjects>(const std::string& json)>;
  using Opener = std::function<void(const objectLogic::PopupObject&)>;
  struct Kind {
    Reader read;
    Opener open;
  };
  static void SetKind(PopupKind kind, Reader read, Opener open);

  static inline std::map<PopupKind, Kind> _kinds;
  static inline std::map<LobbyStep, std::function<void()>> _steps;
};
