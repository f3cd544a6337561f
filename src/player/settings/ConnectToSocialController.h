// The social account that a guest connects has played before: which of the two goes on? Answers true for the account.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

class ConnectToSocialController : public PopupBase {
 public:
  struct Side {
    Ref<Button> apply;
    Ref<Text> coins, level, club, userId, lastPlayed;
    BOOST_DESCRIBE_CLASS(Side, (), (apply, coins, level, club, userId, lastPlayed), (), ())
  };

  void initPopup(const AnyData& data) override;

 private:
  template <class Player>
  void Show(const Side& side, const Player& player, bool answer);

  Side social, current;
  BOOST_DESCRIBE_CLASS(ConnectToSocialController, (PopupBase), (), (), (social, current))
};
