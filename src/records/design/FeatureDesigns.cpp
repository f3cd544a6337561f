/*
 * Registers the record types for the looks of single features. The header only declares
 * BtnActionType ahead, so its own header is included here, for the two actions of VoucherDesign.
 */
#include "records/design/FeatureDesigns.h"

#include "records/BtnActionType.h"
#include "records/prizes/AvailablePrizes.h"

namespace objectLogic {

REGISTER_RECORD(ScratchCardDesign);
REGISTER_RECORD(ChallengesDesign);
REGISTER_RECORD(StampAlbumDynamicVideoConfig);
REGISTER_RECORD(StampsAlbum);
REGISTER_RECORD(HighRollersLoungePopupDesign);
REGISTER_RECORD(TournamentRoyalDesign);
REGISTER_RECORD(ShareSettings);
REGISTER_RECORD(BigWinPopupDesign);
REGISTER_RECORD(VoucherDesign);
REGISTER_RECORD(HourlyBonusDesign);
REGISTER_RECORD(InfinitiChallengesDesign);
REGISTER_RECORD(AvailablePrizeImageOverrideData);
REGISTER_RECORD(NotificationsFeatureDesign);

}  // namespace objectLogic
