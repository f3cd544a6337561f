// What features do with a server's answer before they use it.
//
//   if (!Utils::CheckConvertibleObjectResponse<LoungeAnswer>(response, error)) return ShowNothing();
#pragma once

#include <source_location>
#include <string>

#include "records/convertableObjects.h"

namespace Utils {

// The caller's own name, for log texts.
std::string GetCurrentFunctionName(const std::source_location& caller = std::source_location::current());

// Logs why an answer is none, naming the caller.
bool IsGoodResponse(const convertableObjects* response, const objectLogic::NetworkError* error,
                    const std::source_location& caller);

// False as well when the record is of another type.
template <class T>
bool CheckConvertibleObjectResponse(const std::shared_ptr<convertableObjects>& response,
                                    const std::shared_ptr<objectLogic::NetworkError>& error,
                                    const std::source_location& caller = std::source_location::current()) {
  return IsGoodResponse(response.get(), error.get(), caller) && dynamic_cast<const T*>(response.get());
}

}  // namespace Utils
