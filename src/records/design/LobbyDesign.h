// How the server arranges the lobby and the loading screen.
#pragma once

#include "records/convertableObjects.h"

enum class BtnActionType;

namespace objectLogic {

struct ImageURL {
  std::string imgURL;
  BOOST_DESCRIBE_CLASS(ImageURL, (), (imgURL), (), ())
};

// ---- Buttons ----

// A button of the lobby's footer, its left side, or the bar beside the machines.
struct DynamicButtonData {
  bool enabled = false;
  std::string featureID;  // the button's type, in any letter case
  int lobbyOrder = 0, inGameOrder = 0;
  bool showInLobby = false, showInGamePlay = false;
  std::vector<std::string> overrideDeafultImgs;
  std::string overrideFeatureText;
  bool enableNotification = false;  // a badge
  bool enableTimer = false;         // a countdown
  BOOST_DESCRIBE_CLASS(DynamicButtonData, (),
                       (enabled, featureID, lobbyOrder, inGameOrder, showInLobby, showInGamePlay, overrideDeafultImgs,
                        overrideFeatureText, enableNotification, enableTimer),
                       (), ())
};

struct LobbyDesign {
  std::string lobbyDynamicBackground, lobbyDynamicAudio;
  std::vector<Shared<DynamicButtonData>> footerButtons, leftButtons;
  Shared<ImageURL> CoinStoreButtonRibbon, HotSaleButtonRibbon;
  BOOST_DESCRIBE_CLASS(LobbyDesign, (),
                       (lobbyDynamicBackground, lobbyDynamicAudio, footerButtons, leftButtons, CoinStoreButtonRibbon,
                        HotSaleButtonRibbon),
                       (), ())
};

struct ManagerSideButtons : convertableObjects {
  std::vector<Shared<DynamicButtonData>> sideButtons;
  Shared<DynamicButtonData> Find(const std::string& type) const;  // none: the button isn't made
  BOOST_DESCRIBE_CLASS(ManagerSideButtons, (convertableObjects), (sideButtons), (), ())
};

// ---- Backgrounds and music ----

struct UserLobbyDesignData {
  bool showBackgroundObjectsImages = false, showLogoImage = false;  // on the loading screen
  std::string logoDynamicImage, loaderDynamicBackground;
  std::string lobbyDynamicBackground, lobbyMusic;
  BOOST_DESCRIBE_CLASS(UserLobbyDesignData, (),
                       (showBackgroundObjectsImages, showLogoImage, logoDynamicImage, loaderDynamicBackground,
                        lobbyDynamicBackground, lobbyMusic),
                       (), ())
};
struct UserLobbyDesign {
  Shared<UserLobbyDesignData> oldUser, newUser;
  BOOST_DESCRIBE_CLASS(UserLobbyDesign, (), (oldUser, newUser), (), ())
};

// ---- Icons among the machines ----

// The lobby takes an icon out of the design once it is placed.
struct DynamicLobbyIcon {
  BtnActionType buttonActionType{};
  int positionIndex = 0;  // 0: the next free place
  int minimumRequiredLevel = 0;
  std::string imageURL;
  std::string mainAssetBundle;  // content that the action needs beside its own
  std::vector<std::string> additionalAssetBundles;
  BOOST_DESCRIBE_CLASS(DynamicLobbyIcon, (),
                       (buttonActionType, positionIndex, minimumRequiredLevel, imageURL, mainAssetBundle,
                        additionalAssetBundles),
                       (), ())
};
struct HighRollersLoungeLobbyIconDesign {
  bool isActive = false;
  int positionIndex = 0;                  // below 0: nowhere
  int minimumClubIndex = 0;               // from 1 on
  bool replaceWithRegularLounge = false;  // only while that one is closed
  BOOST_DESCRIBE_CLASS(HighRollersLoungeLobbyIconDesign, (),
                       (isActive, positionIndex, minimumClubIndex, replaceWithRegularLounge), (), ())
};

// ---- The advertisement beside the avatars and the tournaments ----

struct advertising {
  std::string image;
  BtnActionType action{};
  BOOST_DESCRIBE_CLASS(advertising, (), (image, action), (), ())
};
struct InboxAndGifts {
  Shared<::objectLogic::advertising> advertising;
  BOOST_DESCRIBE_CLASS(InboxAndGifts, (), (advertising), (), ())
};

// ---- Of the protocol, but in no section ----

struct LobbySound {
  std::string type, src;
  BOOST_DESCRIBE_CLASS(LobbySound, (), (type, src), (), ())
};
struct LobbyBg {
  std::string type, src;
  BOOST_DESCRIBE_CLASS(LobbyBg, (), (type, src), (), ())
};
struct LobbyAnnouncement : convertableObjects {
  std::vector<std::string> announcementList;
  BOOST_DESCRIBE_CLASS(LobbyAnnouncement, (convertableObjects), (announcementList), (), ())
};

}  // namespace objectLogic
