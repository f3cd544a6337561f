// The album's ways in, and its prizes.
#include "core/log.h"
#include "features/albums/AlbumButtons.h"
#include "features/albums/StampsAlbumController.h"
#include "features/albums/envelopes/ShowEnvelopeCommand.h"
#include "features/albums/genie/WildGeniePopup.h"
#include "features/albums/master/StampsMasterButtonContainer.h"
#include "features/albums/redeem/RedeemCommands.h"
#include "features/inbox/Neighbours.h"
#include "kit/ShouldDoService.h"
#include "kit/ShowUntilSeen.h"
#include "player/analytics/ClientEventManager.h"
#include "player/analytics/ClientEvents.h"
#include "player/balance/PrizeMessageService.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/SideButtonsManager.h"
#include "player/prizes/Neighbours.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/albums/RedeemRecords.h"
#include "records/albums/StampsEnvelope.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/slots/GameDataRecords.h"
#include "screens/Neighbours.h"
#include "selling/sales/ServerPopups.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"
#include "slots/engine/controls/EnvelopeIndicator.h"
#include "ui/Popup.h"

namespace {

// Does nothing while there is no controller, so a click on a side button can come before the album
// exists.
void OpenAlbum() {
  if (StampsAlbumController::instance) StampsAlbumController::instance->OpenAlbum();
}

// Sends the same event as a click on the lobby's own button, so both entrances are counted
// together.
void OnStampsAlbumClick() {
  ClientEventManager::SendEvent(ClientEvents::OPEN_STAMPS_ALBUM_LOBBY,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
  OpenAlbum();
}

// The pending ones open on the way home.
void OpenEnvelope(const PrizeMessage& message, const Ref<Object>&) {
  Shared<objectLogic::StampsEnvelope> envelope = message->EnvelopeData;
  if (!envelope) return log::Error("PrizeMessageService: Missing EnvelopeData in HandleSingleEnvelopePrize!");
  // When envelopes may not open by themselves, this one is put on the user's pending list instead.
  // Erasing it first keeps a repeated message from listing it twice and moves it to the end.
  if (!ShouldDoService::Instance().ShouldAutoOpenEnvelopes()) {
    std::erase(GameState::user->pedingEnvelope, envelope);
    return GameState::user->pedingEnvelope.push_back(envelope);
  }
  auto command = New<ShowEnvelopeCommand>();
  command->With(envelope);
  // The envelope's own emit type wins; the message's is used only to fill an empty one.
  if (envelope->albumEnvelopeEmitType.empty()) command->WithEnvelopeEmitType(message->albumEnvelopeEmitType);
  command->Execute();
}

void AnnounceGenie(const PrizeMessage& message, const Ref<Object>&) {
  // The sale marker may stand anywhere in the source text. A genie that was bought is queued as
  // the next pop-up, while one from any other source opens at once.
  bool isBought = message->couponSource.find(PrizeMessageService::SALE_PURCHASE) != std::string::npos;
  New<OpenWildGeniePopupCommand>()
      ->WithData(message)
      .WithPopupState(isBought ? SHOW_POPUP_STATE::ADD_NEXT : SHOW_POPUP_STATE::OPEN_IMMEDIATELY)
      .Execute();
}

void PlayLuckyClaw(const PrizeMessage& message, const Ref<Object>&) {
  using namespace Vora::Albums;
  auto game = ClawPredefinedData::For(message, ClawType(message->clawId), ClawBallType(message->packageId));
  // Copies the game and the message, since ShowUntilSeen is handed this function and may run it
  // after PlayLuckyClaw has returned.
  auto open = [=] { New<Vora::Claw::OpenLuckyClawPopupCommand>()->With(game).WithPostponedMessage(message).Execute(); };
  // A claw that comes along with an envelope opens directly and bypasses ShowUntilSeen; only a
  // claw on its own goes through it.
  if (message->EnvelopeData) return open();  // it comes with a login as well
  ShowUntilSeen("LUCKY_CLAW_POPUP", open);
}

// In a machine it shows on the gauge of envelopes.
void ShowBooster(const PrizeMessage& message, const Ref<Object>&) {
  auto& booster = message->albumBoosterData;
  if (!booster) return;
  // Stored on the user before the test for a machine, so the booster is kept even when it arrives
  // in the lobby. Inside a machine the slot's settings get it too, and they are set before the
  // gauge is told to show it.
  GameState::user->albumBoosterData = booster;
  if (!Slot::instance || !Slot::instance->Settings) return;
  Slot::instance->Settings->albumBoosterData = booster;
  if (auto gauge = World::FindFirst<EnvelopeIndicator>(true)) gauge->ShowBooster();
}

// Ties action types and button types to the album. The action handler reports the click before
// opening, whereas the side buttons call OpenAlbum directly and send no event from here.
void PlugWaysIn() {
  GameUtils::SetAction(BtnActionType::OPEN_ALBUM, [](auto*) { OnStampsAlbumClick(); });
  GameUtils::SetAction(BtnActionType::OPEN_STAMPS_MASTER,
                       [](auto*) { New<StampsMaster::OpenStampsMasterPopupCommand>()->Execute(); });
  DynamicButtonManager::SetButton<Lobby::Footer::LobbyAlbumBtn>(LobbyButtonTypes::ENVELOPES);
  SideButtonsManager::SetButton(SideButtonType::StampAlbum, {.prefabPath = "Albums/SideButton", .onClick = &OpenAlbum});
  SideButtonsManager::SetButton(SideButtonType::StampAlbum_Glossy,
                                {.prefabPath = "Albums/GlossySideButton", .onClick = &OpenAlbum});
}

}  // namespace

// Registers handlers and leaves the work to them: prizes by type, the lucky claw through its own
// setter, and the lobby step for pending envelopes. It has to run before the first prize message
// or click that should reach the album.
void PlugAlbums() {
  PlugWaysIn();
  neighbours::isAlbumOverInbox.Plug(StampsAlbumController::StampInScene);
  PrizeMessageService::SetPrize(AvailablePrizes::ENVELOPE, OpenEnvelope);
  PrizeMessageService::SetPrize(AvailablePrizes::GENIE_STAMP, AnnounceGenie);
  PrizeMessageService::SetPrize(AvailablePrizes::ALBUM_BOOSTER, ShowBooster);
  PrizeMessageService::SetLuckyClaw(PlayLuckyClaw);

  // A reference to the static pointer, not a copy of it. The functions below therefore see
  // whichever controller is current when they are called, even if it was created after this point.
  auto& album = StampsAlbumController::instance;
  ServerPopups::SetLobbyStep(LobbyStep::PendingEnvelopes, [&album] { album->CheckForPendingEnvelope(); });
  neighbours::refreshAlbumIcon.Plug([&album] { album->DownloadStampAlbumIcon(false); });
  // Can be asked before a controller exists; the static EnvelopePackages then answers in place of
  // the album's own list.
  neighbours::envelopePackages.Plug(
      [&album] { return album ? album->GetEnvelopePackages() : StampsAlbumController::EnvelopePackages(); });
}
