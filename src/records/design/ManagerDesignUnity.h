// How the server shapes the features: texts, pictures, places and switches. Screens read their section whenever they
// are built; nothing writes it.
#pragma once

#include "records/design/FeatureDesigns.h"
#include "records/design/LobbyDesign.h"

// Sections that belong to features. Until a feature registers its type, the section only keeps its JSON.
namespace Vora::Clubs {
struct PlatinumClubDesigner;
}
namespace Vora::Design {
struct LoungeDesign;
struct TutorialDesign;
}  // namespace Vora::Design
namespace Vora::Features::LeagueOfStars {
struct LeagueOfStarsDesign;
}
namespace Vora::Pets {
struct PetsFTUeMissionsDesign;
struct PetsFTUeTutorialDesign;
}  // namespace Vora::Pets
namespace Vora::PremiumSupport {
struct PremiumSupportDesign;
}

namespace objectLogic {

struct DynamicVideoPopupFeatureDesign;
struct PetsFeatureDesign;
struct QuestChallengesDesign;

struct ManagerDesignUnity : convertableObjects {
  // The server's; until it has come, the defaults.
  static const ManagerDesignUnity& Current();
  // A section of it; the section's own defaults when the server sends none.
  template <class Section>
  static const Section& Current(Shared<Section> ManagerDesignUnity::*section) {
    static const Section defaults;
    const auto& sent = Current().*section;
    return sent ? *sent : defaults;
  }

  std::vector<std::string> puzzleCompletionCollections;  // pictures of finished rooms in the lounge
  std::string privacyPolicyUrl, termsOfUseUrl;
  std::int64_t facebookIncentiveAmount = 0;
  int newUserDays = 0;  // how long after its creation an account counts as new

  // ---- The lobby ----
  Shared<LobbyDesign> lobbyDesign;
  Shared<UserLobbyDesign> userLobbyDesign;
  Shared<HighRollersLoungeLobbyIconDesign> highRollersLoungeLobbyIconDesign;
  std::vector<Shared<DynamicLobbyIcon>> dynamicLobbyIcons;
  bool enableLoungeWidget = false;
  Shared<InboxAndGifts> inboxAndGifts;

  // ---- Features ----
  Shared<ScratchCardDesign> scratchCardDesign;
  Shared<ChallengesDesign> challengesDesign;
  Shared<StampsAlbum> stampsAlbum;
  Shared<HighRollersLoungePopupDesign> highRollerLoungePopupDesign;
  std::vector<AvailablePrizeImageOverrideData> availablePrizeImagesOverrideDataDesign;
  Shared<TournamentRoyalDesign> tournamentRoyalDesign;
  Shared<ShareSettings> shareSettings;
  Shared<BigWinPopupDesign> bigWinPopupDesign;
  Shared<VoucherDesign> voucherDesign;
  Shared<HourlyBonusDesign> hourlyBonusDesign;
  Shared<InfinitiChallengesDesign> infinitiChallengesDesign;
  Shared<Vora::Design::TutorialDesign> tutorialDesign;
  Shared<Vora::Pets::PetsFTUeMissionsDesign> petsFTUeMissionsDesign;
  Shared<Vora::Pets::PetsFTUeTutorialDesign> petsFTUeTutorialDesign;
  Shared<::objectLogic::QuestChallengesDesign> QuestChallengesDesign;
  Shared<Vora::Features::LeagueOfStars::LeagueOfStarsDesign> LeagueOfStarsDesign;
  Shared<Vora::Design::LoungeDesign> loungeDesign;
  Shared<::objectLogic::DynamicVideoPopupFeatureDesign> DynamicVideoPopupFeatureDesign;

  // ---- These are there even when the server sends none ----
  Shared<Vora::Clubs::PlatinumClubDesigner> PlatinumClubDesign = MakePart<Vora::Clubs::PlatinumClubDesigner>();
  Shared<::objectLogic::NotificationsFeatureDesign> NotificationsFeatureDesign =
      MakePart<::objectLogic::NotificationsFeatureDesign>();
  Shared<Vora::PremiumSupport::PremiumSupportDesign> PremiumSupportDesign =
      MakePart<Vora::PremiumSupport::PremiumSupportDesign>();
  Shared<::objectLogic::PetsFeatureDesign> PetsFeatureDesign;  // from AppDesign::SupplyPetsDesign on

  // How lobby and loading screen look to the player; none when the server leaves it to the game.
  Shared<UserLobbyDesignData> GetCurrentUserLobbyDesignData() const;

  BOOST_DESCRIBE_CLASS(ManagerDesignUnity, (convertableObjects),
                       (puzzleCompletionCollections, privacyPolicyUrl, termsOfUseUrl, facebookIncentiveAmount,
                        newUserDays, scratchCardDesign, challengesDesign, stampsAlbum, inboxAndGifts, lobbyDesign,
                        userLobbyDesign, highRollersLoungeLobbyIconDesign, highRollerLoungePopupDesign,
                        dynamicLobbyIcons, tutorialDesign, petsFTUeMissionsDesign, petsFTUeTutorialDesign,
                        PlatinumClubDesign, PetsFeatureDesign, QuestChallengesDesign, LeagueOfStarsDesign,
                        enableLoungeWidget, loungeDesign, availablePrizeImagesOverrideDataDesign, tournamentRoyalDesign,
                        NotificationsFeatureDesign, PremiumSupportDesign, DynamicVideoPopupFeatureDesign, shareSettings,
                        bigWinPopupDesign, voucherDesign, hourlyBonusDesign, infinitiChallengesDesign),
                       (), ())
};

}  // namespace objectLogic
