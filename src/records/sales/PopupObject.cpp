/*
 * Registers the pop-up envelope and unpacks what it holds, whether that came as an object or as
 * text.
 */
#include "records/sales/PopupObject.h"

namespace objectLogic {

REGISTER_RECORD(PopupObject);

Json PopupObject::Content() const {
  // Text that cannot be parsed gives an empty Json instead of an error. Anything that is not text
  // is returned as it stands, and object itself stays unchanged.
  return object.IsText() ? Json::Parse(object.Text()).value_or(Json()) : object;
}

}  // namespace objectLogic
