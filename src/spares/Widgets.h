// Spare widgets: lists, pages, texts and panels.
#pragma once

#include <map>

#include "core/Names.h"
#include "engine/motion/Routine.h"
#include "engine/widgets/DropDown.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextField.h"
#include "ui/widgets/VoraButton.h"

// Gives the canvas that is there already its layer.
class DropDownViewController : public Component {
 public:
  void SetSortingLayer();

 protected:
  void OnCreated() override { SetSortingLayer(); }

 private:
  std::string _sortingLayerName;
  int _sortingLayerOrder = 0;
  BOOST_DESCRIBE_CLASS(DropDownViewController, (Component), (), (), (_sortingLayerName, _sortingLayerOrder))
};

// A drop-down that tells when its open list goes.
class ExtendedDropDownList : public DropDown {
 public:
  Event<> OnDropDownDestroyedEvent;

 protected:
  void OnListDestroyed() override { OnDropDownDestroyedEvent(); }

 private:
  BOOST_DESCRIBE_CLASS(ExtendedDropDownList, (DropDown), (), (), ())
};

// Keeps a number that counts from trembling: its digits grow to the right from a fixed place at a fixed size, and only
// another length centres it anew.
class RunningTextStabilizer : public Component {
 public:
  void StabilizeText();
  void SetInitialTextSettings();
  void SetTextPosition();
  Routine ForceUpdateForDuration(float seconds);

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;

 private:
  static constexpr float WIDTH_DELTA = 30;
  Ref<Text> _targetText;
  std::string _stabilizedText;
  Align _initialAlignment{};
  float _initialWidthTextBox = 0;
  float _laidOutWidth = 0;  // when it was as large as fits
  float _minimizeTextBy = 0.95f;
  float _marginOffsetX = 0;
  bool _isForceUpdate = false;
  float _forceUpdateDurationOnEnabled = 0.1f;
  BOOST_DESCRIBE_CLASS(RunningTextStabilizer, (Component), (), (),
                       (_minimizeTextBy, _marginOffsetX, _forceUpdateDurationOnEnabled))
};

// An upright list that snaps page by page, with an arrow that leads down, the arrow keys and drags. Stands on the
// scroll view's object. Page 0 is the lowest one.
class ScrollTest : public Component, public TouchTarget {
 public:
  void UpdatePage(int page, bool force = false);
  int GetCurrentPage() const;
  void OnArrowClick();
  void ToggleArrowButton(bool isShown);
  void ToggleScrollable(bool isScrollable);

  bool WantsPresses() const override { return false; }
  bool WantsDrags() const override { return true; }
  void OnDragBegin(const Touch& touch) override;
  void OnDragEnd(const Touch& touch) override;

 protected:
  void OnCreated() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDisabled() override { StopGlide(); }

 private:
  void StopGlide();
  int LastPage() const;
  void Step(int pages);
  Routine LerpFunction(int page);

  Ref<ScrollView> ScrollRect;
  Ref<VoraButton> ArrowButton;
  float duration = 0.2f;
  int currentPage = 0;
  bool isLerpping = false;
  Routine lerpCoroutine;
  BOOST_DESCRIBE_CLASS(ScrollTest, (Component), (OnArrowClick, ToggleArrowButton, ToggleScrollable), (),
                       (ArrowButton, duration))
};

// A scroll view whose upright bar keeps a handle of one size, however long the content is.
class ScrollRectFixedSize : public ScrollView {
 public:
  float fixedHandleSize = 0.2f;  // of the bar's length

 protected:
  void ShowBars() override;

 private:
  BOOST_DESCRIBE_CLASS(ScrollRectFixedSize, (ScrollView), (fixedHandleSize), (), ())
};

// Knows the children of its object by their names. Of two with one name it knows the first.
class GUIMgr : public Component {
 public:
  static Ref<GUIMgr> ins() { return World::FindFirst<GUIMgr>(); }

  void cacheGui();
  Ref<Object> getUI(const std::string& name) const;
  Ref<Text> getText(const std::string& name) const { return Find<Text>(name); }
  Ref<TextField> getInputField(const std::string& name) const { return Find<TextField>(name); }
  Ref<engine::Slider> getSlider(const std::string& name) const { return Find<engine::Slider>(name); }
  Ref<Image> getImage(const std::string& name) const { return Find<Image>(name); }
  Ref<Button> getButton(const std::string& name) const { return Find<Button>(name); }

  void activatePanel(const std::string& name);    // on top of the others
  void deactivatePanel(const std::string& name);  // it stays, but reacts no more

 private:
  void OnCreated() override { cacheGui(); }
  template <class T>
  Ref<T> Find(const std::string& name) const {
    auto object = getUI(name);
    return object ? object->Get<T>() : nullptr;
  }

  std::map<std::string, Ref<Object>> elements;
  BOOST_DESCRIBE_CLASS(GUIMgr, (Component), (), (), ())
};

// clang-format off
BOOST_DEFINE_ENUM_CLASS(PointsType, BigWin, FreeSpins, BonusGame, HourlyBonus,
    TournamentWin1, TournamentWin2, TournamentWin3, TournamentWin4, TournamentWin5, TournamentWin6, TournamentWin7,
    TournamentWin8, TournamentWin9, LevelUp, SendGifts, TaskComplete,
    JackpotWin1, JackpotWin2, JackpotWin3, JackpotWin4, JackpotWin5, JackpotWin6, JackpotWin7, JackpotWin8, JackpotWin9,
    Payment)
// clang-format on

// A fixed row, for a template that lays out the old protocol's chart.
class LeagueOfStarsPointChartObject : public Component {
 public:
  ::PointsType GetType() const { return PointsType; }
  void SetPointChartObject(int points, int descriptionValue = -1, int rank = -1);  // -1 leaves a text as it is

 private:
  ::PointsType PointsType = ::PointsType::BigWin;
  Ref<Text> PointsAmountText, DescriptionText, RankText;

  BOOST_DESCRIBE_CLASS(LeagueOfStarsPointChartObject, (Component), (), (),
                       (PointsType, PointsAmountText, DescriptionText, RankText))
};
