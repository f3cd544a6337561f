// The smaller pages of the developers' panel.
#pragma once

#include "engine/basics/OrderedMap.h"
#include "engine/text/Text.h"
#include "engine/widgets/DropDown.h"
#include "records/player/ProfileRecords.h"
#include "shell/devtools/VoraDevPopupBase.h"

// Leads on to other things: both of its buttons close this page, one after opening the application
// data, the other before the game runs its return after an absence.
class VoraDevBasicOptionsPopup : public VoraDevPopupBase {
 protected:
  void RegisterToButtons() override;

 private:
  void OnClickedRelogin();
  void OnClickedAppData();

  Ref<Button> doReloginBtn, viewAppData;
  Ref<VoraDevPopupBase> viewAppDataPopup;  // its template
  // Boost.Describe knows only the members listed here, so a new widget reference has to be added
  // to the list as well as to the class.
  BOOST_DESCRIBE_CLASS(VoraDevBasicOptionsPopup, (VoraDevPopupBase), (), (),
                       (doReloginBtn, viewAppData, viewAppDataPopup))
};

// What is fixed in this build.
class VoraDevAppDataPopup : public VoraDevPopupBase {
 protected:
  void RegisterToButtons() override;

 private:
  // Each of these may be empty; the page then leaves out that value.
  Ref<Text> appStageUrlText, appProductionUrlText, appPreProductionUrlText, dynamicLinkUrlText, facebookNameIdText,
      facebookIdText, adjustTokenText;
  BOOST_DESCRIBE_CLASS(VoraDevAppDataPopup, (VoraDevPopupBase), (), (),
                       (appStageUrlText, appProductionUrlText, appPreProductionUrlText, dynamicLinkUrlText,
                        facebookNameIdText, facebookIdText, adjustTokenText))
};

// Its template brings what it shows.
class VoraDevAssetPopup : public VoraDevPopupBase {
  // The list is empty because the class adds no members, yet the class is still described, along
  // with its base.
  BOOST_DESCRIBE_CLASS(VoraDevAssetPopup, (VoraDevPopupBase), (), (), ())
};

// Sends the next start of the game to another server.
class VoraDevChangeEnv : public VoraDevPopupBase {
 protected:
  void OnStart() override;

 private:
  // Takes the position in the drop-down, which has to equal the value of the Environment.
  void OnChosen(int position);

  Ref<DropDown> envDropDown;
  BOOST_DESCRIBE_CLASS(VoraDevChangeEnv, (VoraDevPopupBase), (), (), (envDropDown))
};

// Has the server answer every request with an error.
class VoraDevStatusCodePopup : public VoraDevPopupBase {
 protected:
  void RegisterToButtons() override;
  // Stores the chosen code before the base class closes the page.
  void OnClickedClose() override;

 private:
  // The order is that of the drop-down, and the position is the only link between the two. An
  // empty code stands for no error and is stored as 0.
  static const OrderedMap<std::string, std::optional<int>> statusCodes;

  Ref<DropDown> dropDown;
  BOOST_DESCRIBE_CLASS(VoraDevStatusCodePopup, (VoraDevPopupBase), (), (), (dropDown))
};

// Shows the notification permission at once and the server's record of the player once it arrives.
// Each button does its deed and then closes the page.
class VoraDevNotification : public VoraDevPopupBase {
 protected:
  void RegisterToButtons() override;

 private:
  void Bind(const Ref<Button>& button, void (VoraDevNotification::*deed)());  // which closes the page, too
  static bool IsAllowedAlready();                                             // then a notification says so
  void OnClickedOptIn();
  void OnClickedOptInBySocket();
  void OnClickedSendLocal();
  void OnClickedSendRemote();
  // Adds to the status text and does not replace it, so a second call would list the setting
  // twice.
  void ShowSetting(std::shared_ptr<objectLogic::NotificationSetting> setting);

  Ref<Button> OptIn, OptInBySOcket, sendLocal, sendRemote;
  Ref<Text> notificationStatus;
  BOOST_DESCRIBE_CLASS(VoraDevNotification, (VoraDevPopupBase), (), (),
                       (OptIn, OptInBySOcket, sendLocal, sendRemote, notificationStatus))
};

// Makes the game forget which milestone sales the player has seen, so that they can be tried
// again.
class VoraDevMilestonePopup : public VoraDevPopupBase {
 protected:
  void RegisterToButtons() override;

 private:
  Ref<Button> removePrefs;
  BOOST_DESCRIBE_CLASS(VoraDevMilestonePopup, (VoraDevPopupBase), (), (), (removePrefs))
};
