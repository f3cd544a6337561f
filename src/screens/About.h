// Who plays, and which build of the game it is.
#pragma once

#include "engine/text/Text.h"
#include "screens/SlideAwayPopup.h"

class About : public SlideAwayPopup {
 public:
  void OpenLink();  // the maker's web site
  void OnClick_OpenLink(const std::string& url);
  void OnExit() override { SlideAway(); }

 protected:
  void OnStart() override;

 private:
  Ref<Text> Version, UserId;
  BOOST_DESCRIBE_CLASS(About, (SlideAwayPopup), (OpenLink, OnClick_OpenLink), (), (Version, UserId))
};
