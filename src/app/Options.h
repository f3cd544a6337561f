// What the command line can ask of the game.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "desk/server/PhoneLine.h"
#include "engine/basics/Geometry.h"

struct Options {
  std::string configAddress;  // another server's configuration document; none: the stand-in server in this process
  engine::Vec2 windowSize{1280, 720};
  bool hasWindow = true;
  bool isDeveloper = false;  // at the stand-in server: a circle drawn on the screen opens the developers' tools
  bool isVeteran = false;    // there, too: play the player for whom everything is open
  bool beginsAnew = false;   // and forget what that player has done
  std::set<std::string> switches;
  desk::PhoneLine line;           // by which the stand-in server's answers travel
  std::string link;               // that has opened the game, as an invitation to a team
  std::vector<std::string> taps;  // names of things, tapped in turn
  std::string picture;            // write the screen there and quit
  double after = 5;               // seconds from the last tap to the picture

  // Throws std::invalid_argument with a text for the player.
  static Options Read(const std::vector<std::string>& arguments);
};
