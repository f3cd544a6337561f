// Lets up to twenty pictures of an item fly to the counter that takes them.
#pragma once

#include <algorithm>
#include <optional>

#include "core/BasicCommand.h"
#include "engine/drawing/Graphic.h"
#include "kit/JuiceIncomingExperience.h"

// One of them. It flies to a point of its own on the target, so that the target itself does not wobble.
class IncomingItemExperience : public JuiceIncomingExperience {
 public:
  IncomingItemExperience& SetSprite(SpritePtr sprite);
  IncomingItemExperience& SetScale(float scale) { return _scale = scale, *this; }
  void PlayAnimation(const Ref<Object>& target);

 protected:
  void OnDestroyed() override;

 private:
  Ref<Image> _iconImage;
  float _scale = 1;
  Ref<Object> _arrivalPoint;
  BOOST_DESCRIBE_CLASS(IncomingItemExperience, (JuiceIncomingExperience), (), (), (_iconImage))
};

class PlayItemFlyEffectCommand : public BasicCommand<> {
 public:
  using Self = PlayItemFlyEffectCommand;
  Self& WithOriginTransform(Ref<Object> origin) { return _originTransform = std::move(origin), *this; }
  Self& WithTargetTransform(Ref<Object> target) { return _targetTransform = std::move(target), *this; }
  Self& WithRandom(float random) { return _random = std::clamp(random, 0.f, 1.f), *this; }
  Self& WithDeltaAmount(int won) { return _deltaAmount = won, *this; }  // none won: no callback runs
  Self& WithSprite(SpritePtr sprite) { return _sprite = std::move(sprite), *this; }
  Self& WithScale(float scale) { return _scale = scale, *this; }
  Self& WithItemReachedTargetCallback(Action<> reached) { return _itemReachedTargetCallback = reached, *this; }
  Self& WithDoneCallback(Action<> done) { return _doneCallback = done, *this; }  // with the first item

 private:
  static constexpr int INCOMING_OBJECTS_COUNT = 20;

  void InternalExecute() override;
  void SendItem(const Ref<Object>& original, Action<> done);

  Ref<Object> _originTransform, _targetTransform;
  std::optional<float> _random;
  int _deltaAmount = 0;
  Action<> _itemReachedTargetCallback, _doneCallback;
  SpritePtr _sprite;
  float _scale = 1;
};
