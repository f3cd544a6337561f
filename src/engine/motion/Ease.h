// How a motion spreads over its time.
#pragma once

#include <boost/describe/enum.hpp>

namespace engine {

BOOST_DEFINE_ENUM_CLASS(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
                        InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo,
                        InOutExpo, InCirc, OutCirc, InOutCirc, InBack, OutBack, InOutBack, InElastic, OutElastic,
                        InOutElastic, InBounce, OutBounce, InOutBounce)

// The share of the way covered after this share of the time. 0 gives 0 and 1 gives 1, exactly.
double Apply(Ease ease, double time);

}  // namespace engine
