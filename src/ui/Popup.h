// The request for a pop-up: which template, which data, where, when, and who wants to know.
#pragma once

#include <memory>
#include <string>

#include "core/Names.h"
#include "core/VoraEvent.h"
#include "ui/AnyData.h"

namespace UIlogic {
class PopupBase;
}

enum class AssetBundleControllerType : int;  // kinds of feature packages; 0: none

// How the queue takes a request.
BOOST_DEFINE_ENUM_CLASS(SHOW_POPUP_STATE, NONE, OPEN, SHOW_POPUPS, ADD_POPUP, ADD_GLOBAL_POPUP, OPEN_IMMEDIATELY,
                        ADD_AND_SHOW, ADD_NEXT, ADD_AND_SHOW_NEXT, FORCE_OPEN)

// Lower ones show first.
enum class SlotsPopupPriority {
  Jackpot = 0,
  BigWin,
  Challenges,
  BonusGame,
  BonusGameEndPopup,
  FreeSpins,
  FreeSpinsEndPopup,
  Paytable,
  NewGameUnlocked,
  MystBox,
  ChooseBetPopup,
  RetentionBox,
  None,
  DynamicVideoPopup
};

// Which open pop-ups are told that this one comes and goes.
enum class PopupShowNotification { None = 0, All, Parent };

enum class PopupManagerType { General = 0, Slots };

// The layers, one canvas each.
BOOST_DEFINE_ENUM_CLASS(PopupType, DEFAULT, Gameplay, GameFX, GamePopups, MainCanvas, Feature, UI, Tutorials,
                        PopupCanvas, System, LoungeCanvas, Canvas3D, MiniGamesPopups, Prizes)

// Shared by who asks for the pop-up, the queue and the pop-up itself. Made by chained setters:
//
//   PopupManager::ShowPopupByState(Popup::New()
//                                      ->WithName("RATE_US")
//                                      ->WithPrefabResourcePath("Prefab/popups/RateUs")
//                                      ->WithData(rating)
//                                      ->WithDialogResponse({this, &Lobby::OnRated}),
//                                  SHOW_POPUP_STATE::ADD_AND_SHOW);
class Popup : public std::enable_shared_from_this<Popup> {
 public:
  using Pointer = std::shared_ptr<Popup>;
  static Pointer New() { return std::make_shared<Popup>(); }
  static Pointer Named(std::string name) {  // sorts like a jackpot, ahead of all others
    return New()->WithName(std::move(name))->WithPriority(::SlotsPopupPriority::Jackpot);
  }

  AssetBundleControllerType BundleType{};
  PopupType popupType = PopupType::DEFAULT;  // DEFAULT: the layer that the template names
  Ref<UIlogic::PopupBase> script;            // the live pop-up
  Action<bool> DialogResponse;
  Action<const AnyData&> DialogResponseObj;
  VoraOnceEvent OnDestroyedAction;
  Ref<Object> Parent;
  Ref<Object> Prefab;
  std::string prefabPath;  // wins over Prefab
  ::SlotsPopupPriority SlotsPopupPriority = ::SlotsPopupPriority::None;
  AnyData prefabObject;
  ::PopupShowNotification PopupShowNotification = ::PopupShowNotification::None;
  std::string PopupName;  // its key in the queue
  ::PopupManagerType PopupManagerType = ::PopupManagerType::General;
  bool DisplayBlackBg = false;

  Pointer WithName(std::string name) { return Set(PopupName, std::move(name)); }
  Pointer WithPopupType(PopupType type) { return Set(popupType, type); }
  Pointer WithParent(Ref<Object> parent) { return Set(Parent, std::move(parent)); }
  Pointer WithPopupManagerType(::PopupManagerType type) { return Set(PopupManagerType, type); }
  Pointer WithNotification(::PopupShowNotification notification) { return Set(PopupShowNotification, notification); }
  Pointer WithData(AnyData data) { return Set(prefabObject, std::move(data)); }
  Pointer WithPriority(::SlotsPopupPriority priority) { return Set(SlotsPopupPriority, priority); }
  Pointer WithPrefabResourcePath(std::string path) { return Set(prefabPath, std::move(path)); }
  Pointer WithPrefab(Ref<Object> prefab) { return Set(Prefab, std::move(prefab)); }
  Pointer WithDialogResponseObject(Action<const AnyData&> answer) { return Set(DialogResponseObj, std::move(answer)); }
  Pointer WithDialogResponse(Action<bool> answer) { return Set(DialogResponse, std::move(answer)); }
  Pointer WithPopupDestroyed(const Action<>& action) { return Set(OnDestroyedAction, VoraOnceEvent(action)); }
  Pointer WithBundleType(AssetBundleControllerType type = {}) { return Set(BundleType, type); }
  Pointer WithBlackBackground(bool on) { return Set(DisplayBlackBg, on); }

 private:
  template <class Field>
  Pointer Set(Field& field, Field value) {
    field = std::move(value);
    return shared_from_this();
  }
};
using PopupPtr = Popup::Pointer;
