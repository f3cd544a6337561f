/*
 * Builds a game event from its parts. The enum value is stored as its text, so click becomes
 * "click", and the shorter constructor delegates to the longer with st3 left empty.
 */
#include "records/analytics/GameEvent.h"

GameEvent::GameEvent(std::string st1, std::string st2, Words st3, EventNameTypes name, Number value, Number win,
                     Words m_info)
    : st1(std::move(st1)),
      st2(std::move(st2)),
      st3(std::move(st3)),
      name(boost::describe::enum_to_string(name, "")),
      value(value),
      win(win),
      m_info(std::move(m_info)) {}

GameEvent::GameEvent(std::string st1, std::string st2, EventNameTypes name, Number value, Number win, Words m_info)
    : GameEvent(std::move(st1), std::move(st2), std::nullopt, name, value, win, std::move(m_info)) {}
