#include "ui/UnseenEnds.h"

#include <vector>

namespace {

// One that has closed has told its end: then nobody listens here any more.
struct Awaited {
  std::weak_ptr<Popup> popup;
  VoraOnceEvent end;
};
std::vector<Awaited>& All() {
  static auto& all = *new std::vector<Awaited>;
  return all;
}

}  // namespace

void TellEndOf(const PopupPtr& popup) {
  popup->OnDestroyedAction.Actions();  // who joins later joins the same list
  All().push_back({popup, popup->OnDestroyedAction});
}

void TellUnseenEnds() {
  std::vector<VoraOnceEvent> ends;
  std::erase_if(All(), [&](Awaited& each) {
    bool hasGone = each.popup.expired();
    if (hasGone) ends.push_back(std::move(each.end));
    return hasGone;
  });
  for (auto& end : ends) end.Invoke();
}

void ForgetUnseenEnds() {
  All().clear();
}
