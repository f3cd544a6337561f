// The countdown of a sale in the top bar. When it has run out, the sale is offered once more and the container goes.
#pragma once

#include "core/TimeText.h"
#include "engine/text/Text.h"

namespace Vora::Scripts::General {

class TopBarSaleContainer : public Component {
 public:
  static constexpr const char *TITLE = "SALE", *DATE_DISPLAY_FORMAT = "D2";

  Event<const std::string&> OnTimerEnded;

  void Setup(std::int64_t timeLeft);  // milliseconds
  void OnTimerEnd();

  // A countdown of its own, apart from the one that Setup starts: the action runs each second.
  void DoReapet(const Action<>& action);
  TimeSpan GetCurrentTimeSpan() const { return _timeSpan; }
  void SetTimerGUI();

 private:
  Ref<Text> titleText, timerText;
  TimeSpan _timeSpan{};
  BOOST_DESCRIBE_CLASS(TopBarSaleContainer, (Component), (), (), (titleText, timerText))
};

}  // namespace Vora::Scripts::General

using Vora::Scripts::General::TopBarSaleContainer;
