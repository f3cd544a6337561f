// Binds the lobby's footer and column of buttons to the server's design, and keeps them right afterwards.
//
// The lobby's scene has the looks of all these buttons. A feature gives its button a class of its own:
//
//   DynamicButtonManager::SetButton<LobbyAlbumBtn>(LobbyButtonTypes::ENVELOPES);
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Routine.h"
#include "player/buttons/LobbyDynamicButtonBase.h"
#include "screens/UIRestrictionsController.h"

namespace Lobby::Base {

class DynamicButtonManager : public VoraMonoton<DynamicButtonManager> {
 public:
  using ButtonRef = Ref<LobbyDynamicButtonBase>;
  using Entry = Shared<objectLogic::DynamicButtonData>;

  template <std::derived_from<LobbyDynamicButtonBase> Kind>
  static void SetButton(LobbyButtonTypes type) {
    _kinds[type] = [](Object& button) -> ButtonRef { return button.Add<Kind>(); };
  }

  Action<LobbyButtonTypes> CallbackBindItem;  // told of each button that was bound

  void SetBtns(bool isFooter);
  void CheckForTeamButton();  // teams and tournaments share one place
  ButtonRef GetBtnByType(LobbyButtonTypes type, bool isFooter) const;
  static ButtonRef GetBtnByType(LobbyButtonTypes type, const std::vector<ButtonRef>& buttons);
  static Entry GetDataBtnByType(const std::vector<Entry>& entries, const std::string& typeName);
  static bool IsAlbumDataIsValidAndEnabled(const Entry& entry);
  static bool IsCorrectRestrectionType(UIRestrictionsType restriction, LobbyButtonTypes type);
  Ref<UIRestrictionsController> GetUIRestrection() const { return uIRestrictionsController; }

 protected:
  void OnCreated() override;
  void OnStart() override;

 private:
  static constexpr int maxBtnsForLeftSide = 2;

  static void GiveOwnClass(ButtonRef& button);
  Routine BindWhenLoaded();
  void Bind(LobbyDynamicButtonBase& button, const Entry& entry);
  Entry AdjustForFooter(LobbyButtonTypes type, const Entry& entry, const std::vector<Entry>& entries) const;

  void OnEnabledSideBtnGameObj(LobbyDynamicButtonBase& button, LobbyButtonTypes type);
  ButtonRef GetValidLobbySideBtn() const;
  void MovedScene(const std::string& scene);
  void OnUserReLogin();
  void OnLockedUI(UIRestrictionsType type);
  void OnUnlockedUI(UIRestrictionsType type);

  static inline std::map<LobbyButtonTypes, ButtonRef (*)(Object&)> _kinds;

  Ref<Object> leftSideGrid;
  Ref<Object> whenLoadingCompleteObj;
  std::vector<ButtonRef> leftSideBtns, footerBtns;
  Ref<UIRestrictionsController> uIRestrictionsController;
  LobbyButtonTypes highestPrioritySideBtn = LobbyButtonTypes::NONE;
  ButtonRef currentSideBtnInSlot;

  BOOST_DESCRIBE_CLASS(DynamicButtonManager, (Component), (), (),
                       (leftSideGrid, whenLoadingCompleteObj, leftSideBtns, footerBtns, uIRestrictionsController,
                        highestPrioritySideBtn))
};

}  // namespace Lobby::Base

using Lobby::Base::DynamicButtonManager;
