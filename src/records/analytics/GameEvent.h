// A moment on the player's screen, as the game server's statistics want to hear of it.
#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <optional>
#include <string>

BOOST_DEFINE_ENUM_CLASS(EventNameTypes, impression, click, info, end)

struct GameEvent {
  using Words = std::optional<std::string>;
  using Number = std::optional<std::int64_t>;

  GameEvent() = default;
  GameEvent(std::string st1, std::string st2, Words st3, EventNameTypes name, Number value = {}, Number win = {},
            Words m_info = {});
  GameEvent(std::string st1, std::string st2, EventNameTypes name, Number value = {}, Number win = {},
            Words m_info = {});

  std::string st1, st2;  // the feature, and its screen
  Words st3;             // the element or step
  std::string name;      // of an EventNameTypes
  Number value, win;
  Words eventTime;  // stamped when it is sent
  Words m_info;     // details as a JSON text
  BOOST_DESCRIBE_CLASS(GameEvent, (), (st1, st2, st3, name, value, win, eventTime, m_info), (), ())
};
