// What rooms below the shell know of the start-up: which environment the game belongs to, and when a player has logged
// in. The start-up component derives from it and keeps it up to date.
#pragma once

#include "core/Names.h"
#include "core/VoraEvent.h"

enum class Environment { NONE = -1, Production = 0, PreProduction = 1, Stage = 2, Development = 3 };
BOOST_DESCRIBE_ENUM(Environment, NONE, Production, PreProduction, Stage, Development)

class StartState {
 public:
  static inline Environment _currentEnvironment = Environment::Production;
  static Environment CurrentEnvironment() { return _currentEnvironment; }
  static void ChangeEnvironment(Environment environment);  // remembered for the next start

  static inline VoraEvent OnUserLoginComplete{"On User Login Complete"};  // every login
  static inline Event<> OnUserReLogin;                                    // every login but the first
};
