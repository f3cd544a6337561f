// Each flower that the player opens sends a spark to the meter of a jackpot. The meter that fills first is won.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "slots/engine/popups/Picks.h"
#include "ui/PopupBase.h"

namespace UIlogic {

struct BonusGame_1143Jackpot {
  Ref<engine::Animator> Animator;
  std::string AnimationName;  // played for each spark
  Ref<Text> AmountText;
  std::vector<Ref<Object>> CircleDots;
  std::size_t litDots = 0;
  BOOST_DESCRIBE_CLASS(BonusGame_1143Jackpot, (), (Animator, AnimationName, AmountText, CircleDots), (), ())
};

class BonusGame_1143 : public PopupBase {
 public:
  void OnClick_StartPlay();
  void SelectFlower(int index);
  void DestroyPopup() override;

 private:
  static constexpr const char* _className = "BonusGame_1143";

  void OnStart() override;
  void Guarded(const char* complaint, const std::function<void()>& step);
  void selectedResult(Picks::Answer answer);
  void LockGrand();
  void StartWithData();
  void Open(int index);
  void ShotParticle(int flower, std::size_t meter);
  void LightDot(std::size_t meter);
  void GoOn();
  void showJackpot();
  void Unload();

  std::vector<BonusGame_1143Jackpot> jackpots;  // mini, minor, major, grand
  std::vector<Ref<Object>> jackpotsPoses, jackpots_TEMPLATES;
  Ref<Object> startPopup, bonusGamePopup, grandLocked;
  Ref<Image> grandImg;
  Color unQualifiedColor;
  std::vector<Ref<Image>> flowerBtn;
  std::vector<Ref<Object>> flowerOpenedObjs, shotParticlesEffect;  // by flower

  Picks::Answer response;
  bool startGame = false;      // the banner has been tapped
  bool enableButtons = false;  // the server is not being asked
  bool _isJackpotShowing = false, _isCollected = false;

  BOOST_DESCRIBE_CLASS(BonusGame_1143, (PopupBase), (OnClick_StartPlay, SelectFlower), (),
                       (jackpots, jackpotsPoses, jackpots_TEMPLATES, startPopup, bonusGamePopup, grandLocked, grandImg,
                        unQualifiedColor, flowerBtn, flowerOpenedObjs, shotParticlesEffect))
};

}  // namespace UIlogic
