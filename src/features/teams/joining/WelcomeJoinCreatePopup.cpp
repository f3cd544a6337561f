/*
 * Leads a player without a team through three views of one popup: a welcome, a list of teams to
 * join and a form to found one. A search fills the list and brings in the join view when it
 * answers; a later visit skips the welcome and searches at once. _isFounding keeps such an answer
 * from pulling the player out of the form. Joining and founding both end in EnterTeam, which
 * closes the popup and leaves a flag, so that the main screen opens when the popup is destroyed.
 */
#include "features/teams/joining/WelcomeJoinCreatePopup.h"

#include "core/ConstPlayerPrefs.h"
#include "core/NumberText.h"
#include "engine/platform/Preferences.h"
#include "features/teams/OpenTeamsPopups.h"
#include "features/teams/TeamsLooks.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "screens/ConnectionPopups.h"

namespace Vora::Features::Teams {

REGISTER_COMPONENT(WelcomeJoinCreatePopup);

void WelcomeJoinCreatePopup::initPopup(const AnyData&) {
  if (!_popupAnimator) return DestroyPopup();
  _closeButton->OnPress.Add(this, &WelcomeJoinCreatePopup::ClosePopup);
  _searchButton->OnPress.Add(this, &WelcomeJoinCreatePopup::OnSearchButtonClicked);
  for (auto& field : {_nameInputField, _descriptionInputField, _searchedTeamNameInputField})
    field->OnTouched.Add(this, [this, field] {
      // Touching the faulty field empties it for a new text; touching another one puts the refused
      // text back.
      if (field == _fieldWithError) _refused.clear();
      ClearError();
    });

  if (Preferences::Has(ConstPlayerPrefs::TEAMS_WELCOME_SCREEN)) return Search("");
  _outroAnimationName = "Teams_WelcomePopup_Outro";
  _popupAnimator->SetTrigger(WELCOME_TRIGGER);
}

void WelcomeJoinCreatePopup::MoveToJoinScreen() {
  AfterPress(_continueButton, this, [this] { Search(""); });
}

// ---- Names

const char* WelcomeJoinCreatePopup::LengthFault(const std::string& name) {
  // A lead byte counts one, or two from 0xF0 up, where UTF-16 needs a surrogate pair; continuation
  // bytes count nothing. An A, an ñ and an emoji of four bytes make seven bytes but 1 + 1 + 2 = 4
  // units, and pass.
  int units = 0;  // of UTF-16, as the server counts
  for (unsigned char byte : name) units += byte >= 0xF0 ? 2 : (byte & 0xC0) != 0x80;
  return (units > 0 && units < 4) || units > 14 ? "Min 4 Chars And Max 14" : nullptr;
}

const char* WelcomeJoinCreatePopup::NameFault(const std::string& name) {
  if (auto* fault = LengthFault(name)) return fault;
  // The bound comes first, so that no locale lets a byte above ASCII through. unsigned char keeps
  // the argument in the range that std::isalnum allows.
  auto isPlain = [](unsigned char letter) { return letter < 0x80 && (std::isalnum(letter) || std::isspace(letter)); };
  return std::ranges::all_of(name, isPlain) ? nullptr : "Please Remove Special Symbols";
}

// The fault stands in the field itself, until the player touches one. Who only tries again, or corrects another, need
// not write it anew.
void WelcomeJoinCreatePopup::ShowError(const Ref<TextField>& field, const std::string& text, const Ref<Text>& looks) {
  // An earlier fault must go first, or its text and colour would be saved as the player's own.
  ClearError();
  _fieldWithError = field;
  _refused = field->Value();
  _textWritingColor = std::exchange(field->text->color, looks->color);
  field->SetValueQuietly(text);
}

void WelcomeJoinCreatePopup::ClearError() {
  // Emptied as it is read, so a second call finds nothing and can't write an old text over a new
  // one.
  auto field = std::exchange(_fieldWithError, {});
  if (!field) return;
  field->text->color = _textWritingColor;
  field->SetValueQuietly(_refused);
}

// ---- Joining

void WelcomeJoinCreatePopup::OnSearchButtonClicked() {
  // Comes before the field is read, or the fault shown in it would be taken for the name.
  ClearError();
  std::string name = Utils::TrimSpaces(_searchedTeamNameInputField->Value());
  if (auto* fault = LengthFault(name))
    return ShowError(_searchedTeamNameInputField, fault, _errorTextFieldNameAlreadyExists);
  _searchedTeamNameInputField->SetValueQuietly(name);
  Search(name);
}

void WelcomeJoinCreatePopup::Search(const std::string& name) {
  _loader->SetActive(!_continueButton->GetObject().IsActiveInScene());  // the welcome stays up meanwhile
  _noTeamsFound->SetActive(false);
  // Stays off until the answer, so the button can't start a second search. OnBackButtonClicked
  // also reads it to tell whether one is still running.
  _searchButton->SetInteractable(false);
  _teamsContainer->DestroyChildren();
  _createdTeams.clear();
  Service().SearchForTeams(name, MostTeamsListed, 0, 1, ShownMemberLimit, {this, &WelcomeJoinCreatePopup::ShowTeams},
                           {this, &WelcomeJoinCreatePopup::OnSearchFailed});
}

void WelcomeJoinCreatePopup::ShowTeams(std::shared_ptr<SearchTeamsResponseData> found) {
  for (auto& team : found->teams) {
    auto panel = Object::Copy(_teamPanelTemplate, _teamsContainer);
    // Numbered before the panel is added, so the first is "team0".
    panel->GetObject().name = "team" + ToText(std::ssize(_createdTeams));
    panel->InitTeamDescriptionPanel(team, {this, &WelcomeJoinCreatePopup::EnterTeam});
    _createdTeams.push_back(panel);
  }
  _noTeamsFound->SetActive(_createdTeams.empty());
  ShowJoinView();
}

// The list stays empty, but there may be such teams.
void WelcomeJoinCreatePopup::OnSearchFailed() {
  ShowJoinView();
  if (!_isFounding) UIlogic::TellOfRefusal();
}

void WelcomeJoinCreatePopup::ShowJoinView() {
  _loader->SetActive(false);
  _searchButton->SetInteractable(true);
  if (_isFounding) return;  // an answer that is late must not take away what is being written
  _moveToCreateTeamScreenButton->SetInteractable(true);
  _outroAnimationName = "Teams_JoinTeamPopup_Outro";
  _popupAnimator->SetTrigger(JOIN_TEAM_TRIGGER);
}

// ---- Founding

void WelcomeJoinCreatePopup::OnMoveToCreateTeamScreenButtonClicked() {
  // Set before the press has played out, so an answer that comes meanwhile already finds the form
  // chosen.
  _isFounding = true;
  _loader->SetActive(false);
  _backButton->SetInteractable(true);
  AfterPress(_moveToCreateTeamScreenButton, this, [this] { _popupAnimator->SetTrigger(CREATE_TEAM_TRIGGER); });
}

void WelcomeJoinCreatePopup::OnBackButtonClicked() {
  _isFounding = false;
  _loader->SetActive(!_searchButton->IsInteractable());  // it is still searching
  _moveToCreateTeamScreenButton->SetInteractable(true);
  ShowIconSelection(false);
  AfterPress(_backButton, this, [this] { _popupAnimator->SetTrigger(BACK_TRIGGER); });
}

void WelcomeJoinCreatePopup::ShowIconSelection(bool shows) {
  if (std::exchange(_shouldOpenTeamIconSelection, shows) == shows) return;
  _selectTeamIconAnimator->Get<FadeGroup>()->takesTouches = shows;
  _selectTeamIconAnimator->SetTrigger(shows ? START : END);
}

void WelcomeJoinCreatePopup::SelectTeamIconIndex(int index) {
  // An index outside the list changes no logo, but still closes the selection.
  if (index >= 0 && index < std::ssize(_availableTeamIcons)) {
    _selectedTeamIcon->SetSprite(_availableTeamIcons[index]->sprite);
    _selectedIconIndexString = ToText(index);
  }
  ShowIconSelection(false);
}

void WelcomeJoinCreatePopup::OnCreateTeamButtonClicked() {
  ClearError();
  std::string name = Utils::TrimSpaces(_nameInputField->Value());
  std::string description = Utils::TrimSpaces(_descriptionInputField->Value());
  // NameFault lets an empty name pass, so that the next check can give it a message of its own.
  if (auto* fault = NameFault(name)) return ShowError(_nameInputField, fault, _errorTextFieldNameAlreadyExists);
  if (name.empty())
    return ShowError(_nameInputField, _errorTextFieldNameIsMissing->Value(), _errorTextFieldNameIsMissing);
  if (description.empty())
    return ShowError(_descriptionInputField, _errorTextFieldDescriptionIsMissing->Value(),
                     _errorTextFieldDescriptionIsMissing);
  AfterPress(_createTeamButton, this, [=, this] {
    auto fail = [this](const std::string& reason) { return Action<>(this, [=, this] { OnCreateFailed(reason); }); };
    Service().CreateTeam(name, _selectedIconIndexString, description, {this, &WelcomeJoinCreatePopup::EnterTeam},
                         fail(_errorTextFieldNameAlreadyExists->Value()), fail("An Error Has Occurred"));
  });
}

void WelcomeJoinCreatePopup::OnCreateFailed(const std::string& reason) {
  _createTeamButton->SetInteractable(true);
  // During a penalty the name isn't taken to be at fault, so the field is left alone.
  if (Model().IsPenaltyTime()) return Service().ShowPenaltyAnnouncementPopup();
  ShowError(_nameInputField, reason, _errorTextFieldNameAlreadyExists);
}

// ---- The end

void WelcomeJoinCreatePopup::EnterTeam() {
  // The popup is still there while it closes, and a second team must not be joined in that time.
  for (auto& panel : _createdTeams) panel->SetJoinButtonInteractableState(false);
  _shouldOpenMainScreenOnDestroy = true;
  ClosePopup();
}

void WelcomeJoinCreatePopup::ClosePopup() {
  Preferences::SetInt(ConstPlayerPrefs::TEAMS_WELCOME_SCREEN, 1);
  _searchButton->SetInteractable(false);  // its answer would come for nobody
  AfterPress(_closeButton, this, [this] { DestroyAfterOutro(_popupAnimator, _outroAnimationName); });
}

void WelcomeJoinCreatePopup::DestroyPopup() {
  // Only EnterTeam sets the flag, so a mere close opens nothing. It is cleared as it is read, so a
  // second call doesn't open the main screen again.
  if (std::exchange(_shouldOpenMainScreenOnDestroy, false)) New<OpenTeamsMainScreenCommand>()->Execute();
  PopupBase::DestroyPopup();
}

}  // namespace Vora::Features::Teams
