/*
 * Lets duplicates be picked for trading, by hand on a podium or by a timed routine that presses
 * for the player. Both ways lead through Plus to Step, which changes the podium's count and then
 * raises OnValueChanged, and the grid passes that on as its own event. Whether one more may be
 * added depends on the ticket total read back through IRedeemControls, so a listener must update
 * that total inside the event. Populate has to run first, since it stores the controls that the
 * other methods use unchecked.
 */
#include "features/albums/redeem/StampRedeemGrid.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "features/albums/StampCollectionService.h"
#include "sound/VoraSoundManager.h"

namespace Vora::Albums {

REGISTER_COMPONENT(StampDuplicatePodium);
REGISTER_COMPONENT(StampRedeemGrid);
REGISTER_COMPONENT(StampRedeemAutoSelector);

namespace {

// A target of 0 or less counts as reached, which also avoids dividing by zero. 30 of 120 gives
// 0.25, and 150 of 120 is held at 1.
float ShareOf(int tickets, int target) {
  return target > 0 ? std::clamp(static_cast<float>(tickets) / static_cast<float>(target), 0.f, 1.f) : 1;
}

}  // namespace

// ---- A podium

void StampDuplicatePodium::Populate(const StampPtr& stamp, IRedeemControls& controls) {
  // Stored before SetSelectedAmount is called below, because the label reads the duplicates from
  // it.
  _stamp = stamp;
  _redeemControls = &controls;
  GetObject().name = stamp->name;
  // A missing picture is logged and nothing more: the podium is still filled and can be used.
  if (!StampCollectionService::Instance().GetStampAssetData(stamp->fileName))
    log::Error("Failed to find sprite for stamp " + stamp->fileName);
  _collectedStamp->InitCollectedStamp(*stamp);
  SetSelectedAmount(0);
  _plusButton->OnPress.Add(this, &StampDuplicatePodium::Plus);
  _minusButton->OnPress.Add(this, &StampDuplicatePodium::Minus);
}

void StampDuplicatePodium::SetSelectedAmount(int amount) {
  _selected = amount;
  _countLabel->Set(Format(COUNT_FORMAT, _selected, _stamp->Duplicates()));
}

// The limit is checked before adding, so the last stamp may carry the total past it: at 95 of 100,
// one worth 10 still goes in and makes 105.
bool StampDuplicatePodium::CanAdd() const {
  return HasFreeDuplicate() && _redeemControls->TicketsCollected() < _redeemControls->ThirdClawTicketRequirement();
}

// This sets the animators' look and nothing else. Plus and Minus make the same checks for
// themselves.
void StampDuplicatePodium::RefreshButtons() {
  _plusButton->Get<Animator>()->SetBool("Active", CanAdd());
  _minusButton->Get<Animator>()->SetBool("Active", _selected > 0);
}

// The sound rises as the bar fills.
void StampDuplicatePodium::Plus() {
  // The share is taken before the step. With _plusPitch at 1.2, a half-full bar gives a pitch of
  // 1.1.
  float share = ShareOf(_redeemControls->TicketsCollected(), _redeemControls->ThirdClawTicketRequirement());
  if (CanAdd()) Step(+1, _plusButton, std::lerp(1.f, _plusPitch, share));
}

void StampDuplicatePodium::Minus() {
  if (_selected > 0) Step(-1, _minusButton, _minusPitch);
}

// The amount changes before the event is raised, so listeners already read the new one.
void StampDuplicatePodium::Step(int by, const Ref<Button>& button, float pitch) {
  SetSelectedAmount(_selected + by);
  button->Get<Animator>()->SetTrigger("Press");
  if (_pressCilp) VoraSoundManager::Instance->PlayEffect(_pressCilp, 1, false, pitch);
  OnValueChanged();
}

// ---- All of them

void StampRedeemGrid::Populate(const std::vector<StampPtr>& stamps, IRedeemControls& controls) {
  _stampParent->DestroyChildren();
  Podiums.clear();
  for (auto& stamp : stamps) {
    // Stamps without duplicates get no podium, so an index in Podiums need not match one in
    // stamps.
    if (stamp->Duplicates() == 0) continue;
    auto podium = Podiums.emplace_back(Object::Copy(_podium, _stampParent));
    podium->Populate(stamp, controls);
    podium->OnValueChanged.Add(this, [this] { OnValueChanged(); });
  }
}

// The podiums are set silently and one event follows, so listeners see the finished state once.
void StampRedeemGrid::DeselectAll() {
  for (auto& podium : Podiums) podium->SetSelectedAmount(0);
  OnValueChanged();
}

// ---- Choosing for the player

void StampRedeemAutoSelector::Populate(const Ref<StampRedeemGrid>& grid, IRedeemControls& controls) {
  _redeemControls = &controls;
  _autoSelectButton->OnPress.Add(this, [this] { AutoSelect(_redeemControls->ThirdClawTicketRequirement()); });
  _deselectAllButton->OnPress.Add(this, [this, grid] {
    // Stopped first, or the routine would wake and add again after the clearing. Finish is then
    // called here because the stopped routine no longer reaches its own.
    _autoSelectRoutine.Stop();
    grid->DeselectAll();
    Finish();
  });
}

void StampRedeemAutoSelector::AutoSelect(int target) {
  _autoSelectRoutine.Stop();
  // Set before the start, since a routine with nothing to do goes straight to Finish, which clears
  // it.
  _isAutoSelecting = true;
  _autoSelectRoutine = Start(this, SelectUpTo(target));
}

Routine StampRedeemAutoSelector::SelectUpTo(int target) {
  // Without this cap a higher target would keep the loop going: at the third claw's cost Plus
  // refuses, yet free duplicates are still found and the total stays below the target.
  target = std::min(target, _redeemControls->ThirdClawTicketRequirement());
  while (_redeemControls->TicketsCollected() < target) {
    auto& podiums = _redeemControls->Podiums();
    // The first podium with one left is emptied before the next is touched. With 2 and 1
    // duplicates, the first gives both and then the second gives its one.
    auto next = std::ranges::find_if(podiums, [](auto& podium) { return podium->HasFreeDuplicate(); });
    if (next == podiums.end()) break;
    (*next)->Plus();
    // With the default intervals, a quarter of the target gives a wait of 0.03 + 0.25 * 0.27, or
    // 0.0975 seconds.
    co_await Seconds(
        std::lerp(_beginAutoInterval, _endAutoInterval, ShareOf(_redeemControls->TicketsCollected(), target)));
  }
  Finish();
}

// Unlike Finish, this raises no event and leaves the buttons as they are.
void StampRedeemAutoSelector::Stop() {
  _autoSelectRoutine.Stop();
  _isAutoSelecting = false;
}

void StampRedeemAutoSelector::Finish() {
  _isAutoSelecting = false;
  OnFinishedAutoSelecting();
  After(0.5, this, {this, &StampRedeemAutoSelector::RefreshButtons});
}

void StampRedeemAutoSelector::RefreshButtons() {
  // With 40 tickets available and a third claw at 100, deselecting is offered from 40 on. With
  // none available it is offered at once, as 0 >= 0.
  int most = std::min(_redeemControls->TicketsAvailable(), _redeemControls->ThirdClawTicketRequirement());
  bool offersDeselect = _isAutoSelecting || _redeemControls->TicketsCollected() >= most;
  _deselectAllButton->GetObject().SetActive(offersDeselect);
  _autoSelectButton->GetObject().SetActive(!offersDeselect);
}

}  // namespace Vora::Albums
