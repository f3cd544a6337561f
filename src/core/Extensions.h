// Small helpers for texts, addresses and lists.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/basics/Random.h"

namespace Vora::Core {

namespace StringExtensions {
inline bool HasContent(const std::optional<std::string>& text) {
  return text && !text->empty();
}
std::string Short3Amount(std::int64_t amount);  // "999", then "1.9K"
}  // namespace StringExtensions

namespace UriUtils {
std::string Combine(std::string_view first, std::string_view second);  // with one "/" between them
}

namespace CollectionExtensions {
// Any element, each as likely as the others; a fresh one when the list is empty.
template <class List>
typename List::value_type Random(const List& list) {
  return list.empty() ? typename List::value_type() : engine::Random::Pick(list);
}
}  // namespace CollectionExtensions

namespace RandomUtils {
template <class List>
auto GetRandom(const List& list) {
  return CollectionExtensions::Random(list);
}
}  // namespace RandomUtils

}  // namespace Vora::Core

namespace Utils {
template <class List>
void Shuffle(List& array) {
  engine::Random::Shuffle(array);
}
}  // namespace Utils

namespace StringExtensions = Vora::Core::StringExtensions;
namespace UriUtils = Vora::Core::UriUtils;
namespace CollectionExtensions = Vora::Core::CollectionExtensions;
namespace RandomUtils = Vora::Core::RandomUtils;
