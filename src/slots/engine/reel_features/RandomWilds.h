// Wilds that drop onto the turning reels. The reels wait for them, and then stop with a wild beneath each.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "slots/engine/SlotState.h"

namespace objectLogic {
struct Position;
}

// Several, one after the other: first the big ones.
class RandomWilds : public Designed {
 public:
  float DelayBetweenSymbols = 0.6f;
  Ref<Graphic> PreAnimBg;     // darkens the reels meanwhile
  Ref<Object> PreAnimSprite;  // a figure that flies in beforehand
  Vec2 PreAnimFromPoint, PreAnimToPoint;
  Ref<Object> SymbolPreAnim, BigSymbolPreAnim;        // where the next one will be
  Ref<Object> RandomWildSymbol, BigRandomWildSymbol;  // templates
  std::vector<std::string> PreAnimSoundNames, SymbolPreAnimSoundNames;
  std::string AnimSoundName;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Begin();
  void FlyFigure();
  void AnnounceNext();
  void Drop(bool isBig, Vec2 place);
  void End();
  void OnSpinDone();
  void OnSpinBegin();

  size_t counter = 0, counterBig = 0;
  std::vector<Ref<Object>> _wilds;

  BOOST_DESCRIBE_CLASS(RandomWilds, (Designed),
                       (DelayBetweenSymbols, PreAnimBg, PreAnimSprite, PreAnimFromPoint, PreAnimToPoint, SymbolPreAnim,
                        BigSymbolPreAnim, RandomWildSymbol, BigRandomWildSymbol, PreAnimSoundNames,
                        SymbolPreAnimSoundNames, AnimSoundName),
                       (), ())
};

// A single one, which plays its clip and goes.
class SimpleRandomWild : public Designed {
 public:
  static inline Event<> OnRandomWildLanded;

  float AnimationDelay = 1;
  Ref<Object> RandomWildPrefab;
  std::string IntroAnimationName, SoundName;
  std::vector<SlotMode> AllowedModes;  // none: all
  float randomWildOffsetY = 0.1f, randomWildLandTimout = 0;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnShow(const objectLogic::Position& cell);
  void Drop(int row, int reelKey);

  BOOST_DESCRIBE_CLASS(SimpleRandomWild, (Designed),
                       (AnimationDelay, RandomWildPrefab, IntroAnimationName, SoundName, AllowedModes,
                        randomWildOffsetY, randomWildLandTimout),
                       (), ())
};
