/*
 * Listens to the balance and asks the server for a pop-up when the player nears an edge of their
 * club or has fallen below it. VoraCoinsValueChanged filters the changes, PopupKeyFor picks the
 * key, and GetClubNotficationPopup takes the answer, fills in the prices and shows the offer. The
 * bits in showedAbout keep a warning from repeating, and _showedBefore allows one to be taken back
 * when the question fails. ClubSaleHeader is a banner that swaps places with the sale buttons
 * through the controller.
 */
#include "features/clubs/ClubsNotificationController.h"

#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Text.h"
#include "network/NobodyWaits.h"
#include "network/socketProvidor.h"
#include "player/balance/header.h"
#include "records/User.h"
#include "records/sales/SalePopup.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupManager.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

using namespace PqnClubs;
using namespace Vora::Clubs;

REGISTER_COMPONENT(ClubsNotificationController);
REGISTER_COMPONENT(ClubSaleHeader);

namespace {

constexpr double BannerFade = 0.3;

template <class Row>
const Row* FindLast(const std::vector<Row>& rows, const auto& fits) {
  // Searches from the back, so the last fitting row wins. The result points into the vector and
  // must not outlive it.
  auto found = std::find_if(rows.rbegin(), rows.rend(), fits);
  return found == rows.rend() ? nullptr : &*found;
}

// The drop is asked for again and again, but shown once. In a machine it waits for the end of the spin.
void ShowOffer(const SalePtr& sale) {
  if (sale->isDropClubPopup && !header::instance->ValidForDropClub()) return;
  if (PopupManager::CheckForPopupCountByName(DynamicPopupManager::PopupName) > 0) return;
  DynamicPopupManager::ValidatePopup(sale, [](auto, SalePtr valid) {
    // Chosen when validation answers, not when it was asked for, so it follows the place the
    // player is in by then.
    auto state = Slot::instance ? SHOW_POPUP_STATE::ADD_GLOBAL_POPUP : SHOW_POPUP_STATE::ADD_AND_SHOW;
    if (!valid) return;
    if (valid->isDropClubPopup) header::instance->UpdateIsValidForDrop(true);
    DynamicPopupManager::RequestShowDynamicPopup(valid, PopupManagerType::General, state);
  });
}

}  // namespace

void ClubsNotificationController::OnCreated() {
  // Assigned and not added, so a newer controller takes over the answers from an earlier one.
  socketProvidor::socketDelegate(socketDelegateEnum::GET_POPUP) = {
      this, &ClubsNotificationController::GetClubNotficationPopup};
}

void ClubsNotificationController::OnEnabled() {
  header::VoraCoinsValueChanged.Add(this, &ClubsNotificationController::VoraCoinsValueChanged);
}

void ClubsNotificationController::OnStart() {
  // With a count of 1 the remainder in checkForSpinCount is zero on every spin, so developers need
  // not wait for the tenth.
  if (GameState::user && GameState::user->isDev) CHECK_COINS_CHANGE_COUNT = 1;
}

void ClubsNotificationController::OnDisabled() {
  header::VoraCoinsValueChanged.RemoveAllOf(this);
}

// ---- The rules

const UserClubs* ClubsNotificationController::FindClubById(const Rows& clubs, int id) {
  return FindLast(clubs, [=](auto& club) { return club.id == id; });
}

// The lower bound belongs to the club and the upper does not, so rows that meet never both fit:
// with 0 to 100 and 100 to 200, a balance of 100 falls in the second. The fallback can still be
// null when the table has no such row.
const UserClubs* ClubsNotificationController::FindClubByVoraCoins(const Rows& clubs, std::int64_t balance) {
  auto* found =
      FindLast(clubs, [=](auto& club) { return club.minVoraCoins <= balance && balance < club.maxVoraCoins; });
  return found ? found : FindClubById(clubs, static_cast<int>(ClubType::MILLIONAIRE));
}

// Both ends of the range are excluded, and only the new balance is held against it; the old one
// just gives the direction. A rise note from 94 to 100 fits a move from 90 to 95, but not one from
// 90 to 94.
const UserClubNotification* ClubsNotificationController::GetClubNotification(const UserClubs& club, std::int64_t before,
                                                                             std::int64_t now) {
  if (before == now) return nullptr;
  return FindLast(club.notifications, [=](auto& note) {
    return note.type == (before < now ? "rise" : "drop") && note.voraCoinsStart < now && now < note.voraCoinsEnd;
  });
}

// Tests and spends the warning in one call, so ask only when the pop-up will really be requested.
// An edge is numbered by the club above it: a rise out of club 2 and a drop out of club 3 share
// bit 3, and whichever comes first silences the other. The top club has no edge to rise to, and an
// edge beyond the bitset is refused.
bool ClubsNotificationController::ValidForAboutTo(const std::string& type, int clubId) {
  bool isRise = type == "rise" && clubId != static_cast<int>(ClubType::TRILLIONAIRE);
  if (!isRise && type != "drop") return false;
  size_t edge = static_cast<size_t>(clubId) + (isRise ? 1 : 0);
  if (edge >= showedAbout.size() || showedAbout[edge]) return false;
  showedAbout.set(edge);
  return true;
}

// Outside a machine there is no slot, and each change may go on. In one, with a count of 10, spins
// 10 and 20 pass and spin 13 does not; free spins and bonus rounds hold it back at any count.
bool ClubsNotificationController::checkForSpinCount() const {
  auto& slot = Slot::instance;
  return slot &&
         (slot->GlobalSpinCount % CHECK_COINS_CHANGE_COUNT != 0 || slot->IsInFreeSpinsMode() || slot->IsInBonusMode());
}

