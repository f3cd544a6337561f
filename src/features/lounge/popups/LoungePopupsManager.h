// One unseen pop-up that shows all that waits at the lounge's listener, a child after the other, and then goes.
#pragma once

#include "ui/PopupBase.h"

// Each asks for the pop-up of its name.
struct AllCollectionsCompleted {};
struct ChallengesSecondRound {};
struct CollectionsSecondRound {};

class LoungePopupsManager : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ShowChildPopupByCurrentIndex();

 private:
  void OnStart() override { ShowChildPopupByCurrentIndex(); }
  Ref<Object> TemplateFor(const AnyData& data) const;
  void ShowRooms(const AnyData& data);
  void showChildPopup(const Ref<Object>& prefab, const AnyData& data);
  void GoOn();
  void unloadAndDestroy();

  Ref<Object> collectionCompletedPopup, collectItemPopup, collectGiftsPopup, allChallengesCompletedPopup,
      allCollectionsCompletedPopup, challengesSecondRoundPopup, collectionsSecondRoundPopup;
  Ref<Object> puzzleCompletedPopup, collectPiecePopup;  // in place of the first two, where the rooms are puzzles
  bool isShowingChild = false;
  BOOST_DESCRIBE_CLASS(LoungePopupsManager, (PopupBase), (), (),
                       (collectionCompletedPopup, collectItemPopup, collectGiftsPopup, allChallengesCompletedPopup,
                        allCollectionsCompletedPopup, challengesSecondRoundPopup, collectionsSecondRoundPopup,
                        puzzleCompletedPopup, collectPiecePopup))
};
