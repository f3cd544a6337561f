/*
 * Runs the levels screen, where the player turns pages between the coin clubs. initPopup picks the
 * first page, SetUp draws it, and then OnFinishedInit lets the benefits component fill its rows. A
 * turn changes _viewed, redraws through UpdateMainDatas and raises OnMovedScreen, to which the
 * benefits and the title after a loss listen. The page decides the crest, buttons and benefits,
 * while the coins and the progress bar follow the player's own club. Tutorial and info pages are
 * loaded from the package and laid over the screen, with swipes off meanwhile.
 */
#include "features/clubs/UserClubsController.h"

#include <boost/algorithm/string/case_conv.hpp>

#include "core/ConstPlayerPrefs.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Preferences.h"
#include "features/clubs/BoughtClub.h"
#include "features/clubs/ClubCommands.h"
#include "features/clubs/PlatinumClubService.h"
#include "features/clubs/PlatinumCommands.h"
#include "features/clubs/UserClubsTutorialController.h"
#include "kit/UserClubsInfoController.h"
#include "player/balance/header.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "sound/GameSounds.h"
#include "ui/AutoSpin.h"

namespace Features::Clubs {

using namespace Vora::Clubs;

REGISTER_COMPONENT(UserClubsController);
REGISTER_COMPONENT(BenefitParentUi);
REGISTER_COMPONENT(UserClubsBenefitsManagement);

namespace {

constexpr auto Package = AssetBundleControllerType::USERCLUBS;

// Does no range check: MoveScreen tests the ends first, and UpdateNextClubIconLabel copes with a
// club that isn't found.
ClubType Beside(ClubType club, int step) {
  return static_cast<ClubType>(static_cast<int>(club) + step);
}

void PlaySound(const std::string& name) {
  // A name that isn't registered is passed over in silence, as may happen to the welcome sound of
  // a club outside the three that PlaySounds adds.
  if (GameSounds::instance->HasSound(name)) GameSounds::instance->PlaySound(SOUNDS_NAMES::other, name);
}

}  // namespace

void UserClubsController::initPopup(const AnyData& data) {
  PopupData->BundleType = Package;
  // What follows relies on these: GetFillAmount, for one, reads the table unchecked.
  if (!ClubTable() || !GameState::user || !GameState::user->club) return DestroyPopup();
  try {
    auto wanted = data.As<ClubType>();
    // Opens on the club named in the data, or else on the player's own.
    _viewed = wanted ? *wanted : OwnClub();
    if (_viewed <= ClubType::NONE) return UnloadAndDestroy();
    SetUp(bool(data.As<LostClub>()));
    // Raised after SetUp, when _viewed is settled; the benefits component fills the first page
    // from it.
    OnFinishedInit(_viewed);
    // Coins and platinum state can change while the screen is up, and both lead to the same full
    // redraw.
    header::VoraCoinsValueChanged.Add(this, [this](std::int64_t, std::int64_t) { UpdateMainDatas(); });
    VoraEventSystem::Instance().PlatinumClubUpdated.AddListener({this, [this] { UpdateMainDatas(); }});
  } catch (const std::exception& error) {
    // A screen that failed halfway through its setup is removed, not left standing half filled.
    log::Error("UserClubsController init failed - " + ExceptionText(error));
    DestroyPopup();
  }
}

void UserClubsController::SetUp(bool isLost) {
  constexpr const char* Entrances[] = {MIL_ANIM, BIL_ANIM, TRIL_ANIM, PLAT_ANIM};
  Get<SwipeDetector>()->OnFinishedSwipe.Add(this, &UserClubsController::OnSwipe);
  Get<Animator>()->SetTrigger(POPUP_OPEN_ANIM);
  // Club value 1 takes the first entrance, value 2 the second. The comparison keeps higher clubs
  // from reading past the array; they get no page entrance.
  if (_viewed <= ClubType::QUADRILLIONAIRECLUB) _page->SetTrigger(Entrances[static_cast<int>(_viewed) - 1]);
  UpdateMainDatas();
  UpdateNextClubIconLabel();
  if (isLost) return TitleAfterLoss();  // nothing to applaud
  PlaySounds();
  CheckForTutorial();
}

// Whoever turns to another club reads the usual title there.
void UserClubsController::TitleAfterLoss() {
  // The usual title is captured here, before show overwrites it for the first time.
  auto show = [this, usual = title->Value()](ClubType page) {
    title->Set(page == OwnClub() ? "Back in this club" : usual);
  };
  OnMovedScreen.Add(this, show);
  // OnMovedScreen is raised by page turns alone, so the first page has to be titled by hand.
  show(_viewed);
}

void UserClubsController::PlaySounds() {
  // The name is built from the enumerator: MILLIONAIRE gives "welcome_millionaire". It has to
  // match the names registered below.
  auto welcome = WELCOME_SOUND + boost::to_lower_copy(std::string(boost::describe::enum_to_string(OwnClub(), "")));
  for (std::string name :
       {LEVEL_UP_SOUND, CLAPS_SOUND, "welcome_millionaire", "welcome_billionaire", "welcome_trillionaire"})
    GameSounds::instance->AddSound(SOUNDS_NAMES::other, name, "Clubs/" + name);
  PlaySound(LEVEL_UP_SOUND);
  // Welcome and claps follow the level-up sound after 2.75 seconds; welcome is captured by value
  // because the local is gone by then.
  After(2.75, this, [welcome] {
    PlaySound(welcome);
    PlaySound(CLAPS_SOUND);
  });
}

// ---- What it shows

void UserClubsController::UpdateMainDatas() {
  // Children count from 0 and clubs from 1, so club value 3 lights the crest at index 2.
  for (auto& crest : _crests->Children()) crest->SetActive(crest->Index() + 1 == static_cast<int>(_viewed));
  // The fill comes first, as the edge's visibility and its position are both read back from it.
  _progressionFill->SetFill(GetFillAmount());
  _progressEdge->SetActive(_progressionFill->Fill() > MIN_FILL);
  CheckButtonState();
  UpdateProgressLabelByCurrentClub();
  SetProgressLabelIfInLastClub();
  _timeLeft->SetActive(HasBoughtClub());
}

void UserClubsController::UpdateProgressLabelByCurrentClub() {
  // The edge sits where the fill ends: a fill of 0.25 on a bar 400 wide puts it at x = 100. Its
  // height is kept.
  _progressEdge->place.SetAnchoredPosition(
      {_progressionFill->Fill() * _progressionFill->GetPlace().Width(), _progressEdge->place.AnchoredPosition().y});
  _coinsText->Set(ToText(OwnBalance(), "N0"));
}

void UserClubsController::SetProgressLabelIfInLastClub() {
  _progressionParent->SetActive(OwnClub() != ClubType::TRILLIONAIRE);
}

// Measures the own club, so turning pages doesn't move the bar. 250,000 coins with a maxVoraCoins
// of 1,000,000 give 0.25. A club that isn't in the table, or a limit of zero or less, gives 0 and
// avoids the division.
float UserClubsController::GetFillAmount() const {
  auto table = ClubTable();
  auto own = std::ranges::find(table->clubs, static_cast<int>(OwnClub()), &PqnClubs::UserClubs::id);
  if (own == table->clubs.end() || own->maxVoraCoins <= 0) return 0;
  return static_cast<float>(OwnBalance()) / static_cast<float>(own->maxVoraCoins);
}

void UserClubsController::CheckButtonState() {
  _prevButton->SetInteractable(_viewed != ClubType::MILLIONAIRE);
  _nextButton->SetInteractable(!IsLastClubForUser());
  // On the last page this button remains only while the platinum club is enabled.
  _whatIfButton->GetObject().SetActive(!IsLastClubForUser() || PlatinumClubService::IsEnabled());
}

void UserClubsController::UpdateNextClubIconLabel() {
  // If no picture is listed for the next club, the image stays as it is.
  auto next = std::ranges::find(_smallClubs, Beside(OwnClub(), 1), &ClubUiData::club);
  if (next != _smallClubs.end()) _currentClubImage->SetSprite(next->picture);
}

// ---- Pages

void UserClubsController::OnSwipe(SwipeDetector::SWIPE_TYPES swipe) {
  // Swipes during the first half second of a turn are dropped. The arrows are held off separately,
  // for a full second, by SetBackPrevBtnsRayState.
  if (_isMoving) return;
  if (swipe == SwipeDetector::LEFT) MoveScreen(+1);
  if (swipe == SwipeDetector::RIGHT) MoveScreen(-1);
}

void UserClubsController::OnClickedNextScreen() {
  // Past the last coin club comes the platinum club, which has a popup of its own; this screen
  // closes behind it.
  if (!IsLastClubForUser()) return MoveScreen(+1);
  New<OpenPlatinumBenefitsPopupCommand>()->With(PlatinumClubService::PlatinumClubData()).Execute();
  UnloadAndDestroy();
}

void UserClubsController::MoveScreen(int step) {
  if (step > 0 ? IsLastClubForUser() : _viewed <= ClubType::MILLIONAIRE) return;
  _isMoving = true;
  // Must change before UpdateMainDatas and OnMovedScreen, which both work from the new page.
  _viewed = Beside(_viewed, step);
  _page->SetTrigger(step > 0 ? NEXT_ANIM : PREV_ANIM);
  SetBackPrevBtnsRayState(false);
  UpdateMainDatas();
  After(1, this, [this] { SetBackPrevBtnsRayState(true); });
  After(0.5, this, [this] { _isMoving = false; });
  OnMovedScreen(GetCurrentViewedPage());
}

// ---- What lies over it

void UserClubsController::CheckForTutorial() {
  // The preference is written when the tutorial ends, so one that was broken off shows again at
  // the next opening.
  if (Preferences::Has(ConstPlayerPrefs::CLUBS_TUTORIAL) || GoesByItself(PopupData)) return;
  auto place = [this](Ref<Object> prefab) {
    DisableEnableRaycasters(false, false);
    Object::Copy(prefab, GetObject())->Get<UserClubsTutorialController>()->OnEnded.Add(this, [this] {
      DisableEnableRaycasters(true, false);
    });
  };
  LoadTemplateFromPackage(Package, CLUB_TUTORIAL_NAME, {this, place});
}

void UserClubsController::OnClickedInfoScreen() {
  auto place = [this](Ref<Object> prefab) {
    // Tested after loading, not on the tap: two quick taps may both load the template, but only
    // the first places a copy.
    if (std::exchange(_hasInfo, true)) return;
    DisableEnableRaycasters(false, true);
    auto pages = Object::Copy(prefab, GetObject())->Get<UserClubsInfoController>();
    // The screen fades back in as soon as the info pages begin to close; swipes wait until they
    // are destroyed.
    pages->OnClosing.Add(this, [this] { Tween::Fade(_main, 1, 0.4); });
    pages->OnPopupDestroyed.Add(this, [this] {
      _hasInfo = false;
      DisableEnableRaycasters(true, true);
    });
  };
  LoadTemplateFromPackage(Package, CLUB_INFO_NAME, {this, place});
}

void UserClubsController::DisableEnableRaycasters(bool state, bool fadesScreen) {
  Get<SwipeDetector>()->SetEnabled(state);
  if (fadesScreen) Tween::Fade(_main, state ? 1 : 0, 0.4);
}

void UserClubsController::UnloadAndDestroy() {
  // Close requests may come twice, from the button and from ClosePopup; only the first starts the
  // outro. DestroyPopup follows when the fade of _main is done.
  if (std::exchange(_isClosing, true)) return;
  Tween::Scale(_main->GetObject(), 0, 0.4);
  if (auto shade = GetBlackBG()) Tween::Fade(shade->Get<FadeGroup>(), 0, 0.3);
  Tween::Fade(_main, 0, 0.3).OnDone({this, &UserClubsController::DestroyPopup});
}

// ---- Benefits

void UserClubsBenefitsManagement::OnCreated() {
  auto screen = GetInParents<UserClubsController>();
  // Has to happen before initPopup raises OnFinishedInit, or the first page's rows would stay
  // unfilled.
  screen->OnFinishedInit.Add(this, &UserClubsBenefitsManagement::OnMovedScreen);
  screen->OnMovedScreen.Add(this, &UserClubsBenefitsManagement::OnMovedScreen);
}

// The position in Titles is the enum value: "Lobby Bonus" is found at 2, which is LOBBY_BONUS.
// Reorder both together. Case doesn't matter, and an unknown title gives NONE.
CLUB_BENEFITS_PRIZES UserClubsBenefitsManagement::GetPrizeTypeByString(const std::string& title) {
  static constexpr std::array Titles{"DAILY BONUS", "COIN PACKAGES", "LOBBY BONUS",
                                     "MAX BET",     "FRIEND GIFTS",  "LEVEL UP BONUS"};
  auto found = std::find(Titles.begin(), Titles.end(), boost::to_upper_copy(title));
  return found == Titles.end() ? CLUB_BENEFITS_PRIZES::NONE : static_cast<CLUB_BENEFITS_PRIZES>(found - Titles.begin());
}

void UserClubsBenefitsManagement::OnMovedScreen(ClubType viewed) {
  auto table = ClubTable();
  if (!table) return;
  auto rows = GetObject().GetAllInChildren<BenefitParentUi>(true);
  for (auto& club : table->clubs) {
    // A club whose number of benefits differs from the number of rows is skipped, so the rows keep
    // their former texts.
    if (club.id != static_cast<int>(viewed) || club.clientData.size() != rows.size()) continue;
    // Benefit i is compared with row i alone, so both lists must stand in the same order; a row of
    // another type is left as it was.
    for (size_t i = 0; i < rows.size(); ++i)
      if (GetPrizeTypeByString(club.clientData[i].title) == rows[i]->prizeType)
        UpdateBenefitClient(club.clientData[i], *rows[i], viewed);
  }
}

void UserClubsBenefitsManagement::UpdateBenefitClient(const PqnClubs::UserClubClientData& benefit, BenefitParentUi& row,
                                                      ClubType viewed) {
  // The first club's daily bonus is announced by a fixed text in the value field, with the title
  // left empty.
  bool isFirstBonus = row.prizeType == CLUB_BENEFITS_PRIZES::DAILY_BONUS && viewed == ClubType::MILLIONAIRE;
  row.titleText->Set(isFirstBonus ? "" : benefit.title);
  row.valueText->Set(isFirstBonus ? "MILLIONAIRES\n DAILY BONUS" : benefit.value);
}

}  // namespace Features::Clubs
