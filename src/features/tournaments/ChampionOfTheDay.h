// The side button that opens the champions' hall, and shows the player's rank of the day whenever the server tells it.
#pragma once

#include "engine/motion/Job.h"
#include "player/buttons/SideButtonBase.h"

class DownloadSign;
namespace objectLogic {
struct SocketAPIerror;
}

namespace SideButtons::SideButtons_Scripts {

struct LeaderboadProgress {
  Ref<Object> Wrapper;
  Ref<Text> RankNumberText, PointsAmountText;  // written with "{X}" for the number
  BOOST_DESCRIBE_CLASS(LeaderboadProgress, (), (Wrapper, RankNumberText, PointsAmountText), (), ())
};

class ChampionOfTheDaySideButton : public SideButtonBase {
 public:
  void OnButtonClickedHandler() override;
  void SetChampionOfTheDayProgress(const std::shared_ptr<objectLogic::convertableObjects>& data,
                                   const std::shared_ptr<objectLogic::SocketAPIerror>& error);
  void ToggleWidget(bool shouldOpen);

 protected:
  void OnCreated() override;
  void OnStart() override;

 private:
  LeaderboadProgress _leaderProgress;
  Ref<DownloadSign> _downloadObject;
  std::string _rankPattern, _pointsPattern;
  Job _closing;
  BOOST_DESCRIBE_CLASS(ChampionOfTheDaySideButton, (SideButtonBase), (), (), (_leaderProgress))
};

}  // namespace SideButtons::SideButtons_Scripts

// Makes that button after a login, and hands it the server's pushes.
class ChampionOfTheDayListener : public Component {
 protected:
  void OnStart() override;

 private:
  void OnReceivedManagers();
  void UpdateChampionOfTheDayProgress(std::shared_ptr<objectLogic::convertableObjects> data,
                                      std::shared_ptr<objectLogic::SocketAPIerror> error);

  Ref<SideButtons::SideButtons_Scripts::ChampionOfTheDaySideButton> _championOfTheDaySideButton;
  BOOST_DESCRIBE_CLASS(ChampionOfTheDayListener, (Component), (), (), ())
};
