// The pop-ups at the two ends of an event.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/squads/SquadsPages.h"
#include "ui/PopupBase.h"

namespace Features::Squads::Popups {

// Tells the player which squad is theirs. The score page follows.
class SquadsStartEventPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  Ref<Animator> _animator;
  Ref<Text> _description;
  Ref<Image> _squadIcon;
  bool _isLeaving = false;
  BOOST_DESCRIBE_CLASS(SquadsStartEventPopup, (PopupBase), (), (), (_animator, _description, _squadIcon))
};

// The server has paid already; the top bar hears of it when this closes.
class SquadsResultsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 protected:
  void OnRemoved() override { Pay(); }

 private:
  void SetUiByData(const SquadsCoreManager& manager, const CollectSquadPointsData& results);
  void OnClickedClose();
  void Pay();

  std::shared_ptr<CollectSquadPointsData> _unpaid;
  Ref<Animator> _animator;
  Ref<Button> _closeButton;
  Ref<Text> _coinAmount, _rankNumber, _rankPlace, _playerPoints, _squadPoints, _squadName;
  Ref<Image> _squadIcon;
  Ref<Object> _prizeContainer;
  std::shared_ptr<SoundClip> fanfare01;
  BOOST_DESCRIBE_CLASS(SquadsResultsPopup, (PopupBase), (), (),
                       (_animator, _closeButton, _coinAmount, _rankNumber, _rankPlace, _playerPoints, _squadPoints,
                        _squadName, _squadIcon, _prizeContainer, fanfare01, OnClickedClose))
};

}  // namespace Features::Squads::Popups
