// Envelopes that the player has opened. The server keeps each until it has heard of that; one that a login brings again
// all the same stays shut.
#pragma once

#include <string>
#include <vector>

#include "records/albums/StampsEnvelope.h"

namespace ShownEnvelopes {

void Add(const std::shared_ptr<objectLogic::StampsEnvelope>& envelope);
void Add(const std::vector<std::string>& uniqIds);  // several at once
void TakeOut(std::vector<Shared<objectLogic::StampsEnvelope>>& pending);
bool Has(const std::string& uniqId);

}  // namespace ShownEnvelopes