// Compares the club on record with the one the balance would give, and relies on ids that grow
// with the rank. A lower club by balance gives the drop key, the same club may give a warning, and
// an empty key means there is nothing to ask. Only the warning uses the before and now of this
// change.
std::string ClubsNotificationController::PopupKeyFor(const Rows& clubs, std::int64_t before, std::int64_t now) {
  auto* own = FindClubById(clubs, static_cast<int>(OwnClub()));
  auto* byBalance = FindClubByVoraCoins(clubs, OwnBalance());
  if (!own || !byBalance || byBalance->id > own->id) return {};  // the server tells of an upgrade
  if (byBalance->id < own->id) return own->dropNotification ? own->dropNotification->popupKeyUnity : "";
  auto* note = GetClubNotification(*own, before, now);
  // ValidForAboutTo stands last because it spends the warning; a note without a key must not use
  // it up.
  return note && !note->popupKeyUnity.empty() && ValidForAboutTo(note->type, own->id) ? note->popupKeyUnity : "";
}

// ---- The question and its answer

void ClubsNotificationController::VoraCoinsValueChanged(std::int64_t before, std::int64_t now) {
  auto table = ClubTable();
  // A club above NONE also proves that the user and the club record exist, which the next line
  // relies on.
  if (OwnClub() <= ClubType::NONE || !table || checkForSpinCount()) return;
  if (auto& subscription = GameState::user->club->currentClubSubscription; subscription && subscription->id >= 1)
    return;
  auto question = std::make_shared<GetUserPopup>();
  // Copied before PopupKeyFor, which may set a bit. A later copy would already hold that bit, and
  // a failed question could not be asked again.
  _showedBefore = showedAbout;
  question->popupKey = PopupKeyFor(table->clubs, before, now);
  if (question->popupKey.empty()) return;
  NobodyWaits unseen;
  socketProvidor::emitSocket(socketAPIcommand::GET_POPUP, question, socketDelegateEnum::GET_POPUP);
}

void ClubsNotificationController::GetClubNotficationPopup(std::shared_ptr<convertableObjects> response,
                                                          std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (error) {
    showedAbout = _showedBefore;  // the next spin asks again
    return log::Error(error->msg);
  }
  // Gives null for an answer of another type as well as for an empty one, and both end quietly.
  auto answer = std::dynamic_pointer_cast<GetUserPopup>(response);
  if (!answer || !answer->popup) return;
  try {
    // Prices go in before the sale is handed on for showing.
    CreateClubsModificationPopup(answer->popup);
    if (answer->popup->monitor) ShowOffer(answer->popup);
  } catch (const std::exception& failure) {
    log::Error(std::string("Error GetClubNotficationPopup, ex: ") + failure.what());
  }
}

void ClubsNotificationController::CreateClubsModificationPopup(const SalePtr& sale) {
  if (sale && sale->monitor && GameManager::iAPManager) GameManager::iAPManager->FillPopupWithPriceAfterInit(*sale);
}

void ClubsNotificationController::ShowSalePopupOnStart() {
  CreateClubsModificationPopup(DynamicPopupManager::GlobalClubLeft);
}

void ClubsNotificationController::ResetPrefsAndCache() {
  Preferences::Delete("VALID_FOR_ABOUT_TO_STR");
  Preferences::Delete("VALID_FOR_DROP_STR");
  log::logMsg(LogLevel::Log, "Reset prefs Initscript and Cache");
}

// ---- The banner

void ClubSaleHeader::OnStart() {
  _button->OnPress.Add(this, [this] { _button->Get<Animator>()->SetTrigger("press"); });
}

// With no sale data at all the banner destroys itself. With no time left it is bound but does not
// start its cycle.
void ClubSaleHeader::BindData(const Ref<ClubsNotificationController>& controller, std::int64_t milliseconds,
                              int saleClub, bool repeats) {
  if (!GameManager::DynamicPopup && !DynamicPopupManager::GlobalClubLeft) {
    log::Error("Binding data of clubHeaderSale Failed");
    return GetObject().Destroy();
  }
  _controller = controller;
  _saleClub = saleClub;
  _repeats = repeats;
  TimerUtils::SetTimer({.timerName = "Clubs Sale Header",
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = milliseconds,
                        .text = _timerText,
                        .includeDays = true,
                        .pauseOnDisable = true});
  if (milliseconds > 0) Show();
}

// One turn of the cycle: the sale buttons go, the banner fades in, and fadeSwapTime later it fades
// out and GiveWay brings the buttons back. The wait counts from the start of the fade-in, so at 35
// seconds the banner is fully visible for about 34.7.
void ClubSaleHeader::Show() {
  GetObject().SetActive(true);
  _controller->ActiveDeActiveTopBtns(false);
  Tween::Fade(Get<FadeGroup>(), 1, BannerFade);
  After(fadeSwapTime, this, [this] {
    Tween::Fade(Get<FadeGroup>(), 0, BannerFade).OnDone({this, &ClubSaleHeader::GiveWay});
  });
}

void ClubSaleHeader::GiveWay() {
  _controller->ActiveDeActiveTopBtns(true);
  GetObject().SetActive(false);
  // The same wait passes with the buttons showing before the next turn; without repeats the banner
  // stays away.
  if (_repeats) After(fadeSwapTime, this, {this, &ClubSaleHeader::Show});
}
