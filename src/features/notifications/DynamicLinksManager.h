// Takes the links that lead a player into the game: a gift, a friend's approval, an invitation to a team.
#pragma once

#include <string>

namespace Vora::DynamicLinks {

class DynamicLinksManager {
 public:
  static void OnDynamicLink(const std::string& link);
  static void HandleDynamicLinkPayload(const std::string& payload);  // "?gift_coupon=A1&coupon_version=3"
};

}  // namespace Vora::DynamicLinks

using Vora::DynamicLinks::DynamicLinksManager;
