// The ranking of collectors: a podium, a row for each player, and the table of points.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widgets.h"
#include "records/albums/RankingRecords.h"
#include "records/player/PlayerRankingData.h"
#include "ui/PopupBase.h"

namespace StampsMaster {

// Serves both as a row of the list and as the pinned copy of the player's own row. PlayerName and
// Avatar return what the row shows at the moment, so the podium can read them again after a
// download.
class LeaderboardUserViewController : public Designed {
 public:
  // Shared by the rows and without an argument: a listener learns that some picture has been dealt
  // with, but not whose, and has to look at the rows again.
  static inline Event<> AvatarDownloadedEvent;

  void SetUserPanel(const objectLogic::PlayerRankingData& player, const SpritePtr& ownBackground);
  const std::string& PlayerName() const { return _playerNameText->Value(); }
  // A reference into the image, so it follows a later change of the picture and must not outlive
  // the row.
  const SpritePtr& Avatar() const { return _avatarImage->sprite; }

 private:
  Ref<Image> _avatarImage, _backgroundPanelImage;
  Ref<Text> _playerRankText, _playerNameText, _crownsAmountText;

  BOOST_DESCRIBE_CLASS(LeaderboardUserViewController, (Designed), (), (),
                       (_avatarImage, _backgroundPanelImage, _playerRankText, _playerNameText, _crownsAmountText))
};

// A copy needs ActivateInfoPopup right after it is made, as that fills the texts and connects the
// close button.
class StampsMasterInfoPopup : public Designed {
 public:
  void ActivateInfoPopup(const Shared<objectLogic::AlbumRankingInfoPayTableData>& table);

 private:
  void Close();

  Ref<Animator> _animator;
  Ref<Button> _closeButton;
  Ref<Text> _pointsToCompleteAlbum, _pointsToCompleteCollection;
  // WriteByStampType gets these labels together with the points, so their order must not change.
  std::vector<Ref<Text>> _stampLabels;  // one to five stars, then the same with diamonds

  BOOST_DESCRIBE_CLASS(StampsMasterInfoPopup, (Designed), (), (),
                       (_animator, _closeButton, _pointsToCompleteAlbum, _pointsToCompleteCollection, _stampLabels))
};

class StampsMasterPopup : public PopupBase {
 public:
  struct TopPlayer {
    Ref<Image> UserProfileImage;
    Ref<Text> UserNameText;
    BOOST_DESCRIBE_CLASS(TopPlayer, (), (UserProfileImage, UserNameText), (), ())
  };

  void initPopup(const AnyData& data) override;
  // Described below together with OpenInfoPopup, so both can be found by name.
  void OnCloseButtonClicked() { DestroyAfterOutro(Get<Animator>(), "Popup_FromTop_Outro"); }
  void OpenInfoPopup();

 private:
  void ShowLastUpdate();
  void ShowRows();
  void ShowPodium();

  Ref<Text> _lastServerUpdateText;
  SpritePtr _localUserBackgroundSprite;
  Ref<ScrollView> _myScrollView;
  Ref<Object> _leaderboardContainer, _localPlayerContainer;
  Ref<LeaderboardUserViewController> _userPanelPrefab;
  // The order matters: entry 0 takes the first row of the ranking, entry 1 the second.
  std::vector<TopPlayer> _topPlayersView;
  Ref<StampsMasterInfoPopup> _popupPrefab;

  // Kept after initPopup because OpenInfoPopup reads the table of points from it later.
  std::shared_ptr<objectLogic::AlbumRankingData> _albumRankingsData;
  // Holds the rows of the list in the ranking's order. The pinned copy stays out of it, or the
  // podium could show the player twice.
  std::vector<Ref<LeaderboardUserViewController>> _rankingObjectsList;
  Ref<LeaderboardUserViewController> _localPlayerTopView;
  Ref<StampsMasterInfoPopup> _instantiatedInfoPopup;

  BOOST_DESCRIBE_CLASS(StampsMasterPopup, (PopupBase), (OnCloseButtonClicked, OpenInfoPopup), (),
                       (_lastServerUpdateText, _localUserBackgroundSprite, _myScrollView, _leaderboardContainer,
                        _localPlayerContainer, _userPanelPrefab, _topPlayersView, _popupPrefab))
};

}  // namespace StampsMaster
