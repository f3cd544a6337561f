// Turns the lines that the server pays into the machine's win records. It evaluates nothing itself.
#pragma once

#include "records/slots/Cells.h"
#include "slots/engine/SlotEvents.h"

class Slot;

class SlotCompute : public Component {
 public:
  std::vector<objectLogic::WinningLine> WinningLines;  // of the present spin
  std::vector<SlotWinDataPtr> lineResultData;
  SlotWinSpin slotWinSpin;

  SlotWinSpin calculateAllLinesWins();

 private:
  void Record(Slot& slot, const objectLogic::WinningLine& line);

  BOOST_DESCRIBE_CLASS(SlotCompute, (Component), (), (), ())
};
