// How a league has ended for the player: shows rank and prizes, and collects them.
#pragma once

#include "engine/text/Text.h"
#include "features/league/LeaguePopup.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "ui/widgets/VoraButton.h"

namespace objectLogic {
// Forward declarations suffice, as the class takes both only by reference.
struct LeagueOfStarsRanking;
struct leagueScoreData;
}  // namespace objectLogic

class LeagueOfStarsResultsPopup : public LeaguePopup {
 public:
  void initPopup(const AnyData& data) override;

 private:
  // The new protocol's result: its prizes are added as cells, apart from the first coin prize.
  void ShowResult(const objectLogic::LeagueOfStarsRanking& result);
  // The old protocol's result: marks the pop-up so that Collect uses the old endpoint.
  void ShowResult(const objectLogic::leagueScoreData& result);
  void ShowStanding(int rank);
  void AddPrize(const AvailablePrizesUtils::Prize& prize);

  void Collect();
  template <class Answer>
  void Ask(const char* endpoint, void (*pay)(const Answer&, const Ref<Object>& from));

  Ref<Image> _backgroundImage;
  Ref<Animator> _popupAnimator;
  Ref<VoraButton> _confirmButton;
  Ref<Text> _playerNameText, _playerRankText, _coinsAmountText;
  // Each prize cell is a copy of the prefab, placed in the container.
  Ref<Object> _prizePREFAB, _prizesContainer;
  std::vector<Ref<Image>> _availablePrizesImages;  // the old protocol's fixed places
  // Set by ShowResult and sent back by Ask to name the result being collected.
  std::string _uniqID;
  bool _isOfOldProtocol = false;

  // Describes the widget fields; the id and the protocol flag are set in code and stay out.
  BOOST_DESCRIBE_CLASS(LeagueOfStarsResultsPopup, (LeaguePopup), (), (),
                       (_backgroundImage, _popupAnimator, _confirmButton, _playerNameText, _playerRankText,
                        _coinsAmountText, _prizePREFAB, _prizesContainer, _availablePrizesImages))
};
