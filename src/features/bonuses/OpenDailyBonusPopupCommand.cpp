/*
 * Decides whether the daily bonus is due and which of its pop-ups to open. InternalExecute checks
 * the conditions, chooses by club unless the vault is switched on, and reports the bonus once per
 * login. It then either calls OpenChosen at once or leaves that to the adverts' event. OpenChosen
 * checks again, since the wait may have been long, and picks the template and the package.
 */
#include "features/bonuses/OpenDailyBonusPopupCommand.h"

#include "core/ConstPlayerPrefs.h"
#include "core/OfLogin.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "features/notifications/NotificationManager.h"
#include "kit/AfterGifts.h"
#include "player/adverts/VoraAdsService.h"
#include "player/analytics/ClientEventManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/User.h"

using Vora::Clubs::ClubType;

void OpenDailyBonusPopupCommand::InternalExecute() {
  if (!CheckForDailyBonus()) return;
  auto& user = *GameState::user;
  bool isVault = user.enableBySwitch && user.enableBySwitch->openVault;
  // With the vault switched on the club is not looked at, so neither the pop-up's name nor
  // _isClubDaily is set here.
  if (!isVault && !ChooseByClub()) return;
  if (_paid && !_isClubDaily) return;  // the new login has found the player in no club
  static OfLogin<bool> isReported;     // one that was closed comes again
  // The flag is touched only if the tests before it pass, so a run that does not qualify leaves
  // the report to a later one.
  if ((isVault || user.club) && !_paid && !std::exchange(*isReported, true)) {
    ClientEventManager::SendEvent("DAILY_BONUS_COLLECT", AnalyticType::Attribution | AnalyticType::AnalyticsService);
    NotificationManager::Instance().ShowNotificationPermissionPopup(SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT);
  }
  // Held in a member over the wait for the adverts, until OpenChosen takes it.
  _gift = GiftOnItsWay();
  auto& adverts = VoraAdsService::Instance();
  // The template for a club depends on whether there are daily adverts, so it has to wait until
  // their setup has finished. The ordinary one does not, and is content with an initialized
  // service.
  bool needsNone = adverts.IsInitialized() && !_isClubDaily;
  if (needsNone || adverts.HasFinishedInitializing()) return OpenChosen();
  adverts.OnAdsFinishedInitializing.AddSingle({this, &OpenDailyBonusPopupCommand::OpenChosen});
}

// Not on the player's first day, and not before the tutorial is over.
bool OpenDailyBonusPopupCommand::CheckForDailyBonus() const {
  auto& user = GameState::user;
  // A bonus that was already paid is shown without the conditions below.
  if (_paid) return true;
  if (!user || user->dailyBonus < 0 || !user->levelInfo || user->levelInfo->dailyBonus.empty()) return false;
  if (Preferences::GetInt(ConstPlayerPrefs::FINISHED_TUTORIAL_FIRST_TIME) != 1) return false;
  auto created = DateTime::Parse(user->create_date);
  // Counts a full 24 hours, not a change of date: an account made at 10:00 gets its first bonus
  // from 10:00 the next day. A date that can't be parsed gives none.
  return created && Clock::Local() - created->Local() >= std::chrono::days(1);
}

bool OpenDailyBonusPopupCommand::ChooseByClub() {
  auto& club = GameState::user->club;
  // A player without a club is treated like one in NONE and gets the ordinary pop-up.
  switch (club ? club->clubEnum() : ClubType::NONE) {
    case ClubType::LEFT:
    case ClubType::NONE:
    case ClubType::MILLIONAIRE:
      _popupName = "DAILY_BONUS";
      return true;
    case ClubType::BILLIONAIRE:
      _popupName = "BILLIONAIRES_DAILY_BONUS";
      break;
    case ClubType::TRILLIONAIRE:
      _popupName = "TRILLIONAIRES_DAILY_BONUS";
      break;
    case ClubType::QUADRILLIONAIRECLUB:
      _popupName = "QUADRILLION_DAILY_BONUS";
      break;
    default:
      log::Error("OpenDailyBonusPopupCommand - Invalid Club Enum - Process Will Not Continue");
      return false;
  }
  // Reached only from the three clubs that have their own pop-up; the assignment also gives the
  // result, true.
  return _isClubDaily = true;
}

void OpenDailyBonusPopupCommand::OpenChosen() {
  // The event must not open the pop-up a second time.
  VoraAdsService::Instance().OnAdsFinishedInitializing.RemoveListener({this, &OpenDailyBonusPopupCommand::OpenChosen});
  // Taken out before the check, so that the command no longer holds it if the bonus is not due any
  // more.
  auto gift = std::exchange(_gift, {});
  if (!CheckForDailyBonus()) return;
  bool hasAdverts = VoraAdsModel::Instance().HasDailyAds() && !PlayState::isInPlatinumClub;
  auto clubTemplate = hasAdverts ? DAILY_BONUS_ADS_PREFAB : CLUB_DAILY_BONUS_PREFAB_NAME;
  auto package = _isClubDaily ? AssetBundleControllerType::CLUB_DAILY_BONUS : AssetBundleControllerType::DAILY_BONUS;
  std::string templateName = _isClubDaily ? clubTemplate : DAILY_BONUS_PREFAB_NAME;
  // The ordinary and the club pop-ups have a name and are refused if already open; one without a
  // name may open again.
  Open({.package = package,
        .templateName = templateName,
        .request = Popup::New()
                       ->WithName(_popupName)
                       ->WithNotification(PopupShowNotification::All)
                       ->WithBundleType(package)
                       ->WithData(_paid),
        .ifOpen = _popupName.empty() ? IfOpen::Again : IfOpen::Refuse,
        .failureTexts = {"OpenDailyBonusPopupCommand Error couldn't find prefab object named " + templateName +
                             " in AssetBundle !",
                         Format("{0} Error couldn't download {1} AssetBundle !", "OpenDailyBonusPopupCommand",
                                NameOf(package))},
        .isOwed = true,
        .gift = gift});
}
