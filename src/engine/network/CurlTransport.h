// Carries HTTP requests over the network.
#pragma once

#include <memory>

#include "engine/network/HttpTransfer.h"

namespace engine {

// Readies a CURL handle: which servers it believes, and where it tells what went wrong. "problem" outlives it.
void PrepareConnection(void* easy, char* problem);

class CurlTransport : public HttpTransport {
 public:
  CurlTransport();
  ~CurlTransport() override;
  void Start(const std::shared_ptr<HttpTransfer>& transfer) override;
  void Stop(const std::shared_ptr<HttpTransfer>& transfer) override;
  void Step() override;

 private:
  struct Job;
  bool MayBeForgotten() const;
  void UseNewConnections();

  void* _multi;
  std::shared_ptr<void> _connections;  // that new requests may use
  double _askedAt = 0;
  double _secondsToConnect = 0;  // as the latest connection did; it tells how slow the line is
  std::vector<std::unique_ptr<Job>> _jobs;
};

}  // namespace engine
