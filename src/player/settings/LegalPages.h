// The addresses of the maker's legal pages: those that the server names, else those on the maker's web site.
#pragma once

#include <string>

namespace LegalPages {

std::string TermsOfService();
std::string PrivacyPolicy();

}  // namespace LegalPages
