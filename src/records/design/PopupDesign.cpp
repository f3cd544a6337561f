/*
 * Registers the records that make up a pop-up's layout, together with those of its monitor.
 */
#include "records/design/PopupDesign.h"

#include "records/BtnActionType.h"
#include "records/sales/PopupMonitor.h"

namespace objectLogic {

REGISTER_RECORD(GeneralActionClickData);
REGISTER_RECORD(ColorRecord);
REGISTER_RECORD(textEffect);
REGISTER_RECORD(GeneralText);
REGISTER_RECORD(PopUpByGame);
REGISTER_RECORD(PopupBackgroundImage);
REGISTER_RECORD(ButtonClose);
REGISTER_RECORD(BuyActionOutlineShadow);
REGISTER_RECORD(classBtnAction);
REGISTER_RECORD(BuyButton);
REGISTER_RECORD(CoinsMultiPopupTimer);
REGISTER_RECORD(GeneralPopupObject);

// PopupDesign.h only declares Monitor in advance; the include of PopupMonitor.h is there for the
// full type.
REGISTER_RECORD(Monitor);
REGISTER_RECORD(PopupMonitorMoreData);
REGISTER_RECORD(actualPrizeData);
REGISTER_RECORD(PopupMonitor);

}  // namespace objectLogic
