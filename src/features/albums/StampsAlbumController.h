// The album while it is closed: keeps the server's latest answer and the buttons that show it, takes in the envelopes
// that are won, and opens the screens.
#pragma once

#include "core/Names.h"
#include "core/OfLogin.h"
#include "core/VoraMonoton.h"
#include "engine/motion/Job.h"
#include "records/albums/AlbumRecords.h"
#include "records/convertableObjects.h"
#include "ui/AnyData.h"
#include "ui/Popup.h"

class SideButtonBase;
class UIRestrictionsController;
namespace Lobby::Footer {
class LobbyAlbumBtn;
}
namespace objectLogic {
struct SocketAPIerror;
}

using AlbumPtr = std::shared_ptr<objectLogic::StampsAlbumResponse>;

// Opens the album for a wish.
struct WildGenieDataForAlbum {
  ::WildGenieType WildGenieType = ::WildGenieType::None;
};

namespace UIlogic {

class StampsAlbumController : public VoraMonoton<StampsAlbumController>, ResetWithLogin {
 public:
  using EnvelopePackages = std::vector<Shared<objectLogic::EnvelopePackage>>;
  using Sale = Shared<objectLogic::GuaranteedCollectionSaleData>;

  static constexpr const char *ALBUM_POPUP = "OPEN_STAMPS_ALBUM", *ENVELOPE_POPUP = "OPEN_STAMPS_ENVELOPE";
  static inline Ref<StampsAlbumController>& instance = Instance;
  static inline bool IsBlockCollectionEnvelopeOfferInCurrentSession = false;

  static bool IsMoreEnvelopePopupsInQueue();
  static std::vector<PopupPtr> GetEnvelopePopupsInQueue();
  static bool StampInScene();
  static std::string GetAlbumClientEventData();
  bool IsUnlocked() const;

  // ---- What the server says ----
  // Everybody who asks is answered: with none after a failure. An answer that is on its way may be older than what the
  // asker has just done, so he gets the next.
  void GetAlbumDataResponse(Action<AlbumPtr> callback = {});
  void HandleAlbumDataResponse(AlbumPtr album);
  const AlbumPtr& GetAlbum() const { return _stampsAlbumResponseData; }  // as last told
  const EnvelopePackages& GetEnvelopePackages() const { return envelopePackages; }
  bool IsGoldenRoundActive() const { return _currentAlbumRound > 0; }
  void UpdateAlbumRound(int albumRoundCounter) { _currentAlbumRound = std::max(_currentAlbumRound, albumRoundCounter); }
  bool IsGuaranteedCollectionSaleExist(int collectionId) const;
  void UpdateGuaranteedCollectionSaleData(Sale sale) { _guaranteedCollectionSaleData = std::move(sale); }

  // ---- The buttons ----
  void UpdateNotificationOnLobbyButton(AlbumPtr album);
  void UpdateLobbyButton();  // from what is known
  void IncrementNotificationValueOnLobbyButton();
  void NoteScored(objectLogic::StampsCollectionBase& collection);
  void UpdateSideButtons(const objectLogic::StampsAlbumResponse& album);
  void DownloadStampAlbumIcon(bool downloadGoldenAlbumIcon);

  // ---- The screens ----
  void OpenAlbum(const AnyData& data = {}, bool addNext = false, Action<> onOpenAlbumFromWildGenieCallback = {});
  void OpenAlbumWithWildGenie(WildGenieType genie, Action<> onOpenAlbumFromWildGenieCallback = {});
  void ShowCompletedAlbumPopup();
  void ShowGoldenRoundPopup();
  void ShowMultipleEnvelope(std::shared_ptr<convertableObjects> response,
                            std::shared_ptr<objectLogic::SocketAPIerror> error);
  void CheckForPendingEnvelope();
  void ClearPopups();

 protected:
  void OnStart() override;

 private:
  void setAlbumIconAndSounds();
  void DownloadMusic(const std::string& address, const char* name, float volume);
  void ResetAppLogic() override;
  void OnAlbumAnswer(AlbumPtr album, std::shared_ptr<objectLogic::HttpAPIError> error);
  void FetchAlbum();  // however often it takes
  void AskForAlbum();
  void TellWaiting(const AlbumPtr& album);
  void getAlbumCompletedDataResponse(AlbumPtr album);
  Ref<SideButtonBase> MakeSideButton(const objectLogic::StampsAlbumResponse& album);
  Ref<Lobby::Footer::LobbyAlbumBtn> albumDynamicBtn() const;
  void ShowBadge();
  void AwaitNextAlbum(const objectLogic::StampsAlbumResponse& album);

  Ref<UIRestrictionsController> uiRestrectionController;
  int _finalNotificationAmount = 0;
  int _currentAlbumRound = 0;
  AlbumPtr _stampsAlbumResponseData;
  Sale _guaranteedCollectionSaleData;
  EnvelopePackages envelopePackages;
  std::vector<Action<AlbumPtr>> _waitingForAlbum, _waitingForNext;
  Job _glossyEnd, _nextAlbum;

  BOOST_DESCRIBE_CLASS(StampsAlbumController, (Component), (), (), (uiRestrectionController))
};

}  // namespace UIlogic
using UIlogic::StampsAlbumController;
