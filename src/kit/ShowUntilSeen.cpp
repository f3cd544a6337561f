#include "kit/ShowUntilSeen.h"

#include "core/ComesByItself.h"
#include "engine/motion/Job.h"
#include "engine/platform/Preferences.h"
#include "engine/records/Json.h"
#include "kit/PlayerWaits.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/PopupBase.h"

namespace {

constexpr double SecondsToSee = 1;

struct UnseenPopup {
  std::string name;
  int player;
  Action<> open;
  bool isUntilClosed = false;
  const std::type_info* page = nullptr;  // none: whatever has the name
  std::shared_ptr<void> receipt;         // as long as there is one, the server tells it again
  Ref<PopupBase> shown;                  // absent again once a login has taken it away
};
std::vector<UnseenPopup> unseen;

auto Waits(const std::string& name, const PopupBase* page = nullptr) {
  return [&name, page](const UnseenPopup& popup) {
    return popup.name == name && !popup.shown && (!page || !popup.page || *popup.page == typeid(*page));
  };
}

// Nobody has seen what lay below the cover of a wait all the time.
void OnceSeen(PopupBase& popup, const Action<>& act) {
  After(SecondsToSee, &popup, [=, &popup] { PlayerWaits::DoesAny() ? OnceSeen(popup, act) : act(); });
}

void Show(const UnseenPopup& popup) {
  unseen.push_back(popup);
  popup.open();
}

// What the device holds as shown though its page still waits: the preference, its value and the page. Kept there, too,
// since the program may end before that page comes up.
constexpr const char* EarlyMarks = "MARKED_BEFORE_SEEN";

Json::List MarksBeforeSeen() {
  return Json::Parse(Preferences::GetText(EarlyMarks)).value_or(Json()).Elements();
}

void KeepMarksOf(const std::string& popup) {
  auto marks = MarksBeforeSeen();
  auto isOfIt = [&](const Json& mark) { return mark[2].Text() == popup; };
  if (std::erase_if(marks, isOfIt) > 0) Preferences::SetText(EarlyMarks, Json(marks).Write());
}

void ForgetMarksOfUnseen() {
  for (const Json& mark : MarksBeforeSeen())
    if (std::string preference = mark[0].Text(); Preferences::GetText(preference) == mark[1].Text())
      Preferences::Delete(preference);  // else it tells of another
  Preferences::Delete(EarlyMarks);
}

}  // namespace

void ShowUntilSeen(const std::string& popup, Action<> open) {
  Show({popup, GameState::user->guid, open});
}

void ShowUntilSeen(const std::string& popup, Action<> open, std::shared_ptr<void> receipt) {
  Show({.name = popup, .player = GameState::user->guid, .open = open, .receipt = receipt});
}

void ShowUntilClosed(const std::string& popup, Action<> open) {
  Show({popup, GameState::user->guid, open, true});
}

void ShowAfterLogin(const std::string& popup, Action<> open) {
  std::erase_if(unseen, [&](auto& each) { return each.name == popup && each.shown; });  // it knows how far that one was
  unseen.push_back({popup, GameState::user->guid, open});
}

void ShowAfterLogin(PopupBase& page, Action<> open) {
  std::erase_if(unseen, [&](auto& each) { return each.shown == &page; });
  unseen.push_back({.name = page.PopupData->PopupName,
                    .player = GameState::user->guid,
                    .open = std::move(open),
                    .page = &typeid(page)});
}

void ForgetUnlessSeen(const std::string& popup, const std::string& preference) {
  auto marks = MarksBeforeSeen();
  marks.push_back(Json::List{preference, Preferences::GetText(preference), popup});
  Preferences::SetText(EarlyMarks, Json(marks).Write());
}

bool UnseenPopups::Contain(const std::string& popup) {
  return std::ranges::any_of(unseen, Waits(popup));
}

bool UnseenPopups::DoesAnyWait() {
  return std::ranges::any_of(unseen, [](auto& popup) { return !popup.shown; });
}

void UnseenPopups::Forget(PopupBase& popup) {
  auto found = std::ranges::find_if(unseen, Waits(popup.PopupData->PopupName, &popup));
  if (found != unseen.end()) found->shown = popup;
  Action<> forget(&popup, [&popup] {
    std::erase_if(unseen, [&](auto& each) { return each.shown == &popup; });
    KeepMarksOf(popup.PopupData->PopupName);
  });
  popup.OnPopupEnd.Add(&popup, [forget](auto&, auto&) { forget(); });
  if (found == unseen.end() || !found->isUntilClosed) OnceSeen(popup, forget);
}

void UnseenPopups::OpenAgain() {
  ForgetMarksOfUnseen();
  ComesByItself news;  // whatever else the player waits for by now
  for (auto& popup : std::exchange(unseen, {})) {
    bool comesFromServer = popup.receipt.use_count() > 0;  // it points to nothing
    if (popup.player == GameState::user->guid && !comesFromServer) popup.shown ? unseen.push_back(popup) : Show(popup);
  }
}

void UnseenPopups::DropOpened() {
  unseen.pop_back();  // else the next page of its name would count as this one
}
