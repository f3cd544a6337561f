// The levels screen: a page for each coin club, with its benefits and the player's way to the next.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/clubs/ClubState.h"
#include "ui/PopupBase.h"
#include "ui/widgets/pages/SwipeDetector.h"

namespace Features::Clubs {

using Vora::Clubs::ClubType;

// Looked up by club, so the order in _smallClubs is free.
struct ClubUiData {
  ClubType club = ClubType::NONE;
  SpritePtr picture;
  BOOST_DESCRIBE_CLASS(ClubUiData, (), (club, picture), (), ())
};

class UserClubsController : public PopupBase {
 public:
  // OnFinishedInit comes once, after the setup; OnMovedScreen comes with each completed call of
  // MoveScreen and not for the first page.
  Event<ClubType> OnFinishedInit, OnMovedScreen;

  void initPopup(const AnyData& data) override;
  void ClosePopup() override { UnloadAndDestroy(); }
  ClubType GetCurrentViewedPage() const { return _viewed; }
  // Asks about the page in view, not about the club that the player has reached.
  bool IsLastClubForUser() const { return _viewed >= ClubType::TRILLIONAIRE; }

 private:
  static constexpr const char *LEVEL_UP_SOUND = "levelUp_long", *WELCOME_SOUND = "welcome_", *CLAPS_SOUND = "claps";
  static constexpr const char *POPUP_OPEN_ANIM = "In", *MIL_ANIM = "InMillionair", *BIL_ANIM = "InBillionair",
                              *TRIL_ANIM = "InTrillionair", *PLAT_ANIM = "InPlatinum", *NEXT_ANIM = "Next",
                              *PREV_ANIM = "Back";
  static constexpr const char *CLUB_TUTORIAL_NAME = "Clubs_Tutorial", *CLUB_INFO_NAME = "Clubs.Info";
  // At or below this share the edge of the bar is hidden: 0.03 hides it, 0.05 shows it.
  static constexpr float MIN_FILL = 0.04f;

  // Answers the dialog with true, however the player left the screen.
  void OnRemoved() override { DialogResponse(true); }
  void SetUp(bool isLost);
  void TitleAfterLoss();
  void PlaySounds();
  void UpdateMainDatas();
  void UpdateProgressLabelByCurrentClub();
  void SetProgressLabelIfInLastClub();
  float GetFillAmount() const;
  void CheckButtonState();
  void UpdateNextClubIconLabel();

  void OnSwipe(SwipeDetector::SWIPE_TYPES swipe);
  void OnClickedNextScreen();
  void OnClickedPrevScreen() { MoveScreen(-1); }
  void MoveScreen(int step);
  // Switches touches for the whole group of arrows, without changing which single button is
  // enabled.
  void SetBackPrevBtnsRayState(bool state) { _arrows->takesTouches = state; }

  void CheckForTutorial();
  void OnClickedInfoScreen();
  void DisableEnableRaycasters(bool state, bool fadesScreen);
  void UnloadAndDestroy();

  Ref<Button> _whatIfButton, _nextButton, _prevButton;
  Ref<FadeGroup> _main, _arrows;
  Ref<Animator> _page;
  // The order of the children counts: child 0 belongs to club value 1.
  Ref<Object> _crests;  // one for each club, from the first on
  Ref<Text> title, _coinsText;
  Ref<Object> _timeLeft, _progressionParent, _progressEdge;
  Ref<Image> _progressionFill, _currentClubImage;
  std::vector<ClubUiData> _smallClubs;

  // The page in view, NONE until initPopup has chosen one. It may differ from OwnClub().
  ClubType _viewed = ClubType::NONE;
  // _isMoving holds off swipes during a turn, _isClosing is set once and stays set, and _hasInfo
  // is cleared when the info pages are destroyed.
  bool _isMoving = false, _isClosing = false, _hasInfo = false;
  BOOST_DESCRIBE_CLASS(UserClubsController, (PopupBase), (), (),
                       (OnClickedNextScreen, OnClickedPrevScreen, OnClickedInfoScreen, UnloadAndDestroy, _whatIfButton,
                        _nextButton, _prevButton, _main, _arrows, _page, _crests, title, _coinsText, _timeLeft,
                        _progressionParent, _progressEdge, _progressionFill, _currentClubImage, _smallClubs))
};

// The values from 0 to 5 are also positions in the title list of GetPrizeTypeByString, so a new
// kind needs its title at the same place there.
enum class CLUB_BENEFITS_PRIZES {
  NONE = -1,
  DAILY_BONUS,
  COIN_PACKAGES,
  LOBBY_BONUS,
  MAX_BET,
  FRIEND_GIFTS,
  LEVEL_UP_BONUS
};
// Repeats the enumerators by hand; one that is added above must be added here to be described.
BOOST_DESCRIBE_ENUM(CLUB_BENEFITS_PRIZES, NONE, DAILY_BONUS, COIN_PACKAGES, LOBBY_BONUS, MAX_BET, FRIEND_GIFTS,
                    LEVEL_UP_BONUS)

class BenefitParentUi : public Component {
 public:
  // Set for each row in the template. A row left at NONE matches only a benefit whose title is
  // unknown.
  CLUB_BENEFITS_PRIZES prizeType = CLUB_BENEFITS_PRIZES::NONE;
  Ref<Text> valueText, titleText;
  BOOST_DESCRIBE_CLASS(BenefitParentUi, (Component), (prizeType, valueText, titleText), (), ())
};

// Fills the benefits of the page that the screen has turned to.
class UserClubsBenefitsManagement : public Component {
 public:
  // Ignores upper and lower case, and returns NONE for a title it doesn't know.
  static CLUB_BENEFITS_PRIZES GetPrizeTypeByString(const std::string& title);

 protected:
  void OnCreated() override;

 private:
  // Serves both events of the screen, the first filling and each later turn, so it must not assume
  // that a page was shown before.
  void OnMovedScreen(ClubType viewed);
  static void UpdateBenefitClient(const PqnClubs::UserClubClientData& benefit, BenefitParentUi& row, ClubType viewed);
  BOOST_DESCRIBE_CLASS(UserClubsBenefitsManagement, (Component), (), (), ())
};

}  // namespace Features::Clubs
