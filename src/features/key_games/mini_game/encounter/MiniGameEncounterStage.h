// A stage of the encounter: rows of targets, each of which costs a key and hides what the server says.
#pragma once

#include "engine/motion/Animator.h"
#include "features/key_games/mini_game/general/MiniGameCoreManager.h"
#include "ui/widgets/VoraButton.h"

namespace Features::MiniGame::Encounter {

// The two looks of a stage's targets.
struct TargetData {
  int targetId = 0;
  SpritePtr typeA, typeB;
  BOOST_DESCRIBE_CLASS(TargetData, (), (targetId, typeA, typeB), (), ())
};

class MiniGameEncounterItem : public Component {
 public:
  using Prize = Shared<Data::MgItemCollectedData>;

  Event<> OnClickedItem;

  void InitItem(const Data::MgItemData& data, bool isEven, const SpritePtr& sprite);
  bool IsAlreadyCollected() const { return _isCollected; }
  Ref<Object> GetImageTransform() const { return prizeImage->GetObject(); }
  void Reveal(const Prize& prize, const std::string& voraCoinsStr);  // none: there was nothing behind it
  void CreditCoins();  // that it has revealed, unless that was done; they wait for its animation otherwise

 protected:
  void OnDestroyed() override;

 private:
  static constexpr const char *COLLECT = "Collect", *COLLECT_EMPTY = "CollectedEmpty";
  static constexpr const char *COLLECT_WITH_WIN_IDLE = "CollectedWithWinIdle",
                              *COLLECT_EMPTY_PRIZE = "CollectEmptyPrize";
  static constexpr float OFFSET_TARGET = -90;

  void ShowPrize(const Prize& prize);

  Ref<Object> reavelEffectObj, childTransform;
  Ref<Animator> animator;
  Ref<Text> prizeText;
  Ref<Image> prizeImage, _targetImage;
  Ref<VoraButton> btn;
  SpritePtr _mapPartSprite;

  bool _isCollected = false;
  std::int64_t _coinsOwed = 0;
  std::string _balanceText;
  BOOST_DESCRIBE_CLASS(MiniGameEncounterItem, (Component), (), (),
                       (reavelEffectObj, childTransform, animator, prizeText, prizeImage, _targetImage, btn,
                        _mapPartSprite))
};

class MiniGameEncounterStageController : public Component {
 public:
  Event<> OnItemClick, OnMissingAmmoForClick, OnItemResponse, OnHttpResponseError;

  void Init(const Ref<MiniGameCoreManager>& manager, int itemCount, const TargetData& looks);
  const std::vector<Ref<MiniGameEncounterItem>>& Items() const { return _createdMgEncounterItems; }

 private:
  void Shoot(int index);
  void PostShot(int index);
  void FlyBallTo(const Ref<Object>& target);
  void OnCollectedItemResponse(int index, const MiniGameCoreManager::State& answer);  // none: it has failed

  std::vector<Ref<Object>> _rowsTransforms;
  Ref<FadeGroup> _targetsCanvasGroup;
  Ref<Object> miniGameEncounterItem, ball;  // which lies in the cannon
  std::vector<SoundControlPtr> _hitSounds, _shotSounds;

  Ref<MiniGameCoreManager> _miniGameCoreManager;
  std::vector<Ref<MiniGameEncounterItem>> _createdMgEncounterItems;
  BOOST_DESCRIBE_CLASS(MiniGameEncounterStageController, (Component), (), (),
                       (_rowsTransforms, _targetsCanvasGroup, miniGameEncounterItem, ball, _hitSounds, _shotSounds))
};

}  // namespace Features::MiniGame::Encounter
