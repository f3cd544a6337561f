// Keeps the player's platinum state, and watches for the end of the membership.
#pragma once

#include "core/BasicCommand.h"
#include "core/VoraSingleton.h"
#include "features/clubs/ClubState.h"

namespace Vora::Clubs {

class PlatinumClubService : public VoraSingleton<PlatinumClubService> {
 public:
  static constexpr const char* KnownMember = "PLATINUM_MEMBER";  // the player, until they have read of the end

  static PlatinumState PlatinumClubData();
  static bool IsEnabled() { return static_cast<bool>(PlatinumClubData()); }
  static bool IsInPlatinumClub() { return IsEnabled() && PlatinumClubData()->IsMember(); }
  static bool IsPlatinumExtended() { return IsInPlatinumClub() && PlatinumClubData()->leftPurchaseToExtend == 0; }
  static bool HasDailyGift();
  static bool IsDailyGiftAvailable() { return IsInPlatinumClub() && HasDailyGift(); }
  static void UpdatePlatinumClub(PlatinumState state);

  void Initialize();
  static void CheckSideButtonCreation();
  void CheckPlatinumRoutine(double firstLook = 0);  // watches anew, from so many seconds on

 private:
  void InitializePostLogin();
  static void CheckDroppedPlatinumClub();
  static void CheckIfAboutToDrop();
  static void CreateSideButton();
  void CheckupOnPlatinumTimeupRoutine();
  void ResetTimeupRoutine();

  Job _watch, _nextGift;
};

// Fetches the state, and opens the screen that its change calls for.
class CheckForPlatinumClupUpgradeCommand : public BasicCommand<> {
  void InternalExecute() override;
};

class CheckPlatinumDailyGiftCommand : public BasicCommand<> {
  void InternalExecute() override;
};

}  // namespace Vora::Clubs
