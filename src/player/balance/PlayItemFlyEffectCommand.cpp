/*
 * Spreads the start of several flying pictures over one and a half seconds. Each run of SendItem
 * copies the template at the origin, hands it the callbacks and sends it to a point made for it on
 * the target.
 */
#include "player/balance/PlayItemFlyEffectCommand.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"

REGISTER_COMPONENT(IncomingItemExperience);

IncomingItemExperience& IncomingItemExperience::SetSprite(SpritePtr sprite) {
  if (sprite) _iconImage->SetSprite(std::move(sprite));
  return *this;
}

void IncomingItemExperience::PlayAnimation(const Ref<Object>& target) {
  _arrivalPoint = Object::Make("ArrivalPoint", target);
  _arrivalPoint->place.SetLocalScale(_scale);
  JuiceIncomingExperience::PlayAnimation(_arrivalPoint);
}

void IncomingItemExperience::OnDestroyed() {
  // The point sits on the target and not on the item, so it would stay there after the item has
  // gone.
  if (_arrivalPoint) _arrivalPoint->Destroy();
}

void PlayItemFlyEffectCommand::InternalExecute() {
  if (_deltaAmount <= 0) return;
  auto original = Resources::LoadTemplate("Prefab/IncomingItemExperience");
  if (!original)
    return log::logMsg(
        LogLevel::Error,
        "Couldn't execute PlayItemFlyEffectCommand because incoming item experience object could not be instantiated!");
  // 3 won items give 3 pictures, 50 give 20.
  int count = std::min(_deltaAmount, INCOMING_OBJECTS_COUNT);
  // With 3 pictures the delays are 0, 0.5 and 1 second; with 20 they are 0.075 seconds apart. The
  // first to start takes the done callback out of the member, so the later ones carry an empty
  // one.
  for (int index = 0; index < count; ++index)
    After(1.5 / count * index, _originTransform,
          {this, [this, original] { SendItem(original, std::exchange(_doneCallback, {})); }});
}

void PlayItemFlyEffectCommand::SendItem(const Ref<Object>& original, Action<> done) {
  // The target is looked at when the item starts, as it may have gone during the delay.
  if (!_targetTransform) return done();
  auto item = Object::Copy(original, _originTransform)->Get<IncomingItemExperience>();
  if (_originTransform) item->GetPlace().SetWorldPosition(_originTransform->place.WorldPosition());
  item->WithItemReachedTargetCallback(_itemReachedTargetCallback).WithAnimationCompleteCallback(done);
  item->SetScale(_scale).SetSprite(_sprite).PlayAnimation(_targetTransform);
}
