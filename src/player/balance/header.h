// The top bar, which stays over the lobby and over every machine: the coins, the level, and the way home. It is the
// only writer of the stored balance; features report a new one with SetVoraCoinsCommand.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Routine.h"
#include "engine/records/Shared.h"

class PickUpObject;
namespace engine {
class Button;
class Particles;
class Text;
}  // namespace engine
namespace objectLogic {
struct Balance;
struct LevelInfo;
struct ScriptedSpin;
struct UserLevel;
}  // namespace objectLogic

namespace UIlogic {

class HeaderCoinBalance;
class HeaderVipPointsBalance;
class LevelUp;

class header : public Component {
 public:
  static constexpr int DEFAULT_TOP_BAR_LAYER = 2;
  static inline Ref<header> instance;

  // ---- What features listen to ----
  static inline Event<> OnBalance;                                        // it shows another one
  static inline Event<std::int64_t, std::int64_t> VoraCoinsValueChanged;  // before, and now, while numbers can hold it
  static inline Event<> OnOutOfCoins;                                     // a machine has refused a bet
  static inline Event<> OnFilled;                                         // with the player of a login
  static inline Event<> OnUpdateLevel;
  static inline Event<const Shared<objectLogic::LevelInfo>&> OnLevelUp;
  static inline Event<> OnUpdateMessagesEvent;  // the inbox has new ones
  static inline Event<bool> OnClickReturnedToLobbyBtn;

  // ---- The balance. It is stored also where no top bar is there to show it. ----
  static void UpdateVoraCoins(std::int64_t total);
  static void UpdateVoraCoins(const std::string& total);                          // one that has outgrown the number
  static void VoraCoinsChangeEvent(std::int64_t total, const std::string& text);  // after a purchase
  static void UpdateVoraCoinsDelta(std::int64_t change);
  static void ShowBalance();  // as the ledger has it
  static Decimal StoredBalance();
  static void CheckCoinsStatus();
  Ref<HeaderCoinBalance> CoinBalanceUI() const { return _coinBalanceHeader; }
  Ref<HeaderVipPointsBalance> VipPointsBalanceUI() const { return _vipPointsBalanceHeader; }
  Ref<Object> GetVoraCoinTr() const { return coinIcon; }
  Ref<Object> FlightsCanvas() const { return flights; }  // over all pop-ups

  // ---- The level ----
  void UpdateLevel(const Shared<objectLogic::UserLevel>& level);
  void UpdateLevelFill(float share);
  void ShowLevelUp(bool withoutVisual = false);

  // ---- Buttons ----
  void SetButtons(const std::string& unlockedUI = {});
  void SetReturnToLobby(bool reload);
  void ReturnToLobby(bool reload);
  void SetActiveHomeButton(bool isActive);
  void KeepHomeButton(bool isKept);  // closed for a moment, whatever else allows it
  void OpenSale();

  // ---- Where it is drawn ----
  void ChangeLayer(const std::string& layer, int order) { ChangeTopBarLayer(layer, order); }
  void ResetTopBarLayer() { ChangeTopBarLayer("UI", DEFAULT_TOP_BAR_LAYER); }
  std::string GetCurrentLayerName() const;
  void RemoveFromTopBarObjects(const Ref<Object>& object) { std::erase(topBarObjects, object); }

  // ---- For machines and features ----
  void SetMaxBetSaga(bool isActive);
  void SetScriptedScripts(const std::vector<objectLogic::ScriptedSpin>& spins);
  // Without a picture coins fly, and without a target to the balance.
  void CreatePickUpObject(const Ref<Object>& start, const SpritePtr& sprite, const Ref<Object>& target, int count,
                          bool rotate);
  void UpdateIsValidForDrop(bool isValid) { global_validForDrop = isValid; }
  bool ValidForDropClub() const { return !global_validForDrop; }
  UtcTime LeaderBoardTimeExpiration{};  // when the champions' day ends

 protected:
  void OnCreated() override;
  void OnStart() override;

 private:
  static void TakeTotal(std::int64_t total);
  static void TakeText(const objectLogic::Balance& total);
  void userReLogin();
  Routine setUserOnHeader();
  void ShowCoins(std::int64_t previous, std::int64_t total);
  void ShowLevelNumber(int level);

  void OpenSettings();
  void ShowXPTooltip();
  void OnMovedScene();
  void HandleSceneChange() { ResetTopBarLayer(); }
  void HandleSceneChangeFailed() { ReturnToLobby(true); }
  void ChangeTopBarLayer(const std::string& layer, int order);
  Ref<PickUpObject> getPickUpObject();

  Ref<HeaderCoinBalance> _coinBalanceHeader;
  Ref<HeaderVipPointsBalance> _vipPointsBalanceHeader;
  Ref<Object> coinIcon, flights;
  Ref<Text> levelNumber;
  Ref<Image> levelFill;
  Ref<Object> levelFillEdge, XPTooltip;
  Ref<Particles> XPParticles;
  Ref<UIlogic::LevelUp> LevelUp;
  Ref<Button> SettingsButton, XPButton, CoinStoreButton, HotSaleButton, CoinsBalanceClickableArea, _backButton;
  std::string SettingsPrefab;
  SpritePtr _homeButtonSprite, _returnButtonSprite;
  std::vector<Ref<Object>> topBarObjects;  // they follow the bar from layer to layer

  Tween voraCoinsTween, _fillTween, xpTooltipSequence;
  Routine _fill;
  int _latestLevelNum = 0;
  bool global_validForDrop = false;
  bool _isHomeAllowed = true, _isHomeKept = false;
  std::vector<Ref<PickUpObject>> pickUpObjectsList;
  Ref<Object> PickUpGameObject;
  BOOST_DESCRIBE_CLASS(header, (Component), (), (),
                       (_coinBalanceHeader, _vipPointsBalanceHeader, coinIcon, flights, levelNumber, levelFill,
                        levelFillEdge, XPTooltip, XPParticles, LevelUp, SettingsButton, XPButton, CoinStoreButton,
                        HotSaleButton, CoinsBalanceClickableArea, _backButton, SettingsPrefab, _homeButtonSprite,
                        _returnButtonSprite, topBarObjects))
};

}  // namespace UIlogic

using UIlogic::header;
