// The ids under which this build is known to the services of other firms.
#pragma once

#include <string>

class VoraSdkApiKeys {
 public:
  static void SetApiKeys();  // once, when the application starts
  static const std::string& AttributionTokenId() { return _attributionTokenId; }
  static const std::string& ScreenRecorderKey() { return _screenRecorderKey; }

 private:
  static inline std::string _attributionTokenId, _screenRecorderKey;
};
