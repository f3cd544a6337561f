/*
 * Registers ExtendedDropDownList with the engine as a component.
 */
#include "ui/widgets/ExtendedDropDownList.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(ExtendedDropDownList);
