// Which picture stands for which mission, as the design document has it.
#pragma once

#include "core/Names.h"

namespace objectLogic::TaskIconsDynamicDataObjects {

struct DynamicTaskIcon {
  int id = 0, iconVar = 0;
  std::string icon;  // the name of a built-in picture
  std::string url;   // of one that replaces it
  BOOST_DESCRIBE_CLASS(DynamicTaskIcon, (), (id, iconVar, icon, url), (), ())
};

struct ManagerUnityTaskIcons {
  std::vector<DynamicTaskIcon> icons;
  BOOST_DESCRIBE_CLASS(ManagerUnityTaskIcons, (), (icons), (), ())
};

}  // namespace objectLogic::TaskIconsDynamicDataObjects
