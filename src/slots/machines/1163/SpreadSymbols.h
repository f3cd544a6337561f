// One big symbol over a block of cells, from the end of a spin until the next one.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/records/Shared.h"
#include "sound/SoundControl.h"

namespace objectLogic {
struct SpinResponse;
}

// The animated face of a huge symbol. The entry and exit clips run on the animator of its own
// object, while the win animation runs on _symbolAnimator, which may be unset.
class SpreadSymbolView : public Designed {
 public:
  void PlayWinAnimation();
  void StopWinAnimation();

 private:
  Ref<Animator> _symbolAnimator;
  BOOST_DESCRIBE_CLASS(SpreadSymbolView, (Designed), (), (), (_symbolAnimator))
};

// Holds a template for each huge symbol that can appear, and shows at most one copy at a time,
// between the end of a spin and the next.
class SpreadSymbols : public Designed {
 public:
  struct SpreadSymbol {
    int symbolID = 0;
    Ref<Object> symbolObject;  // a template with a SpreadSymbolView
    SoundControlPtr symbolSound;
    BOOST_DESCRIBE_CLASS(SpreadSymbol, (), (symbolID, symbolObject, symbolSound), (), ())
  };

  // Static, so listeners need no instance. The end follows once the entry clip and then
  // _spreadSymbolsDelayTime have run.
  static inline Event<> OnShowSpreadSymbolsStart, OnShowSpreadSymbolsEnd;

 private:
  void OnStart() override;
  void CheckForSpreadedSymbols(const Shared<objectLogic::SpinResponse>& answer);
  void CreateSpreadSymbol(const Ref<Object>& original, const Ref<Object>& cell);
  void RemoveExistingSpreadedSymbols();

  std::vector<SpreadSymbol> _spreadSymbolObjectsList;
  float _spreadSymbolsDelayTime = 2;
  // Null while no huge symbol is up or the last one is already leaving.
  Ref<SpreadSymbolView> _currentSpreadSymbol;
  Job _spreadSymbolsDelayJob;

  BOOST_DESCRIBE_CLASS(SpreadSymbols, (Designed), (), (), (_spreadSymbolObjectsList, _spreadSymbolsDelayTime))
};
