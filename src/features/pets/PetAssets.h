// Fetches a pet's figure, and the pictures around it, out of the package of its kind.
#pragma once

#include "core/BasicCommand.h"
#include "features/pets/PetLogic.h"

namespace Vora::Pets {

// One for each kind of pet, in the template "<kind>_AdditionalPetAssets".
class AdditionalPetAssets : public Designed {
 public:
  SpritePtr _petPlatformSprite, _petBackgroundSprite, _petRibbonSprite, _petNeonSprite;
  Color _darknessColor;
  SpritePtr _petEggFrontSprite, _petEggBackSprite, _petEggWholeSprite, _petEggShardsSprite;
  SpritePtr _petHeadEvolution1Sprite, _petHeadEvolution2Sprite, _petHeadEvolution3Sprite;
  Ref<Object> _petEvolution1Prefab, _petEvolution2Prefab, _petEvolution3Prefab;
  Ref<Object> _petEvolution1to2Prefab, _petEveolution2to3Prefab;
  SoundClipPtr _petMainScreenBackgroundMusic;

  SpritePtr HeadAt(int evolution) const {
    return evolution >= 3   ? _petHeadEvolution3Sprite
           : evolution == 2 ? _petHeadEvolution2Sprite
                            : _petHeadEvolution1Sprite;
  }
  BOOST_DESCRIBE_CLASS(AdditionalPetAssets, (Designed),
                       (_petPlatformSprite, _petBackgroundSprite, _petRibbonSprite, _petNeonSprite, _darknessColor,
                        _petEggFrontSprite, _petEggBackSprite, _petEggWholeSprite, _petEggShardsSprite,
                        _petHeadEvolution1Sprite, _petHeadEvolution2Sprite, _petHeadEvolution3Sprite,
                        _petEvolution1Prefab, _petEvolution2Prefab, _petEvolution3Prefab, _petEvolution1to2Prefab,
                        _petEveolution2to3Prefab, _petMainScreenBackgroundMusic),
                       (), ())
};

// On a picture of the pet: shows it as it has evolved.
class PetPortrait : public Component {
  void OnCreated() override;
  void Show();
  BOOST_DESCRIBE_CLASS(PetPortrait, (Component), (), (), ())
};

// Both mean the selected pet unless they are told another. They answer once, and with none after a failure.
class GetPetObjectCommand : public BasicCommand<> {
 public:
  GetPetObjectCommand& With(Action<Ref<PetLogic>> onLoad) { return _onLoadCallback = std::move(onLoad), *this; }
  GetPetObjectCommand& With(std::string petId, int evolution) {
    return _petId = std::move(petId), _petEvolution = evolution, *this;
  }

 private:
  void InternalExecute() override;

  Action<Ref<PetLogic>> _onLoadCallback;
  std::string _petId;
  int _petEvolution = 0;
};

// The selected one, for a place where it lives: a lost connection only delays it.
void BringPet(const Action<Ref<PetLogic>>& place);

class GetAdditionalPetAssetsCommand : public BasicCommand<> {
 public:
  using Self = GetAdditionalPetAssetsCommand;
  Self& With(Action<Ref<AdditionalPetAssets>> onLoad) { return _onLoadCallback = std::move(onLoad), *this; }
  Self& WithPet(std::string petId) { return _petType = std::move(petId), *this; }

 private:
  void InternalExecute() override;

  Action<Ref<AdditionalPetAssets>> _onLoadCallback;
  std::string _petType;
};

void LoadSelectedPetHead(Action<SpritePtr> onLoaded);  // as it has evolved; none without a pet

}  // namespace Vora::Pets
