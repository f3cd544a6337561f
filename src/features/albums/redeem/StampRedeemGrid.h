// The duplicates to choose from: a podium for each stamp, and the buttons that choose for the player.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Routine.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/albums/CollectedStamp.h"
#include "features/albums/redeem/IRedeemControls.h"
#include "records/albums/AlbumRecords.h"

namespace Vora::Albums {

class StampDuplicatePodium : public Designed {
 public:
  // Raised by Plus and Minus after a change, and not when they refuse.
  Event<> OnValueChanged;

  void Populate(const StampPtr& stamp, IRedeemControls& controls);
  const objectLogic::Stamp& Stamp() const { return *_stamp; }
  int SelectedAmount() const { return _selected; }
  // Reads the stamp unchecked, so Populate must have been called before this, Stamp() or
  // SetSelectedAmount.
  bool HasFreeDuplicate() const { return _selected < _stamp->Duplicates(); }
  void Plus();
  void Minus();
  void SetSelectedAmount(int amount);  // tells nobody
  void RefreshButtons();

 private:
  // {0} is the chosen count in green, {1} the number of duplicates in white: "2/5".
  static constexpr const char* COUNT_FORMAT = "<color=#02FF12>{0}<color=#FFF>/{1}";

  bool CanAdd() const;
  void Step(int by, const Ref<Button>& button, float pitch);

  Ref<Text> _countLabel;
  Ref<Button> _plusButton, _minusButton;
  Ref<CollectedStamp> _collectedStamp;
  SoundClipPtr _pressCilp;
  float _plusPitch = 1.2f, _minusPitch = 0.7f;

  StampPtr _stamp;
  // Plus and Minus keep this from 0 to the stamp's duplicates. SetSelectedAmount checks nothing,
  // so its caller has to.
  int _selected = 0;
  IRedeemControls* _redeemControls = nullptr;  // the pop-up that it lies in

  BOOST_DESCRIBE_CLASS(StampDuplicatePodium, (Designed), (), (),
                       (_countLabel, _plusButton, _minusButton, _collectedStamp, _pressCilp, _plusPitch, _minusPitch))
};

class StampRedeemGrid : public Designed {
 public:
  Event<> OnValueChanged;
  // In the order in which Populate was given the stamps. The selector takes from the front, so
  // trading the cheapest first rests on that list being sorted so.
  std::vector<Ref<StampDuplicatePodium>> Podiums;

  void Populate(const std::vector<StampPtr>& stamps, IRedeemControls& controls);
  void DeselectAll();

 private:
  Ref<StampDuplicatePodium> _podium;
  Ref<Object> _stampParent;

  BOOST_DESCRIBE_CLASS(StampRedeemGrid, (Designed), (), (), (_podium, _stampParent))
};

// Tops the choice up, the cheapest duplicates first, slower and slower as it nears its target.
class StampRedeemAutoSelector : public Designed {
 public:
  // Raised when the routine reaches its end and also when the deselect button is pressed, but not
  // by Stop().
  Event<> OnFinishedAutoSelecting;

  void Populate(const Ref<StampRedeemGrid>& grid, IRedeemControls& controls);
  // A target above the third claw's cost is lowered to it. A call during a run replaces that run.
  void AutoSelect(int target);
  void Stop();
  bool IsAutoSelecting() const { return _isAutoSelecting; }
  void RefreshButtons();

 private:
  Routine SelectUpTo(int target);
  void Finish();

  // RefreshButtons shows one of the two and hides the other.
  Ref<Button> _autoSelectButton, _deselectAllButton;
  // Seconds between two steps, at the start of the target and close to it.
  float _beginAutoInterval = 0.03f, _endAutoInterval = 0.3f;

  IRedeemControls* _redeemControls = nullptr;  // the pop-up that it lies in
  // Kept so that a run can be stopped before a new one starts or the choice is cleared.
  Routine _autoSelectRoutine;
  bool _isAutoSelecting = false;

  BOOST_DESCRIBE_CLASS(StampRedeemAutoSelector, (Designed), (), (),
                       (_autoSelectButton, _deselectAllButton, _beginAutoInterval, _endAutoInterval))
};

}  // namespace Vora::Albums
