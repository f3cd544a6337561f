// The looks of single features, as far as the server changes them. A feature without its section looks as it was built.
#pragma once

#include "core/Names.h"
#include "engine/records/Record.h"
#include "records/prizes/PrizeTypes.h"

enum class BtnActionType;

namespace objectLogic {

struct ScratchCardDesign {
  int prizesTableTop = 0, prizesTableLeft = 0;
  std::string CoverOneURL;  // unless the card has a cover of its own
  std::string SymbolSpriteURL, BackgroundURL;
  BOOST_DESCRIBE_CLASS(ScratchCardDesign, (),
                       (prizesTableTop, prizesTableLeft, CoverOneURL, SymbolSpriteURL, BackgroundURL), (), ())
};

// Backgrounds of the pop-up for a completed task.
struct ChallengesDesign {
  std::string main, task;
  BOOST_DESCRIBE_CLASS(ChallengesDesign, (), (main, task), (), ())
};

// The first that there is: the address, the video of the album's package, none.
struct StampAlbumDynamicVideoConfig {
  std::string videoClipURL;
  bool useVideoFromAssetBundle = false;
  BOOST_DESCRIBE_CLASS(StampAlbumDynamicVideoConfig, (), (videoClipURL, useVideoFromAssetBundle), (), ())
};
struct StampsAlbum {
  std::string footerIcon, goldenAlbumFooter, footerIconText;
  std::string bg_sound, envelope_sound;
  bool isNewAlbum = false;
  Shared<StampAlbumDynamicVideoConfig> stampAlbumDynamicVideoConfig;
  BOOST_DESCRIBE_CLASS(StampsAlbum, (),
                       (footerIcon, goldenAlbumFooter, footerIconText, bg_sound, envelope_sound, isNewAlbum,
                        stampAlbumDynamicVideoConfig),
                       (), ())
};

struct HighRollersLoungePopupDesign {
  int globalMaxClickCounter = 0;
  std::string unlockPopupId;
  std::vector<std::string> supportedSlots;  // the machines that offer the lounge
  BOOST_DESCRIBE_CLASS(HighRollersLoungePopupDesign, (), (globalMaxClickCounter, unlockPopupId, supportedSlots), (), ())
};

// The survivor tournament.
struct TournamentRoyalDesign {
  int positionIndex = 0;  // among the machines
  int tvIdleStateDisplayDuration = 0;
  int maxPrizesToShowInWelcomePopup = 0;  // below 1: all
  BOOST_DESCRIBE_CLASS(TournamentRoyalDesign, (),
                       (positionIndex, tvIdleStateDisplayDuration, maxPrizesToShowInWelcomePopup), (), ())
};

// The link by which players invite others.
struct ShareSettings {
  std::string titleText = "Join Me in playing Voralia!";
  std::string descriptionText = "Click this link to join me";
  BOOST_DESCRIBE_CLASS(ShareSettings, (), (titleText, descriptionText), (), ())
};

// The amount counts up, and the pop-up grows with it at these shares of the time.
struct BigWinPopupDesign {
  float totalAnimationDuration = 10;  // in seconds
  float megaWinPercentage = 0.33f;
  float dovededoWinPercentage = 0.75f;  // goes before the mega win
  BOOST_DESCRIBE_CLASS(BigWinPopupDesign, (), (totalAnimationDuration, megaWinPercentage, dovededoWinPercentage), (),
                       ())
};

struct VoucherDesign {
  BtnActionType storeAction{-1}, saleAction{-1};  // none
  BOOST_DESCRIBE_CLASS(VoucherDesign, (), (storeAction, saleAction), (), ())
};

struct HourlyBonusDesign {
  std::int64_t maxAmountBeforeFormatting = 0;
  BOOST_DESCRIBE_CLASS(HourlyBonusDesign, (), (maxAmountBeforeFormatting), (), ())
};

struct InfinitiChallengesDesign {
  bool toggleSecondaryBar = false;
  BOOST_DESCRIBE_CLASS(InfinitiChallengesDesign, (), (toggleSecondaryBar), (), ())
};

// Another icon for a kind of prize. Without an address the built-in one comes back.
struct AvailablePrizeImageOverrideData {
  std::string prizeURL;
  AvailablePrizes prizeType{};
  int prizeTypeID = 0;  // which wheel or card
  BOOST_DESCRIBE_CLASS(AvailablePrizeImageOverrideData, (), (prizeURL, prizeType, prizeTypeID), (), ())
};

// Push notifications.
struct NotificationsFeatureDesign {
  int TimeInMinutesForRegisterReTry = 5;
  BOOST_DESCRIBE_CLASS(NotificationsFeatureDesign, (), (TimeInMinutesForRegisterReTry), (), ())
};

}  // namespace objectLogic
