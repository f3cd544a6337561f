// How the server tailors the game for one player: switches, the segment for prices, experiments.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

// Without this record every switch counts as off.
struct EnableBySwitch {
  // Nearly all switches start as false, so one that the server does not mention leaves its feature
  // off.
  bool carosel = false, cache = false, isSpinRedesign = false, dailyWheelOfFortune = false, seasonChallenges = false,
       albumClawMachine = false;
  bool chaseQualifications = false, EnableBetMemory = false;
  // The Disable switches work the other way round: true turns something off. Their default, and
  // equally a missing record, therefore leaves analytics and exception logging running.
  bool DisableFirebaseAnalytics = false, DisableAdjustAnalytics = false, DisableOneSignalAnalytics = false;
  bool DisableExceptionLogging = false, DisableButtonPixelEvent = false;
  // Starts as true, unlike most of its neighbours. A record that does not mention it leaves it on,
  // while having no record at all counts as off, so the two cases must not be treated alike.
  bool NotificationReTryMechanism = true;
  bool pets = false, mongo_clean_code = false, questChallenges = false, questChallengesQualification = false,
       unityBonus = false;
  bool tournamentRoyaleSurvival = false, spinOfFortune = false, adsMonetization = false, adUnitsArray = false,
       petChallenges = false;
  bool leagueOfStarsNewServerAPI = false, lowMemoryFeature = false, teams = false;
  // The other switch that starts as true; the same difference between an unmentioned switch and a
  // missing record applies.
  bool newInbox = true;
  // Here voraCoinsQuintillion is a yes or no, unlike the number of the same name in Winnings.
  bool newStampsAlbum = false, scratchCardV3 = false, voraCoinsQuintillion = false, IAPBuyUsingHttp = false;
  bool bets_groups = false, slotHuntBetsWeight = false, miniGameBetsWeight = false, albumBetsWeight = false,
       collectionModelsBetsWeight = false;
  bool celebLeagueBetsWeight = false, chaseBetsWeight = false, questsChallengesBetsWeight = false;
  bool inviteFriendsRewards = false, highRollersLoungePopup = false, useSlotCameraSettingsFromAdmin = false,
       endlessSaleRedesign = false;
  bool openVault = false, storeScratchBonus = false, modularCoinStore = false, restartVoraPass = false,
       useHttpSlotManager = false;
  // A switch has to be both declared and listed here; one left off the list keeps its default
  // whatever the server sends, without any error. The names are taken literally, so spellings such
  // as carosel, mongo_clean_code and EnableBetMemory belong to the format and cannot be tidied on
  // this side alone.
  BOOST_DESCRIBE_CLASS(
      EnableBySwitch, (),
      (carosel, cache, isSpinRedesign, dailyWheelOfFortune, seasonChallenges, albumClawMachine, chaseQualifications,
       EnableBetMemory, DisableFirebaseAnalytics, DisableAdjustAnalytics, DisableOneSignalAnalytics,
       DisableExceptionLogging, DisableButtonPixelEvent, NotificationReTryMechanism, pets, mongo_clean_code,
       questChallenges, questChallengesQualification, unityBonus, tournamentRoyaleSurvival, spinOfFortune,
       adsMonetization, adUnitsArray, petChallenges, leagueOfStarsNewServerAPI, lowMemoryFeature, teams, newInbox,
       newStampsAlbum, scratchCardV3, voraCoinsQuintillion, IAPBuyUsingHttp, bets_groups, slotHuntBetsWeight,
       miniGameBetsWeight, albumBetsWeight, collectionModelsBetsWeight, celebLeagueBetsWeight, chaseBetsWeight,
       questsChallengesBetsWeight, inviteFriendsRewards, highRollersLoungePopup, useSlotCameraSettingsFromAdmin,
       endlessSaleRedesign, openVault, storeScratchBonus, modularCoinStore, restartVoraPass, useHttpSlotManager),
      (), ())
};

// How the player buys; offers and their prices are picked by it. Comes with the login and is pushed when it changes.
struct Segment : convertableObjects {
  int key = 0;
  std::string value, date;
  // Kept apart from DFP, although both count days from a purchase. They are separate fields, and
  // nothing here makes them agree.
  int daysFromPurchase = 0, daysToPurchase = 0;
  int DFP = 0;    // days from purchase
  int PPS = 0;    // purchase pattern
  float ENP = 0;  // expected net payment
  float TC = 0, DSPC = 0, maxENP = 0;
  // Optional, so that a missing value stays distinct from a real 0. Check for a value before
  // reading; value_or(0) would blur the two.
  std::optional<float> fallbackENP, reducedENP, BENP;
  BOOST_DESCRIBE_CLASS(Segment, (convertableObjects),
                       (key, value, date, daysFromPurchase, daysToPurchase, DFP, PPS, ENP, TC, DSPC, maxENP,
                        fallbackENP, reducedENP, BENP),
                       (), ())
};

// A record without a version shows 0, so 0 alone does not tell whether a variant was assigned.
struct Experiment : convertableObjects {
  int id = 0;
  std::string type;
  int version = 0;  // the player's variant
  BOOST_DESCRIBE_CLASS(Experiment, (convertableObjects), (id, type, version), (), ())
};

// The player's group in the tournaments.
struct Group {
  DateTime date;
  int id = 0;
  BOOST_DESCRIBE_CLASS(Group, (), (date, id), (), ())
};

// Delays that testers put on spins.
struct DataForTestSpinCacheMobile {
  // All four start at 0, so a default-made record asks for no delay.
  int DELAY_FOR_SPIN_TEST_ONE = 0, DELAY_FOR_SPIN_TEST_TWO = 0, DELAY_FOR_SPIN_TEST_THREE = 0,
      DELAY_FOR_SPIN_TEST_FOUR = 0;
  BOOST_DESCRIBE_CLASS(DataForTestSpinCacheMobile, (),
                       (DELAY_FOR_SPIN_TEST_ONE, DELAY_FOR_SPIN_TEST_TWO, DELAY_FOR_SPIN_TEST_THREE,
                        DELAY_FOR_SPIN_TEST_FOUR),
                       (), ())
};

// The daily wheel sends this along, so far empty.
struct MobileUIData {
  // The empty lists are still needed: they make this a described type, which can be registered and
  // nested in DailyUI like the others.
  BOOST_DESCRIBE_CLASS(MobileUIData, (), (), (), ())
};
// Holds the empty record under the name mobileUIData, so members added to MobileUIData later need
// no change here.
struct DailyUI {
  Shared<MobileUIData> mobileUIData;
  BOOST_DESCRIBE_CLASS(DailyUI, (), (mobileUIData), (), ())
};

}  // namespace objectLogic
