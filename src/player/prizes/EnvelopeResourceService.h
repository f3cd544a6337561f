// Knows of which type each envelope is. The server tells once, at the start.
#pragma once

#include "core/VoraSingleton.h"
#include "engine/motion/Job.h"
#include "records/prizes/EnvelopeRecords.h"

namespace engine {
struct HttpAnswer;
}

class EnvelopeResourceService : public VoraSingleton<EnvelopeResourceService> {
 public:
  void InitResourceService();
  Job LoadResourcesAsync();  // done when the answer has been handled, good or bad
  const std::vector<objectLogic::Envelope>& Envelopes() const { return _envelopes; }

 private:
  void TakeAnswer(const HttpAnswer& answer);

  std::vector<objectLogic::Envelope> _envelopes;
};
