/*
 * Turns a pet's id into the package and template names, loads the template and hands over the
 * wanted component, or null after a failure. Both commands go through Load and differ in the name
 * they build and in their defaults. BringPet and PetPortrait wrap them in AskUntilAnswered, so a
 * null answer becomes another attempt.
 */
#include "features/pets/PetAssets.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/pets/PetsService.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OpenPopupCommand.h"
#include "records/AssetBundleControllerType.h"

namespace Vora::Pets {

REGISTER_COMPONENT(AdditionalPetAssets);
REGISTER_COMPONENT(PetPortrait);

namespace {

template <class Asset>
void Load(const std::string& petId, const std::string& name, const std::string& command, const char* complaint,
          Action<Ref<Asset>> onLoad) {
  std::string missing = command + complaint + name + " from asset bundle!";
  auto take = [=](Ref<Object> loaded) {
    // A template that loads but lacks the component counts as a failure, too: it is logged and
    // answered with null.
    auto asset = loaded ? loaded->Get<Asset>() : nullptr;
    if (!asset) log::Error(missing);
    onLoad(asset);
  };
  auto package = PetsUtils::GetPetBundle(petId);
  LoadTemplateFromPackage(
      package, name, take, [onLoad] { onLoad(nullptr); },
      {missing, Format("{0}: Download of AssetBundle of type {1} has failed!", command, NameOf(package))});
}

}  // namespace

void GetPetObjectCommand::InternalExecute() {
  if (!_onLoadCallback)
    return log::Warning("GetPetObjectCommand: Can't load PetObject without setting an 'onLoadCallback'!");
  // Fills in just what the caller left out.
  if (auto& pet = Service().SelectedPet) {
    if (_petId.empty()) _petId = pet->petId;
    if (_petEvolution <= 0) _petEvolution = pet->evolution;
  }
  // The evolution is part of the template's name: "dragon" at evolution 2 is "dragon2".
  Load(_petId, _petId + std::to_string(_petEvolution), "GetPetObjectCommand", ": Couldn't load pet -> ",
       _onLoadCallback);
}

void BringPet(const Action<Ref<PetLogic>>& place) {
  AskUntilAnswered([=](Action<> onFailed) {
    // Returning without onFailed asks for no further attempt, as there is no place or no pet to
    // fill.
    if (place.IsOrphaned() || !Service().SelectedPet) return;
    New<GetPetObjectCommand>()->With([=](Ref<PetLogic> pet) { pet ? place(pet) : onFailed(); }).Execute();
  });
}

void GetAdditionalPetAssetsCommand::InternalExecute() {
  if (!_onLoadCallback)
    return log::Warning(
        "GetAdditionalPetAssetsCommand: Can't load additional pet asset without setting an 'onLoadCallback'!");
  // Without a selected pet the pictures of the dragon are used.
  if (_petType.empty()) _petType = Service().SelectedPet ? Service().SelectedPet->petId : "dragon";
  Load(_petType, _petType + "_AdditionalPetAssets", "GetAdditionalPetAssetsCommand", ": Couldn't load asset named -> ",
       _onLoadCallback);
}

void PetPortrait::OnCreated() {
  Events().PetEvolutionEvent.AddListener({this, &PetPortrait::Show});
  Events().PetsInitializedEvent.AddListener({this, &PetPortrait::Show});
  // The pets may have been initialized before this picture was created, and then that event
  // wouldn't come in time.
  Show();
}

void PetPortrait::Show() {
  AskUntilAnswered(
      {this, [this](Action<> onFailed) {
         // No retry is needed here, because PetsInitializedEvent calls Show again.
         if (!Service().SelectedPet) return;
         LoadSelectedPetHead({this, [=, this](SpritePtr head) { head ? Get<Image>()->SetSprite(head) : onFailed(); }});
       }});
}

void LoadSelectedPetHead(Action<SpritePtr> onLoaded) {
  auto pet = Service().SelectedPet;
  if (!pet) return onLoaded(nullptr);
  New<GetAdditionalPetAssetsCommand>()
      ->With([=](Ref<AdditionalPetAssets> assets) { onLoaded(assets ? assets->HeadAt(pet->evolution) : nullptr); })
      .Execute();
}

}  // namespace Vora::Pets
