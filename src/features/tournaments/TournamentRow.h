// A tournament in the lobby's list, with a panel of all its machines.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/tournaments/TournamentRecords.h"

class TournamentsController;

class TournamentRow : public Component {
 public:
  void Setup(const objectLogic::TournamentsHall& data, const Ref<TournamentsController>& screen);  // with a machine
  // Also called by the panel's entries, each with its own machine.
  void GoToGame(int id);
  // Read back from the label that Setup filled. ReplaceEnded finds the successor by this name, so
  // changing the title's text would break the match.
  const std::string& TournamentName() const { return titleText->Value(); }

 private:
  void OnClick_BtnTab(int index);
  // Moves the panel to the screen when shown and back under the row when hidden.
  void ShowMachines(bool isShown);
  void TakeTurnsOnTv();

  Ref<Text> prizeNumText, xPlayersInText, timerText, titleText, totalPrizes;
  Ref<Image> slotImg;
  Ref<Button> playBtn, closeMoreSlotsBtn;
  Ref<Object> moreSlotsSingle_PREFAB, moreSlotsGrid, moreSlotsParent;
  Ref<TournamentsController> controller;
  bool currTvShows = false;  // the title
  // The machine that Play opens, chosen by Setup.
  int gameID = 0;

  // OnClick_BtnTab is named along with the fields, so that it can be found by name although it's
  // private.
  BOOST_DESCRIBE_CLASS(TournamentRow, (Component), (), (),
                       (prizeNumText, xPlayersInText, timerText, titleText, totalPrizes, slotImg, playBtn,
                        closeMoreSlotsBtn, moreSlotsSingle_PREFAB, moreSlotsGrid, moreSlotsParent, OnClick_BtnTab))
};

// One machine on that panel.
class MoreSlotsSingle : public Component {
 public:
  // May destroy its own object, so the caller shouldn't use the entry afterwards.
  void Setup(const Ref<TournamentRow>& row, int machine, bool isLocked);

 private:
  void OnClick_GoWin();

  Ref<Image> img;
  Ref<Object> lockObj;
  Color lockedColor;
  Ref<TournamentRow> controller;
  int id = 0;
  BOOST_DESCRIBE_CLASS(MoreSlotsSingle, (Component), (), (), (img, lockObj, lockedColor, OnClick_GoWin))
};
