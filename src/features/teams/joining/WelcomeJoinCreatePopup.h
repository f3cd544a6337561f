// For a player without a team: a welcome, the search for one, and the founding of their own.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/TextField.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/joining/TeamDescriptionPanel.h"
#include "ui/PopupBase.h"

namespace Vora::Features::Teams {

// Holds the whole way to a team in one popup, whose views are switched by animator triggers. Three
// flags remember where it stands: whether the form is open, whether the logo choice is open and
// whether the main screen is to follow. A fault is shown in the input field itself, so the
// player's text and colour are parked in members meanwhile, and _fieldWithError tells whether they
// are in use.
class WelcomeJoinCreatePopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;
  void DestroyPopup() override;

  // What is wrong with a team's name, or with a search for one; none: nothing. An empty one passes.
  static const char* LengthFault(const std::string& name);
  // Adds to LengthFault that only ASCII letters, digits and white space may stand in the name. It
  // is for founding; a search checks the length alone.
  static const char* NameFault(const std::string& name);

 private:
  static constexpr const char *WELCOME_TRIGGER = "Welcome", *JOIN_TEAM_TRIGGER = "JoinTeam",
                              *CREATE_TEAM_TRIGGER = "CreateTeam", *BACK_TRIGGER = "Back";
  static constexpr int MostTeamsListed = 20;

  void MoveToJoinScreen();
  void OnSearchButtonClicked();
  void Search(const std::string& name);
  void ShowTeams(std::shared_ptr<SearchTeamsResponseData> found);
  void ShowJoinView();
  void OnSearchFailed();
  void OnMoveToCreateTeamScreenButtonClicked();
  void OnBackButtonClicked();
  void OnCreateTeamButtonClicked();
  void OnCreateFailed(const std::string& reason);
  void ToggleTeamIconSelectionScreen() { ShowIconSelection(!_shouldOpenTeamIconSelection); }
  void ShowIconSelection(bool shows);
  void SelectTeamIconIndex(int index);
  void ShowError(const Ref<TextField>& field, const std::string& text, const Ref<Text>& looks);
  void ClearError();
  void EnterTeam();

  // The outro follows the view: initPopup sets the welcome's, and ShowJoinView goes back to the
  // list's. The logo is kept as text, as it is handed to CreateTeam, and starts at the first.
  // _refused is what the player wrote before a fault took its place.
  std::string _outroAnimationName = "Teams_JoinTeamPopup_Outro", _selectedIconIndexString = "0", _refused;
  bool _isFounding = false, _shouldOpenTeamIconSelection = false, _shouldOpenMainScreenOnDestroy = false;
  // The panels of the last search, in the order they were added; EnterTeam goes through them to
  // switch off joining.
  std::vector<Ref<TeamDescriptionPanel>> _createdTeams;
  Ref<TextField> _fieldWithError;
  // Has a meaning only while _fieldWithError is set.
  Color _textWritingColor;
  Ref<Animator> _popupAnimator, _selectTeamIconAnimator;
  Ref<Button> _closeButton, _searchButton, _continueButton, _moveToCreateTeamScreenButton, _backButton,
      _createTeamButton;
  std::vector<Ref<Image>> _availableTeamIcons;  // a logo's id is its place here
  Ref<Image> _selectedTeamIcon;
  Ref<TextField> _nameInputField, _descriptionInputField, _searchedTeamNameInputField;
  Ref<Object> _teamsContainer, _noTeamsFound, _loader;
  Ref<TeamDescriptionPanel> _teamPanelTemplate;
  Ref<Text> _errorTextFieldNameAlreadyExists, _errorTextFieldNameIsMissing, _errorTextFieldDescriptionIsMissing;
  BOOST_DESCRIBE_CLASS(WelcomeJoinCreatePopup, (PopupBase), (), (),
                       (_popupAnimator, _selectTeamIconAnimator, _closeButton, _searchButton, _continueButton,
                        _moveToCreateTeamScreenButton, _backButton, _createTeamButton, _availableTeamIcons,
                        _selectedTeamIcon, _nameInputField, _descriptionInputField, _searchedTeamNameInputField,
                        _teamsContainer, _noTeamsFound, _loader, _teamPanelTemplate, _errorTextFieldNameAlreadyExists,
                        _errorTextFieldNameIsMissing, _errorTextFieldDescriptionIsMissing, MoveToJoinScreen,
                        OnMoveToCreateTeamScreenButtonClicked, OnBackButtonClicked, OnCreateTeamButtonClicked,
                        ToggleTeamIconSelectionScreen, SelectTeamIconIndex))
};

}  // namespace Vora::Features::Teams
