// Fetching content packages over the network.
#pragma once

#include <memory>
#include <string>

#include "engine/basics/Action.h"
#include "engine/basics/Guid.h"
#include "engine/content/Packages.h"

namespace engine {

struct PackageAnswer {
  bool arrived = false;
  int status = 0;       // the server's, 0 when it did not answer
  std::string problem;  // when it has not arrived
  bool lacksRoom = false;
};

// A package on its way. Copies speak of the same one.
class PackageDownload {
 public:
  // Answered exactly once, unless it is cancelled, and never inside this call. The file appears, or is replaced, when
  // the package has arrived undamaged. What a broken download left is continued by the next one.
  static PackageDownload Start(const std::string& address, const std::string& file, Action<const PackageAnswer&> done);

  void Cancel();        // its answer will not be heard
  bool IsDone() const;  // arrived, failed or cancelled
  double Progress() const;
  static bool LackedRoom();  // the last one that has ended: the player has to know

 private:
  friend class PackageCache;
  struct State;
  std::shared_ptr<State> _state;
};

// Packages that stay on the device in one version each, known by their address.
class PackageCache {
 public:
  static bool Has(const std::string& address, const Hash128& version);
  static bool HasUndamaged(const std::string& address, const Hash128& version);  // looks into it
  // Opens the package, after fetching it where this version is not there yet. None when that failed.
  static PackageDownload Fetch(const std::string& address, const Hash128& version,
                               Action<const PackagePtr&, const PackageAnswer&> done);
  static void Clear();
};

}  // namespace engine
