// Listens to the game: to each sound on the way, for the diary of ./test --sounds, and to what plays at the end.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/platform/Sound.h"

class Ear {
 public:
  void Listen();                         // as often as the shortest sound needs
  void Feel(const std::string& button);  // it is about to be tapped
  void Write(const std::string& file) const;

  // What should not be heard while the player does nothing: a line for each.
  static std::vector<std::string> Faults();

 private:
  struct Heard {
    std::string name;
    bool goesOn = false;  // music, or an effect that runs in a circle
    double left = 0;      // seconds to its end
    float volume = 1, noted = 1;
  };
  void Note(const std::string& what);

  std::map<const engine::SoundSource*, Heard> _playing;
  std::string _place, _diary;
};
