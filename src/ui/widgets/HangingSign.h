// One place for several small banners, which take turns in it. Each child is a banner and has its turn while it shows
// anything, so a new one joins with one line:
//
//   <object component="HangingSign"> ... <button extends="SignBanner" name="myNews" press="OpenNews">My news</button>
//
// What hurries doesn't belong here: it may be out of sight for as long as all others take.
#pragma once

#include "core/Names.h"
#include "engine/motion/Tween.h"

class HangingSign : public Component {
 public:
  // Turns to the banner that holds this part and stays there: for a lesson that points at it, or for what drops from
  // it.
  static void StayAt(const Ref<Object>& part);
  static void GoOn(const Ref<Object>& part);

 protected:
  void OnCreated() override;
  void OnFrame() override;

 private:
  static bool ShowsAnything(const Ref<Object>& banner);
  bool IsTurnOver() const;
  Ref<Object> Next() const;
  void TurnTo(const Ref<Object>& banner);

  Ref<Object> _banner, _stayingAt;
  Tween _folding, _unfolding;
  double _turnEnds = 0;
  BOOST_DESCRIBE_CLASS(HangingSign, (Component), (), (), ())
};
