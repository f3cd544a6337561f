/*
 * Finds the addresses of the two legal pages. An address in the current design wins; otherwise
 * AddressOf joins the page's name to the web site from the configuration.
 */
#include "player/settings/LegalPages.h"

#include "core/Extensions.h"
#include "core/configurationManager.h"
#include "records/design/ManagerDesignUnity.h"

using objectLogic::ManagerDesignUnity;

namespace {

std::string AddressOf(std::string ManagerDesignUnity::*named, const char* page) {
  if (auto& address = ManagerDesignUnity::Current().*named; !address.empty()) return address;
  std::string site = configurationManager::GetConfigValue("webSite").value_or("");
  // With no configured site either, the result is an empty string.
  if (site.empty()) return {};
  return UriUtils::Combine(site, page);
}

}  // namespace

std::string LegalPages::TermsOfService() {
  return AddressOf(&ManagerDesignUnity::termsOfUseUrl, "terms-of-service");
}

std::string LegalPages::PrivacyPolicy() {
  return AddressOf(&ManagerDesignUnity::privacyPolicyUrl, "privacy-policy");
}
