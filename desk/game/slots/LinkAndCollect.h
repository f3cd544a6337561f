// Hold and spin with two more symbols. On the last reel a collector pays all coins that show, when they are too few for
// the bonus; in the bonus a double makes the plain coins worth twice as much.
#pragma once

#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {

class LinkAndCollect : public HoldAndSpin {
 public:
  static constexpr int Double = 17, Scatter = 18, Collector = 19;
  static constexpr const char *COLLECT = "collect", *DOUBLE = "double";

  explicit LinkAndCollect(Description description);  // it gets its symbols

  std::vector<std::string> Features() const override;
  void AddToGameData(Json& data, Seat& seat) const override;
  void Arrange(Round& round) const override;
  void AwardFeatures(Round& round) const override;
  Json SpinSelector(const Json& question, Seat& seat) const override;

 private:
  void Collect(Round& round, Cell collector) const;
  void DropDouble(Seat& seat) const;
};

}  // namespace desk::slots
