// The base of components for which every reference is a matter of choice, as the parts of a machine are: the loader
// builds nothing that their template leaves out, and fills a field only from an object of the field's name.
#pragma once

#include <boost/describe.hpp>

#include "engine/scene/Object.h"

namespace engine {

class Designed : public Component {
  BOOST_DESCRIBE_CLASS(Designed, (Component), (), (), ())
};

}  // namespace engine
