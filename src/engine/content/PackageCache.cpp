/*
 * A package is downloaded into a new file beside its final place, read through as a check, and
 * renamed to its final name once it proves whole. Fetch starts such a download, or skips it when a
 * file that opens is already there; either way the waiting action is called through State::End. An
 * answer from the network leads from Ask to HearAnswer, and from there to Check, or straight to
 * End when it failed. One State is shared by the copies of a PackageDownload, the callback of its
 * call and its routine.
 */
#include "engine/content/PackageCache.h"

#include <filesystem>

#include "engine/basics/Clock.h"
#include "engine/content/Archive.h"
#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "engine/network/Http.h"
#include "engine/network/HttpTransfer.h"
#include "engine/platform/Preferences.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// Two files of 300,000 bytes are read in one frame, since the pause comes once 600,000 are
// counted. One larger file is still read in a single go.
constexpr size_t BytesCheckedInAFrame = 500'000;  // a few milliseconds

// Shared by the downloads: a failed answer sets or clears it, Check clears it, and Cancel and Skip
// leave it as it was.
bool lackedRoom = false;

std::string CacheFolder() {
  return Files::DataFolder() + "PackageCache/";
}

std::string FileOf(const std::string& address, const Hash128& version) {
  return CacheFolder() + Hash128::Of(address).ToText() + "-" + version.ToText();
}

// Nobody asks for an older version any more, nor for this one at the address from which it came before.
void RemoveOutdated(const std::string& file) {
  // Both parts keep the dash. For "A-1", the files "A-2" (same address) and "B-1" (same version)
  // go, while "B-2" stays. This relies on the form that FileOf gives to names.
  size_t beforeVersion = file.rfind('-');
  std::string address = file.substr(0, beforeVersion + 1), version = file.substr(beforeVersion);
  std::error_code error;
  for (const auto& each : fs::directory_iterator(CacheFolder(), error)) {
    const std::string& other = each.path().native();
    if (other != file && (other.starts_with(address) || other.ends_with(version))) Files::Delete(other);
  }
}

}  // namespace

struct PackageDownload::State {
  std::string file;
  Action<const PackageAnswer&> done;
  HttpCall call;
  Routine afterwards;
  double progress = 0;  // once the call is over
  bool isOver = false;

  // The call knows this state, too: they must let go of each other.
  void ForgetCall() {
    // The progress has to be read before the call is replaced by an empty one.
    progress = call.Progress();
    call = {};
  }
  std::string FreshFile() const { return file + ".new"; }
  // The second try that is planned keeps this state, but not what waits for the answer, such as a cover of the screen.
  void End(const PackageAnswer& answer) {
    // Set before the action runs, so that IsDone is already true for whoever is called.
    isOver = true;
    std::exchange(done, {})(answer);
  }

  static void Ask(const std::shared_ptr<State>& state, const std::string& address, bool isSecondTry = false);
  static void HearAnswer(const std::shared_ptr<State>& state, const HttpAnswer& answer);
  static Routine Check(std::shared_ptr<State> state);
  static Routine Skip(std::shared_ptr<State> state);
};

// A question that is lost without a sound would keep the package for half a minute.
void PackageDownload::State::Ask(const std::shared_ptr<State>& state, const std::string& address, bool isSecondTry) {
  constexpr double Patience = 12;
  state->call = Http::Send({.address = address, .file = state->FreshFile()},
                           [state](const HttpAnswer& answer) { HearAnswer(state, answer); });
  // The second try sets no timer, so there are two tries at most.
  if (isSecondTry) return;
  After(Patience, nullptr, [=, call = state->call] {
    if (call.IsDone() || call.Progress() > 0) return;
    HttpCall(call).Cancel();
    Ask(state, address, true);
  });
}

void PackageDownload::State::HearAnswer(const std::shared_ptr<State>& state, const HttpAnswer& answer) {
  state->ForgetCall();
  // 206 means that the server sent a part, the rest of a file begun earlier. Check reads the
  // joined file as it would a whole one.
  if (answer.status == 200 || answer.status == 206) {
    state->afterwards = Check(state);
  } else {
    lackedRoom = answer.problem == HttpTransfer::NoRoom;
    state->End({false, answer.status, answer.answered ? answer.message : answer.problem, lackedRoom});
  }
}

