// Small facts about the player on this device. Some last as long as the program, the others are stored.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/basics/DateTime.h"
#include "records/login/LoginPref.h"

namespace config {

class playerSettings {
 public:
  static inline std::optional<bool> FastMode;                          // spins are fast; none: as the machine says
  static inline int BetIndex = -1;                                     // the bet chosen last; below 0: none yet
  static inline std::map<int, double> RemeberedLastBetSlotDictionary;  // the last bet per line, by machine

  // The day of the installation; now, when the text is no date.
  static void SaveDayfFromInstall(const std::string& date);
  static void SaveDayfFromInstall(const engine::DateTime& date);
  static int daysFromInstall();

  static void SaveLastShownNotificationPopup();
  static int DaysFromLastShownNotificationPopup();  // -1: it was never shown

  static bool isLoggedByFacebook();
  static void deleteLoginPref();
  static std::string getDeviceGuid();                      // the same at every start
  static void setFacebookToken(const std::string& token);  // kept in the protected store

  // The ids of purchases that have begun, by product, so that a broken one can be taken up again.
  static void saveUserProdcutIdForRestore(const std::string& productId, const std::string& uniqId);
  static std::string getUserUniqIdForRestore(const std::string& productId);
  static bool IsUserUniqIdForRestore(const std::string& productId, const std::string& uniqId);
  static void DeleteUserUniqIdForRestore(const std::string& productId);
};

}  // namespace config

using config::playerSettings;
