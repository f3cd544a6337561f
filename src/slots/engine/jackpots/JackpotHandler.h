// On a machine with several jackpots: opens the pop-up of the one that was won.
#pragma once

#include "ui/AnyData.h"

// The numbers of the machines' jackpot symbols.
enum class JackpotID { NONE = 13, MINI = 14, MINOR = 15, MAJOR = 16, NONE_HUGE = 29, GRAND = 999 };
BOOST_DESCRIBE_ENUM(JackpotID, NONE, MINI, MINOR, MAJOR, NONE_HUGE, GRAND)

class JackpotHandler : public Component {
 public:
  struct JackpotPrefabs {
    JackpotID id = JackpotID::NONE;
    Ref<Object> popupPrefab;
    BOOST_DESCRIBE_CLASS(JackpotPrefabs, (), (id, popupPrefab), (), ())
  };

  // Nothing for a jackpot without a template. Without a sound's name, that of the jackpot symbols is heard.
  void AddJackpotPopup(JackpotID symbol, AnyData data, const std::string& soundName = {}, bool isChildPopup = false);

 private:
  std::vector<JackpotPrefabs> _jackpotPrefabs;
  BOOST_DESCRIBE_CLASS(JackpotHandler, (Component), (), (), (_jackpotPrefabs))
};
