// What the league's pop-ups do alike: they wait for a background that the server names, and say when they are gone.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "kit/PlayerWaits.h"
#include "ui/PopupBase.h"

namespace Vora::Features::LeagueOfStars {
struct LeagueOfStarsDesign;
}

class LeaguePopup : public PopupBase {
 public:
  void ClosePopup() override;

 protected:
  struct Background {
    std::string url;        // none: the template's own
    std::string complaint;  // logged when it doesn't come
    bool notModifiedCounts = false;
  };

  static const Vora::Features::LeagueOfStars::LeagueOfStarsDesign& Design();  // that of the new protocol

  void Show(const Ref<Animator>& animator, const Ref<Image>& image, const Background& background);

 private:
  void OnDisabled() override;
  void ComeIn();

  Ref<Animator> _animator;
  std::optional<PlayerWaits> _wait;  // for the background

  BOOST_DESCRIBE_CLASS(LeaguePopup, (PopupBase), (), (), ())
};
