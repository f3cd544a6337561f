// Has the platform show its own window for a review. When it shows none, the game's page in the store opens instead.
#pragma once

#include "core/Names.h"

// On an object of its own, since the pop-up that asked is gone before the platform answers.
class StoreReview : public Component {
 public:
  static void Begin();

 protected:
  void OnApplicationFocus(bool focused) override { _focusChanged |= !focused; }

 private:
  void OnPrepared(bool isPrepared);
  void OnShown(bool isShown);
  void Fail(const char* step);

  bool _focusChanged = false;
  BOOST_DESCRIBE_CLASS(StoreReview, (Component), (), (), ())
};
