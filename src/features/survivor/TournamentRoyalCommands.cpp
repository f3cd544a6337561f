/*
 * Brings the tournament's pop-ups and machine decorations out of one asset package. A pop-up
 * command says how it joins the queues and hands template, request and options to Open; the two
 * decoration commands load a template and copy it in at the machine's controls. A result has to be
 * given a payload or a score through With before it runs, or it logs an error and shows nothing.
 * It also shares a name constant with the cheer for a survived fire zone, so that it can drop a
 * cheer still queued.
 */
#include "features/survivor/TournamentRoyalCommands.h"

#include "core/log.h"
#include "features/survivor/MachineDecorations.h"
#include "records/AssetBundleControllerType.h"
#include "slots/engine/controls/slotController.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace {

constexpr auto Package = AssetBundleControllerType::TOURNAMENT_ROYAL;
constexpr const char* Cheer = " TOURNAMENT_ROYAL_SURVIVED_FIREZONE_TEXT_EXPERIENCE";

PopupPtr OnBlack(const char* name) {
  return Popup::New()->WithName(name)->WithBlackBackground(true);
}

// What a tournament tells comes between two of its spins.
PopupPtr OfMachine(PopupPtr popup) {
  SetAsker(popup, Asker::Machine);
  return popup;
}

// Nothing happens when the machine has been left by the time the package is there.
void LoadForControls(const char* templateName, void (*place)(const Ref<Object>& loaded, Object& controls)) {
  // The controls are taken when the load is asked for, not when it ends, so a late package can't
  // decorate another machine.
  LoadTemplateFromPackage(Package, templateName, [place, controls = slotController::instance](Ref<Object> loaded) {
    if (controls) place(loaded, controls->GetObject());
  });
}

}  // namespace

namespace Vora::TournamentRoyal {

void OpenTournamentRoyalWelcomePopupCommand::InternalExecute() {
  _showPopupState = SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT;
  Open({Package, "RoyaleSurvivor_JoinPopup", OnBlack("TOURNAMENT_ROYAL_WELCOME"), Wait::AfterTap});
}

void OpenTournamentRoyalReminderCommand::InternalExecute() {
  _showPopupState = SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT;
  Open({.package = Package,
        .templateName = "RoyaleSurvivor_ReminderPopup",
        .request = Urgent(OnBlack("TOURNAMENT_ROYAL_REMINDER")),
        .isOwed = true});
}

OpenEndPopupCommand& OpenEndPopupCommand::With(TournamentRoyalEndPayload payload) {
  _payload = std::move(payload);
  return *this;
}

// A null score counts as none: without a payload as well, OpenResult stops at its check.
OpenEndPopupCommand& OpenEndPopupCommand::With(Shared<objectLogic::TournamentPrizePopup> score) {
  _tournamentScoreData = std::move(score);
  return *this;
}

// A score is never refused, since only its pop-up collects the prize.
void OpenEndPopupCommand::OpenResult(const char* templateName, const char* popupName) {
  if (!_payload && !_tournamentScoreData) return log::Error("no payload provided");
  PopupManager::RemoveFromQueues(Cheer);          // it may have waited for another pop-up
  _showPopupState = SHOW_POPUP_STATE::ADD_POPUP;  // the machine's own come in their turn
  // The payload wins if both were given: it is then the data sent, and the pop-up may be refused
  // and isn't owed.
  auto request =
      Won(OfMachine(OnBlack(popupName)))->WithData(_payload ? AnyData(*_payload) : AnyData(_tournamentScoreData));
  Open({.package = Package,
        .templateName = templateName,
        .request = request,
        .ifOpen = _payload ? IfOpen::Refuse : IfOpen::Again,
        .isOwed = !_payload});
}

void CreateTournamentFireSlotCommand::InternalExecute() {
  LoadForControls("RoyaleSurvivor_ControllerOnFire", [](const Ref<Object>& loaded, Object& controls) {
    // The copy is a sibling of the controls and takes their index, instead of the end of the
    // parent's list.
    Object::Copy(loaded, controls.Parent())->SetIndex(controls.Index());
  });
}

void CreateTournamentRoyalTooltipsCommand::InternalExecute() {
  for (auto* name : {"RoyaleSurvivor_BetsAdjustedTooltip", "RoyaleSurvivor_MaxBetTooltip"}) {
    LoadForControls(name, [](const Ref<Object>& loaded, Object& controls) {
      auto tooltip = Object::Copy(loaded, controls);
      // The two templates load separately, so the one that arrives last stands first among the
      // controls' children.
      tooltip->MoveFirst();
      tooltip->GetInChildren<TournamentRoyalTooltip>()->ShowTooltip();
    });
  }
}

}  // namespace Vora::TournamentRoyal

void ShowSurvivedFireZoneTextExperienceCommand::InternalExecute() {
  _showPopupState = SHOW_POPUP_STATE::ADD_POPUP;
  Open({Package, "RoyaleSurvivor_YouSurvived_TextExperience", OfMachine(Popup::New()->WithName(Cheer))});
}
