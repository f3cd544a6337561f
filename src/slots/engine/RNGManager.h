// Chooses the symbols that pass by while the reels turn. Never the result: that is the server's.
#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

BOOST_DEFINE_ENUM_CLASS(pRNGs, RngNativeDotNet, RngMersenneTwister, RngCryptoServiceProvider)

class RNGManager {
 public:
  // From min up to, not including, max. The twister and the cryptographic source throw for an empty range.
  static std::uint32_t getRandomRange(pRNGs generator, int min, int max);
};

class RNCrypto {
 public:
  static int GetRandomIntBetween(int min, int max);
};
