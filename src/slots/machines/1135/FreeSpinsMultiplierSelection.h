// Three bottles before the reels. The one that the player picks holds the multiplier of the free spins.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/motion/Routine.h"
#include "slots/machines/common/DrawnBonus.h"
#include "ui/widgets/ButtonCustom.h"

class FreeSpinsMultiplierSelection : public Component {
 public:
  void OnSelectBottle(int index);

 private:
  void OnCreated() override;
  void OnStart() override;
  void AllowPick(bool isAllowed);
  void SelectedResult(DrawnBonus::Answer answer);
  void setMultipliers(int won);
  void DiscoverAllResults();
  Routine Drink(int freeSpins);

  std::vector<Ref<ButtonCustom>> Bottles;
  std::vector<Ref<SpriteRenderer>> Multipliers;
  std::vector<SpritePtr> MultipliersTextures;  // of 2, 4 and 6

  std::vector<int> leftMultipliers;
  int selectedIndex = -1;

  BOOST_DESCRIBE_CLASS(FreeSpinsMultiplierSelection, (Component), (OnSelectBottle), (),
                       (Bottles, Multipliers, MultipliersTextures))
};
