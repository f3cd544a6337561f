// The club's banner in the sign below the top bar. Its card tells how near the next club is.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "records/clubs/Club.h"

namespace Vora::Clubs {

class ClubPromoWidget : public VoraMonoton<ClubPromoWidget> {
 public:
  struct ClubField {
    ClubType club = ClubType::NONE;
    Ref<Object> label;
    BOOST_DESCRIBE_CLASS(ClubField, (), (club, label), (), ())
  };

  bool IsShowingClubWidget() const;
  void ShowClubPromo(ClubType type, float progress);
  void HideClubPromo();
  void OnWidgetBannerPressed();

 private:
  void OnStart() override;
  void OpenBenefits();
  void SetShown(bool isShown);

  std::vector<ClubField> _clubFields;
  Ref<FadeGroup> _card;
  Ref<Image> _progressFill;
  Ref<Text> _progressLabel;
  Ref<Object> _bar, _timeLeft;
  ClubType _shown = ClubType::NONE;
  Job _runningJob;
  BOOST_DESCRIBE_CLASS(ClubPromoWidget, (Component), (OnWidgetBannerPressed), (),
                       (OpenBenefits, _clubFields, _card, _bar, _progressFill, _progressLabel, _timeLeft))
};

}  // namespace Vora::Clubs
