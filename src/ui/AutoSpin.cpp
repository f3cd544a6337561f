#include "ui/AutoSpin.h"

#include "core/ComesByItself.h"
#include "engine/basics/Words.h"
#include "engine/widgets/StayPressed.h"
#include "engine/widgets/Widgets.h"
#include "records/PlayState.h"
#include "records/design/ManagerSettingsUnity.h"
#include "ui/Neighbours.h"
#include "ui/PopupBase.h"
#include "ui/PopupTurns.h"

namespace {

// The topmost page, from when on nothing has changed in it, and what the player had pressed by then.
struct Unseen {
  std::weak_ptr<Popup> page;
  double since = 0;
  Ref<Object> pressed;
  Ref<Button> tried;  // in vain, or the page had gone
  bool wasAskedToClose = false, isUsed = false;
} unseen;
int spinsSincePage = SpinsBetweenPages;
std::weak_ptr<Popup> ownRule;  // the page that has named its own way
Job ownWay;

int SecondsFor(const PopupBase& page, const std::string& name = {}) {
  return objectLogic::ManagerSettingsUnity::Current().AutoSpinTimeout(name.empty() ? Component::ClassNameOf(page)
                                                                                   : name);
}

bool IsNamed(const Ref<Button>& button, std::initializer_list<const char*> words) {
  std::string name = SmallLetters(button->Name());
  return std::ranges::any_of(words, [&](const char* word) { return name.find(word) != name.npos; });
}

// None of them costs anything.
std::vector<Ref<Button>> LitButtons(const PopupBase& page) {
  auto buttons = page.GetObject().GetAllInChildren<Button>();
  std::erase_if(buttons, [](auto& each) { return !each->IsInteractable() || IsNamed(each, {"buy", "purchase"}); });
  return buttons;
}

// The only one of such a name: a list of prizes is left as it is.
Ref<Button> Only(std::vector<Ref<Button>> buttons, std::initializer_list<const char*> words) {
  std::erase_if(buttons, [&](auto& each) { return !IsNamed(each, words); });
  return buttons.size() == 1 ? buttons.front() : nullptr;
}

// Not as a press of the player's: what it leads to comes by itself, too.
void Press(Button& button) {
  ComesByItself unasked;
  button.OnTemplatePress();
  button.OnPress();
}

Ref<Button> PrizeOf(const std::vector<Ref<Button>>& lit) {
  return Only(lit, {"collect", "claim"});
}

// Says whether the page has the usual time for it.
bool Leave(PopupBase& page) {
  auto lit = LitButtons(page);
  auto prize = PrizeOf(lit);
  if (prize && prize != unseen.tried) {
    unseen.tried = prize;
    Press(*prize);
    return true;
  }
  if (!std::exchange(unseen.wasAskedToClose, true)) {
    page.ClosePopup();
    return false;
  }
  auto wayOut = Only(lit, {"close", "exit"});
  if (!wayOut) wayOut = Only(lit, {""});
  if (wayOut) Press(*wayOut);
  unseen.tried = nullptr;
  unseen.wasAskedToClose = false;
  return true;
}

bool IsWin(const Popup& page) {
  return page.PopupManagerType == PopupManagerType::Slots &&
         page.SlotsPopupPriority <= SlotsPopupPriority::FreeSpinsEndPopup;
}

bool IsGame(const Popup& page) {
  return page.PopupManagerType == PopupManagerType::Slots &&
         page.SlotsPopupPriority != SlotsPopupPriority::BonusGameEndPopup;
}

}  // namespace

// A player who has tapped for a page keeps it; but prizes must never hold up the next spin.
bool GoesByItself(const PopupPtr& popup) {
  bool isKept = popup && popup->popupType != PopupType::Prizes && IsTappedFor(popup);
  return neighbours::isAutoSpinning() && !isKept;
}

// Who has begun to use a page keeps it, too, unless it belongs to the machine.
Job LeaveByItself(PopupBase& page, Action<> leave, const std::string& name) {
  if (!GoesByItself(page.PopupData)) return {};
  ownRule = page.PopupData;
  return ownWay = After(SecondsFor(page, name), &page, [data = page.PopupData, leave, before = LastPressed()] {
           bool isOfMachine = data && data->PopupManagerType == PopupManagerType::Slots;
           auto pressed = LastPressed();
           if (isOfMachine || !pressed || pressed == before) leave();
         });
}

void LetUnseenPageGo(const std::vector<PopupPtr>& pages) {
  constexpr double SecondsToClose = 3;
  auto page = pages.empty() || !neighbours::isAutoSpinning() ? nullptr : pages.back();
  double now = Clock::Time();
  if (page != unseen.page.lock()) {
    unseen = {.page = page, .since = now, .pressed = LastPressed()};
    if (page && !IsWin(*page) && !IsTappedFor(page)) spinsSincePage = 0;
  }
  if (!page || !page->script || page->script->IsDestroyed()) return;
  bool hasOwnWay = IsGame(*page) || PlayState::isInSurvivorSlot || (ownWay && ownRule.lock() == page);
  if (LastPressed() && LastPressed() != unseen.pressed) {
    unseen.pressed = LastPressed();
    unseen.since = now;
    unseen.isUsed = true;
  }
  auto lit = LitButtons(*page->script);
  bool isKept = lit.empty() || (unseen.isUsed && !PrizeOf(lit));  // who has begun to use a page keeps it
  if (hasOwnWay || isKept || StaysInTheWay(page) || !GoesByItself(page) || neighbours::doesPlayerWait() ||
      neighbours::isOnTheWay())
    unseen.since = now;
  int seconds = SecondsFor(*page->script);
  if (now - unseen.since >= seconds) unseen.since = Leave(*page->script) ? now : now + SecondsToClose - seconds;
}

bool HadPageLately() {
  return neighbours::isAutoSpinning() && spinsSincePage < SpinsBetweenPages;
}

void CountSpinSincePage() {
  ++spinsSincePage;
}
