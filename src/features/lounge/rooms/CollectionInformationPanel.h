// Tells of one room: its picture, its number, the items that the player has, and its prize. Every part may be left out.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/text/Text.h"

class CollectionInformationPanel : public Designed {
 public:
  void UpdatePanelUI(int room);
  void CheckForSecondRound();

 private:
  Ref<Image> CollectionImage, CollectionLogo;
  Ref<Text> ItemsText, CompletionPrize, LevelText;
  Ref<Object> InProgressContainer, CompletedContainer, secondRoundObj;
  std::vector<Ref<Object>> firstRoundTitles;
  SpritePtr secondRoundSprite;
  BOOST_DESCRIBE_CLASS(CollectionInformationPanel, (Designed), (), (),
                       (CollectionImage, CollectionLogo, ItemsText, CompletionPrize, LevelText, InProgressContainer,
                        CompletedContainer, secondRoundObj, firstRoundTitles, secondRoundSprite))
};
