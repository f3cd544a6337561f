// An enumeration that is described, and whose numbers are somebody else's. Each name stands once:
//
//   NUMBERED_ENUM(Prize, (None, 0), (Coins, 1), (Voucher, 3))
#pragma once

#include <boost/describe/enum.hpp>

#define ENGINE_NAME_OF_PAIR(name, number) name
#define ENGINE_DEFINE_PAIR(name, number) name = (number),
#define ENGINE_DEFINE_VALUE(Enum, pair) ENGINE_DEFINE_PAIR pair
#define ENGINE_DESCRIBE_NAME(Enum, name) BOOST_DESCRIBE_ENUM_ENTRY(Enum, name)
#define ENGINE_DESCRIBE_VALUE(Enum, pair) ENGINE_DESCRIBE_NAME(Enum, ENGINE_NAME_OF_PAIR pair)

#define NUMBERED_ENUM(Enum, ...)                                                          \
  enum class Enum { BOOST_DESCRIBE_PP_FOR_EACH(ENGINE_DEFINE_VALUE, Enum, __VA_ARGS__) }; \
  BOOST_DESCRIBE_ENUM_BEGIN(Enum)                                                         \
  BOOST_DESCRIBE_PP_FOR_EACH(ENGINE_DESCRIBE_VALUE, Enum, __VA_ARGS__)                    \
  BOOST_DESCRIBE_ENUM_END(Enum)
