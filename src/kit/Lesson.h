// The base of lessons, which lie above everything else and make way for a pop-up that comes up meanwhile.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/scene/Canvas.h"

class Lesson : public Designed {
 protected:
  // Above the shade, where it takes touches, and back.
  void Raise(Object& object);
  static void Lower(Object& object);
  void OnFrame() override;
  bool IsCovered() const;  // by a pop-up that has come up meanwhile

  std::vector<Ref<Canvas>> _raised;

 private:
  int _popupsBelow = std::numeric_limits<int>::max();

  BOOST_DESCRIBE_CLASS(Lesson, (Designed), (), (), ())
};