Routine PackageDownload::State::Check(std::shared_ptr<State> state) {
  // The state is a parameter by value: the coroutine keeps its own share of it while it waits
  // between frames.
  auto archive = Archive::Open(state->FreshFile());
  bool isWhole = archive != nullptr;
  size_t checked = 0;
  for (const auto& path : archive ? archive->Paths() : std::vector<std::string>()) {
    auto bytes = archive->Read(path);
    isWhole = isWhole && bytes;
    checked += bytes ? bytes->size() : 0;
    if (checked < BytesCheckedInAFrame) continue;
    checked = 0;
    co_await NextFrame();
  }
  // Whoever waits for it builds a screen, and needs a frame of its own for that.
  static std::uint64_t frameOfLastEnd = 0;
  // At least one frame passes, and one download ends per frame. If two get here in frame 100, the
  // first stores 100 and goes on; the second finds 100, waits, and ends in frame 101.
  do co_await NextFrame();
  while (std::exchange(frameOfLastEnd, Clock::Frame()) == Clock::Frame());
  std::error_code error;
  // The final name is given after the check, so an older file there stays usable until this
  // moment.
  if (isWhole) fs::rename(state->FreshFile(), state->file, error);
  lackedRoom = false;
  if (isWhole && !error) {
    Archive::NoteWhole(state->file);
    state->End({true, 200, {}});
  } else {
    // A damaged file must go, or the next download would continue it. After a failed answer,
    // HearAnswer leaves the file where it is for that purpose.
    Files::Delete(state->FreshFile());
    state->End({false, 200, isWhole ? error.message() : "The package arrived damaged"});
  }
}

Routine PackageDownload::State::Skip(std::shared_ptr<State> state) {
  // Waiting one frame keeps the promise that the answer is not heard inside Fetch.
  co_await NextFrame();
  state->End({true, 200, {}});
}

PackageDownload PackageDownload::Start(const std::string& address, const std::string& file,
                                       Action<const PackageAnswer&> done) {
  std::error_code error;  // a missing folder shows when the file is written
  fs::create_directories(fs::path(file).parent_path(), error);
  PackageDownload download;
  download._state = std::make_shared<State>(State{file, std::move(done)});
  State::Ask(download._state, address);
  return download;
}

void PackageDownload::Cancel() {
  if (IsDone()) return;
  _state->isOver = true;
  _state->done = {};
  // The call must be cancelled before ForgetCall, which drops the handle to it.
  _state->call.Cancel();
  _state->ForgetCall();
  _state->afterwards.Stop();
}

bool PackageDownload::IsDone() const {
  return !_state || _state->isOver;
}

double PackageDownload::Progress() const {
  return _state ? std::max(_state->progress, _state->call.Progress()) : 0;
}

bool PackageDownload::LackedRoom() {
  return lackedRoom;
}

bool PackageCache::Has(const std::string& address, const Hash128& version) {
  return Files::Exists(FileOf(address, version));
}

bool PackageCache::HasUndamaged(const std::string& address, const Hash128& version) {
  return Archive::Open(FileOf(address, version)) != nullptr;
}

PackageDownload PackageCache::Fetch(const std::string& address, const Hash128& version,
                                    Action<const PackagePtr&, const PackageAnswer&> done) {
  std::string file = FileOf(address, version);
  // The package can be null although the answer says it arrived, since opening it may fail by
  // itself.
  auto open = [file, done](const PackageAnswer& answer) {
    if (answer.arrived) RemoveOutdated(file);
    done(answer.arrived ? Packages::Open(file) : nullptr, answer);
  };
  // Has would accept a file that is there but can't be opened; this way such a file is fetched
  // again and replaced.
  if (!HasUndamaged(address, version)) return PackageDownload::Start(address, file, open);
  PackageDownload download;
  download._state = std::make_shared<PackageDownload::State>(PackageDownload::State{file, open});
  download._state->afterwards = PackageDownload::State::Skip(download._state);
  return download;
}

void PackageCache::Clear() {
  std::error_code error;
  fs::remove_all(CacheFolder(), error);
}

}  // namespace engine
