/*
 * Shows a gain of VIP points: the top bar's label plays the added amount while signs fly to it
 * from where the points came. UpdateVipPointsCommand hands its numbers to a flight and starts it.
 * The flight either sets a plain total or animates the gain, and then sends copies of one
 * template, one after the other.
 */
#include "player/balance/UpdateVipPointsCommand.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "player/balance/HeaderVipPointsBalance.h"
#include "player/balance/SeenPlace.h"
#include "player/balance/header.h"

REGISTER_COMPONENT(IncomingVipPointsExperience);

void IncomingVipPointsExperience::PlayAnimation(const Ref<Object>& target, Action<> done) {
  // Set before the animation starts, so that it is in place whenever that ends.
  WithAnimationCompleteCallback(std::move(done));
  IncomingItemExperience::PlayAnimation(target);
}

void PlayVipPointsFlyEffectCommand::InternalExecute() {
  auto label = header::instance->VipPointsBalanceUI();
  // Without a gain nothing flies. A total of 0 counts as not given and leaves the label as it is.
  if (_deltaAmount <= 0) {
    if (_totalAmount > 0) label->SetVipPointsTotalAmount(_totalAmount);
    return;
  }
  label->PlayVipPointsAddedAnim(_deltaAmount, _totalAmount);
  if (!_sourceTransform) return;  // nothing on screen that they could come from

  auto original = Resources::LoadTemplate("Prefab/IncomingVipPointsExperience");
  if (!original)
    return log::Error(
        "Couldn't execute PlayVipPointsFlyEffectCommand because incoming vip points experience object "
        "could not be instantiated!");
  // The signs follow each other at 0.075 seconds, so the one with index 2 leaves after 0.15.
  for (int index = 0; index < INCOMING_OBJECTS_COUNT; ++index)
    After(0.075 * index, _sourceTransform, {this, [this, original] { SendSign(original); }});
}

void PlayVipPointsFlyEffectCommand::SendSign(const Ref<Object>& original) {
  auto label = header::instance->VipPointsBalanceUI();
  auto sign = Object::Copy(original, label->GetObject());
  // The source may be gone by the time a later sign leaves, hence the second check. SeenPlace is
  // needed because the source and the label may be seen by different cameras.
  if (_sourceTransform) sign->place.SetWorldPosition(SeenPlace(*_sourceTransform, *sign));
  // The exchange gives the callback to the first sign alone; the others get an empty one, so it
  // isn't called once for each sign.
  sign->Get<IncomingVipPointsExperience>()->PlayAnimation(label->GetTargetTransform(),
                                                          std::exchange(_doneCallback, {}));
}

void UpdateVipPointsCommand::InternalExecute() {
  auto& flight = _flyEffectCommand.command;
  if (!flight) return;
  log::logMsg(LogLevel::Log, Format("<color=#6A6AD4>VIP POINTS</color> flying delta {0:N0}", _deltaVipPoints));
  // Only numbers above 0 are passed on, so those the flight already has aren't overwritten by a 0.
  if (_totalVipPoints > 0) flight->WithTotalAmount(_totalVipPoints);
  if (_deltaVipPoints > 0) flight->WithDeltaAmount(_deltaVipPoints);
  flight->Execute();
}
