// One cell of a reel: lit or dark, and dancing in one of eight ways when it pays.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "slots/engine/SlotKitData.h"

class Slot;
namespace objectLogic {
struct Position;
}

class SlotSymbol : public Designed {
 public:
  static constexpr const char* PLAY_WIN = "playwin";
  static constexpr const char* COLLECTIBLE_TAG = "SlotHuntCollectible";  // rides on a symbol, and keeps its own order

  int symbolIndex = 0;
  SymbolAnimationType animType = SymbolAnimationType::anim;
  float showWinTime = 0;  // when it has won a feature, it dances so long; 0: until its clip calls SpecialSymbolAnimEnd
  std::string audioName;
  bool StopAnimOnSpin = false;
  Ref<SpriteRenderer> layerSprite;
  Ref<Object> ChildObject;  // the wild that lies over it after ConvertToWild
  bool increaseOrder = false;
  int MaxAmountOnTextAmount = 999'999;

  Color onColor, offColor{0.5f, 0.5f, 0.5f, 1};
  bool isColorOff = false;  // dark, but for its dance
  bool ignoreTintColorForAmountText = false, ignoreTintColorForSprite = false, isIgnoreTintDuringBonus = false;
  bool _tintChildObject = true;
  std::vector<Ref<SpriteRenderer>> TintChildes;

  bool isWild = false, isSticky = false, isLong = false, isEmpty = false, isLinkedFeatureSymbol = false;
  bool linked = false, perReelFrequency = false;
  LinkPosition linkPosition{};
  int clampPerReel = 0, clampTotal = 0, reelIndex = 0;

  int rowIndex = -1, colIndex = 0;  // in the result, from 0; row -1: it only scrolls by
  bool IsFirstAnim = false, IsWildConverted = false, blockAnimationController = false;

  void AnimateSymbol(bool isLast, bool isSpecial, bool noWinFrame, const std::string& animation = PLAY_WIN);
  void AnimateOnlyWinFrame();
  void StopSymbolAnimation();
  void SpecialSymbolAnimEnd();
  void DoScaleInOutEffect(float seconds, int repeats, bool convertToWild);
  void ConvertToWild(bool convert, bool animationState);

  void Tint(bool isActive);  // true lights it
  void TintSymbol();
  void RemoveTintAndSetAnimationController(bool state);
  void TurnOnThisSymbolAndOffTheRest();
  void increaseSortingOrder();

  void OnBecameVisible();  // it has its cell: shows the amount that belongs there
  void SetAmount(std::int64_t coins, bool includeHidden = false);
  void SetText(const std::string& text, bool includeHidden = false);

  objectLogic::Position GetSymbolPosition() const;  // row 0 is the top of the window
  int GetSymbolReelIndex() const;                   // from 0; -1 when it is on no reel
  SpritePtr GetSprite() const { return awakeSprite; }
  Ref<SpriteRenderer> GetSpriteRenderer() const { return Get<SpriteRenderer>(); }

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnStart() override;

 private:
  struct Order {
    Ref<Graphic> graphic;
    int atRest = 0;
  };

  void Play(const std::string& animation);
  void Trigger(const std::string& animation);
  void Throb(const Ref<Object>& object, Vec2 to, double seconds, int loops);
  void Blink();
  void ResetAnimator();
  void Paint(bool isLit);
  void LightForDance();
  void ShowWinFrame();
  void ReturnWinFrame();
  void RaiseAboveLines();
  void LowerAgain();

  Ref<Slot> slot;
  Ref<SpriteRenderer> symbolSprite, childSymbol;
  SpritePtr awakeSprite;
  Vec2 _startScale{1, 1};
  Ref<Text> amount;
  Ref<Animator> animator, thisObjAnim;
  Ref<Object> winbox;
  Tween tween, tintSequence;
  Job _specialEnd;
  std::vector<Order> _raised;
  bool _isPlaying = false, _isAnimating = false, isLastAnimatedSymbolOnLine = false;
  bool _isLit = true, _isLitForDance = false;

  BOOST_DESCRIBE_CLASS(SlotSymbol, (Designed),
                       (symbolIndex, animType, showWinTime, audioName, StopAnimOnSpin, layerSprite, ChildObject,
                        increaseOrder, MaxAmountOnTextAmount, onColor, offColor, isColorOff,
                        ignoreTintColorForAmountText, ignoreTintColorForSprite, isIgnoreTintDuringBonus,
                        _tintChildObject, TintChildes, isWild, isSticky, isLong, isEmpty, isLinkedFeatureSymbol, linked,
                        perReelFrequency, linkPosition, clampPerReel, clampTotal, reelIndex, rowIndex, colIndex,
                        SpecialSymbolAnimEnd, StopSymbolAnimation, TintSymbol, TurnOnThisSymbolAndOffTheRest),
                       (), ())
};
