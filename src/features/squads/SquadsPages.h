// The two paged screens that open over the score page.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "features/squads/SquadsCoreManager.h"
#include "ui/widgets/pages/PageSwiperBase.h"

namespace Features::Squads::Popups {

using namespace General;

void FillIn(Text& label, std::string_view place, const std::string& text);  // every "{place}" that it has
std::string DateAndTime(const DateTime& date);                              // in two colours

class SquadsInfoPopup : public PageSwiperBase {
 public:
  // Needs a current event in the manager. Meant for a fresh copy, since the first call uses up the
  // marks in the slides.
  void SetPopup(const SquadsCoreManager& manager);
  void OnClickNextScreen() override;
  void OnClickPrevScreen() override;
  void OnClickedClose() override;

 protected:
  void OnStart() override;

 private:
  Ref<Animator> _animator;
  Ref<Text> Slide1Text, Slide2Text, Slide3Text;
  // The position is the squad id, so the order counts: element 2 shows squad 2.
  std::vector<Ref<Image>> squadsImages;
  BOOST_DESCRIBE_CLASS(SquadsInfoPopup, (PageSwiperBase), (), (),
                       (_animator, Slide1Text, Slide2Text, Slide3Text, squadsImages))
};

class SquadsTutorialPopup : public PageSwiperBase {
 public:
  // Needs GameState::user for the name, unless Part1Text is unset, in which case no text is
  // filled.
  void Init(const std::string& eventName, const std::string& mission);
  void OnClickNextScreen() override;
  // Skipping fades the screen out where it stands; it does not pass through the remaining pages.
  void OnClickedSkip() override { OnReachedLastPage(); }
  void OnReachedLastPage() override;

 private:
  // The page turn in waiting, which doubles as the flag that blocks further clicks.
  Job _turning;
  Ref<Text> Part1Text;
  BOOST_DESCRIBE_CLASS(SquadsTutorialPopup, (PageSwiperBase), (), (), (Part1Text))
};

}  // namespace Features::Squads::Popups
