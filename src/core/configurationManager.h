// Where the game learns its server's addresses and limits: a flat list of named values, one document for each
// environment.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "core/StartState.h"
#include "engine/motion/Routine.h"

class configurationManager {
 public:
  static int GetSavedEnvironment();  // -1 when none was chosen
  static Environment LoadEnvironment();
  static std::map<Environment, std::string> GetConfigsUrlsByCurrentApp();

  // Done when the values are there, however many attempts that takes.
  static Routine InitConfig(Environment savedEnvironment);
  static std::optional<std::string> GetConfigValue(std::string_view key);
  static std::optional<int> GetConfigNumber(std::string_view key);  // none when it is missing, or no whole number
  static std::string PushApplicationCode();

  // Takes these values in place of a document, unless there are some already: for tests, and for a server that runs
  // inside the game.
  static void AssignConfigWithData(std::map<std::string, std::string> values);
  static void SetAddress(std::string address);  // read this document instead of the environment's own
  // The values may be of no use: InitConfig is to read a document again. Until that has come, they hold.
  static void Doubt();

 private:
  static Routine GetRemoteConfig(std::string address);
  static std::string ApplyDocument(const std::string& xml);  // gives what is wrong with it, or nothing
};
