// Keeps its object for the whole run: it moves to the first scene, which is never unloaded.
#pragma once

#include "core/VoraMonoton.h"

class DDOL : public VoraMonoton<DDOL> {
 public:
  static inline Ref<DDOL>& instance = Instance;

 protected:
  void OnStart() override;

 private:
  BOOST_DESCRIBE_CLASS(DDOL, (Component), (), (), ())
};
