#include "services/TaskWidget.h"

#include "records/design/ManagerSettingsUnity.h"

namespace Utils {

WidgetStep NeedToOpenWidget(std::int64_t num, std::int64_t numLeft, bool useShowProgressLogic,
                            double lastActiveTaskPercent) {
  double all = static_cast<double>(num);
  double percent = num == 0 ? 0 : (all - static_cast<double>(numLeft)) / all * 100;
  const auto& settings = objectLogic::ManagerSettingsUnity::Current().sideButtonWidgetSettings;
  int step = settings ? settings->widgetOpenPercentageInterval : -1;
  if (step == -1 || !useShowProgressLogic) return {true, percent};
  return {percent < step || percent - std::fmod(percent, step) < lastActiveTaskPercent, percent};
}

}  // namespace Utils
