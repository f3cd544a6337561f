/*
 * Draws a random integer from the generator the caller names. The twister and the random device
 * share SizeOfRange, which throws unless max is above min, and neither of them returns max itself.
 */
#include "slots/engine/RNGManager.h"

#include <algorithm>
#include <random>
#include <stdexcept>

#include "engine/basics/Random.h"

namespace {

using MersenneTwister = std::mt19937;

std::int64_t SizeOfRange(int min, int max) {
  if (max <= min) throw std::out_of_range("A random number needs a maximum above its minimum");
  // Widened before subtracting, because the distance between two ints can be too large for an int.
  return std::int64_t{max} - min;
}

std::int64_t TwisterBetween(int min, int max) {
  static MersenneTwister rng(static_cast<std::uint32_t>(engine::Random::Shared().Next()));
  std::int64_t size = SizeOfRange(min, max);
  double step = static_cast<double>(MersenneTwister::max()) / static_cast<double>(size);
  // For 0 to 10 the step is 429496729.5. The highest draw, 4294967295, divided by it gives 10,
  // which the cap brings down to 9.
  return min + std::min(static_cast<std::int64_t>(static_cast<double>(rng()) / step), size - 1);
}

}  // namespace

std::uint32_t RNGManager::getRandomRange(pRNGs generator, int min, int max) {
  switch (generator) {
    case pRNGs::RngNativeDotNet:
      return static_cast<std::uint32_t>(engine::Random::Int(min, max));
    case pRNGs::RngMersenneTwister:
      return static_cast<std::uint32_t>(TwisterBetween(min, max));
    case pRNGs::RngCryptoServiceProvider:
      return static_cast<std::uint32_t>(RNCrypto::GetRandomIntBetween(min, max));
  }
  return 0;
}

int RNCrypto::GetRandomIntBetween(int min, int max) {
  std::random_device source;
  return static_cast<int>(min + std::uniform_int_distribution<std::int64_t>(0, SizeOfRange(min, max) - 1)(source));
}
