// The league's own screen: who stands where, how points are earned, and how long it still runs.
#pragma once

#include "core/TimeText.h"
#include "engine/widgets/ScrollView.h"
#include "features/league/LeaguePopup.h"
#include "features/league/LeagueRows.h"
#include "ui/widgets/VoraButton.h"

// Everything is built within one initPopup call, after which only the tabs, the countdown and the
// exits change what is shown.
class LeagueOfStarsMainPopup : public LeaguePopup {
 public:
  enum class Tab { RankBoard = 0, PointChart = 1 };

  void initPopup(const AnyData& data) override;
  void SwitchTab(Tab tab);

 private:
  // Trigger names that PanelAnimator has to know; SwitchTab sets one and resets the other.
  static constexpr const char *RANKBOARD = "RankBoard", *POINT_CHART = "PointChart";

  void Build(const AnyData& data);
  void BindButtons();
  // Runs the given action after the press animation and then closes the popup.
  void Leave(const Ref<VoraButton>& pressed, Action<> then);

  // Anything below 1 goes straight to OnTimeEnded without a timer.
  void StartTimer(std::int64_t milliseconds);
  void ShowTime(TimeSpan left);
  void OnTimeEnded();

  void BuildRankBoard();
  void BuildOldRankBoard(const objectLogic::LeagueOfStarResponse& state);
  // Serves the row types of both APIs, which need a guid and a matching SetUserPanel. The body is
  // in the .cpp, so it can be used only there.
  template <class Row>
  void AddRow(size_t index, const Row& row, const std::function<void(LeagueOfStarsUserPanel&)>& showPrizes);
  void BuildPointChart();

  Ref<Image> BackgroundImage;
  Ref<Animator> PopupAnimator, PanelAnimator;
  Ref<Text> TimerText;
  // Hidden while the league runs and shown together when its time is up.
  std::vector<Ref<Object>> TimeEndedObjects;
  Ref<VoraButton> MainButton, CloseButton, RankBoardButton, PointChartButton;
  Ref<Object> RankboardButtonEnable, PointChartButtonEnable, hint, prizesLater;
  Ref<Object> UserPanel_PREFAB, RankBoardContainer, _localPlayerStickyContainer;
  // Passed to the player's own rows only; other rows get null in its place.
  SpritePtr _localUserSprite;
  Ref<Object> _pointsChartObject_PREFAB, _pointsChartObjectsContainer;
  Ref<ScrollView> _scrollRectView;
  Ref<Object> _targetChild, _localPlayerStickyObject;  // the player's own row when it is far down, and its pinned copy

  BOOST_DESCRIBE_CLASS(LeagueOfStarsMainPopup, (LeaguePopup), (), (),
                       (BackgroundImage, PopupAnimator, PanelAnimator, TimerText, TimeEndedObjects, MainButton,
                        CloseButton, RankBoardButton, PointChartButton, RankboardButtonEnable, PointChartButtonEnable,
                        hint, prizesLater, UserPanel_PREFAB, RankBoardContainer, _localPlayerStickyContainer,
                        _localUserSprite, _pointsChartObject_PREFAB, _pointsChartObjectsContainer, _scrollRectView))
};
