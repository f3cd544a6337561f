// The jackpot banners on the tiles, and the one counter that keeps them all running.
#pragma once

#include "core/Names.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"

class LobbySlotIcon;
namespace objectLogic {
struct JackpotLobby;
struct Slot;
}  // namespace objectLogic

class LobbyJackpotObject : public Component {
 public:
  void SetJackpot(std::int64_t amount);
  void SetCustomJackpotImage(const std::string& address);

 protected:
  void OnCreated() override;

 private:
  void Show();
  void OnCount(int ticks);

  Ref<Text> _label;
  std::int64_t _currentJackpot = 0;

  BOOST_DESCRIBE_CLASS(LobbyJackpotObject, (Component), (), (), ())
};

// Banners that were made for particular machines.
class LobbyJackpotsSO : public Component {
 public:
  struct LobbyJackpot {
    std::string GameID;
    Ref<LobbyJackpotObject> JackpotPrefab;
    BOOST_DESCRIBE_CLASS(LobbyJackpot, (), (GameID, JackpotPrefab), (), ())
  };
  std::vector<LobbyJackpot> LobbySlotJackpots;

  BOOST_DESCRIBE_CLASS(LobbyJackpotsSO, (Component), (LobbySlotJackpots), (), ())
};

class LobbyJackpotsManager : public Component {
 public:
  static inline Event<int> JackpotCountUpdate;  // the ticks so far
  static int Ticks() { return _counter; }

  Ref<LobbyJackpotObject> SetJackpotBanner(const objectLogic::Slot& entry,
                                           LobbySlotIcon& tile);  // none: it has no jackpot
  void StartCounting();

  static std::int64_t AmountByRules(const objectLogic::JackpotLobby& rules, std::int64_t defaultBet);

 protected:
  void OnDestroyed() override { _counting.Kill(); }

 private:
  Ref<LobbyJackpotObject> PersonalBanner(const objectLogic::Slot& entry, LobbySlotIcon& tile);
  Ref<LobbyJackpotObject> BannerOfType(int type, std::int64_t amount, LobbySlotIcon& tile);
  void JackpotCount();

  std::vector<Ref<LobbyJackpotObject>> JackpotsObjectsArray;  // templates, by the type of jackpot
  Ref<LobbyJackpotsSO> _lobbyJackpotsDataSO;
  static inline int _counter = 0;
  Job _counting;

  BOOST_DESCRIBE_CLASS(LobbyJackpotsManager, (Component), (), (), (JackpotsObjectsArray, _lobbyJackpotsDataSO))
};
