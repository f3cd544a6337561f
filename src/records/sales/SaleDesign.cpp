/*
 * Registers each record of the pop-up designs, from the plain placement of an object up to the
 * whole design of a sale or a general pop-up. The bare names resolve here because the header pulls
 * the nested Objects namespaces into DynamicPopups.
 */
#include "records/sales/SaleDesign.h"

namespace DynamicPopups {

REGISTER_RECORD(GameObjectBasicData);
REGISTER_RECORD(Distance);
REGISTER_RECORD(UIColorEffectWrapper);
REGISTER_RECORD(UIExtraEffector);
REGISTER_RECORD(PopupText);
REGISTER_RECORD(ImageData);
REGISTER_RECORD(EnvelopeStyle);
REGISTER_RECORD(PercentageImagesStyle);
REGISTER_RECORD(ButtonActionStructure);
REGISTER_RECORD(PopupDesignStructure);
REGISTER_RECORD(SalePopupText);
REGISTER_RECORD(SaleBlock);
REGISTER_RECORD(SalePopupTimer);
REGISTER_RECORD(VoucherIndication);
REGISTER_RECORD(AreYouSureCloseData);
REGISTER_RECORD(SalePopupDesign);
REGISTER_RECORD(GeneralButtonAction);
REGISTER_RECORD(VideoData);
REGISTER_RECORD(WatchAd);
REGISTER_RECORD(SpaceVector);
REGISTER_RECORD(PrizesContainer);
REGISTER_RECORD(GeneralPopupDesignData);

}  // namespace DynamicPopups
