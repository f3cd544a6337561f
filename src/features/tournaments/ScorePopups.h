// Plain pop-ups for the prize of a tournament, a league and the champion of the day: an amount and one button. Nothing
// opens them at present: a tournament's last page is TournamentResultsPopup.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

class ScorePopup : public PopupBase {
 public:
  void ClosePopup() override;
  void PlayParticles();

 protected:
  void ShowPrize(std::int64_t coins, const std::string& id);
  void CollectFrom(const char* endpoint, const char* complaint);

  Ref<Text> Prize, Title;  // "{name}" in the title is the player's
  Ref<engine::Particles> Particles;
  Ref<Image> BgImage;
  Ref<Button> GetButton;
  std::string uniqID;

 private:
  bool _isLeaving = false;
  BOOST_DESCRIBE_CLASS(ScorePopup, (PopupBase), (PlayParticles), (Prize, Title, Particles, BgImage, GetButton), ())
};

class TournamentScoreController : public ScorePopup {
 public:
  void initPopup(const AnyData& data) override;
  void CollectTournamentPrize();

 private:
  Ref<Text> Rank, TournamentName;
  BOOST_DESCRIBE_CLASS(TournamentScoreController, (ScorePopup), (CollectTournamentPrize), (), (Rank, TournamentName))
};

class LeagueScoreController : public ScorePopup {
 public:
  void initPopup(const AnyData& data) override;
  void CollectLeaguePrize();
  BOOST_DESCRIBE_CLASS(LeagueScoreController, (ScorePopup), (CollectLeaguePrize), (), ())
};

class CofdScoreController : public ScorePopup {
 public:
  void initPopup(const AnyData& data) override;
  void CollectCotdPrize();
  BOOST_DESCRIBE_CLASS(CofdScoreController, (ScorePopup), (CollectCotdPrize), (), ())
};
