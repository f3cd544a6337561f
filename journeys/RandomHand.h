// A player without a plan, who is drawn to what they have touched least.
#pragma once

#include <deque>
#include <map>
#include <optional>

#include "engine/basics/Random.h"
#include "engine/scene/Game.h"

class RandomHand {
 public:
  RandomHand(engine::TestGame& game, std::uint64_t seed) : _game(game), _chance(seed) {}

  bool Sometimes(int oneIn) { return Below(oneIn) == 0; }
  int Below(std::size_t limit);
  template <class List>
  auto& OneOf(List& list) {
    return engine::Random::Pick(list, _chance);
  }

  void TapSomething();
  void JabAtMachine();                     // in haste, wherever its buttons are: 0.05 to 0.3 s until the next one
  void TapNamed(const std::string& name);  // if it can be tapped
  void TapAnywhere();
  void DragAnywhere();
  void TapWayOut();  // what looks as if it led back, and now and then something else

  void Note(const std::string& deed);
  std::string LastDeeds() const;
  std::string WhatCanBeTapped() const;
  std::set<std::string> DeadButtons() const;  // they look as if they could be tapped

 private:
  struct Target {
    engine::Ref<engine::Object> object;
    std::string name;
    engine::Vec2 place;
    bool CanBeTapped() const;
  };
  std::vector<Target> Targets() const;
  using Appeal = std::function<double(const Target&)>;
  static double LeadsOut(const Target& target);
  std::optional<Target> Choose(const Appeal& appealOf);
  void TapOne(const Appeal& appealOf);
  void HoldWhile(engine::Vec2 place, const std::function<void()>& deed);  // with another finger
  engine::Vec2 Anywhere();

  engine::TestGame& _game;
  engine::Random::Generator _chance;
  std::map<std::string, int> _taps;  // by name
  std::deque<std::string> _deeds;
  bool _isHolding = false, _isEager = true;
};
