// Pirate Plunder: while the diamonds are counted, treasure lights up all over the dark reels.
#pragma once

#include "slots/machines/respin_bonus/DiamondsMachine.h"

class SlotGame_1141 : public DiamondsMachine {
  void OnCreated() override;
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void RandomizePremadeSpins();
  void StartPremadeSpinsEffect(std::size_t index);
  static void TurnOffObj(const Ref<Object>& object) { object->SetActive(false); }

  std::vector<Ref<Object>> premadeSpinsObjs;
  Ref<Object> blackBG;
  std::vector<Vec2> originalPos;

  BOOST_DESCRIBE_CLASS(SlotGame_1141, (DiamondsMachine), (), (), (premadeSpinsObjs, blackBG))
};
