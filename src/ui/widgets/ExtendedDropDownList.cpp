#include "ui/widgets/ExtendedDropDownList.h"

#include "engine/Describe.h"

REGISTER_COMPONENT(ExtendedDropDownList);
