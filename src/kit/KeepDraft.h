// What somebody is writing when a long break closes its screen is there again once they come back to write.
#pragma once

#include "core/Names.h"
#include "engine/widgets/TextField.h"

// For a field in which a new text begins. Each text has a name of its own, such as the letter that it answers.
void KeepDraft(const Ref<TextField>& field, const std::string& name);
