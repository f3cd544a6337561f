// Keys for developers: 0 clears all pop-ups, R frees what nobody uses any more.
#pragma once

#include "core/VoraMonoton.h"

class DeveloperBundleController : public VoraMonoton<DeveloperBundleController> {
 protected:
  void OnFrame() override;

 private:
  BOOST_DESCRIBE_CLASS(DeveloperBundleController, (Component), (), (), ())
};
