/*
 * Registers the player's records and carries out the changes that features make to them. User
 * inherits its fields from the account, possessions and progress parts, and many of those are
 * pointers that may be null, so the methods test them first. Setters that go through Replace
 * ignore a null, while some others move it in as it is and so clear the part. Scratch card changes
 * go through one choice of counter and end in an event; club, notification and store bonus changes
 * are also passed on through neighbours.
 */
#include "records/User.h"

#include "core/TimeLeft.h"
#include "core/TimeText.h"
#include "core/VoraEventSystem.h"
#include "records/Neighbours.h"
#include "records/store/UsedVouchers.h"

namespace objectLogic {

REGISTER_RECORD(UserAccount, Required("guid", "socket_guid"));
// The field multiXP has a second spelling, multiXp, under which it is accepted too.
REGISTER_RECORD(UserPossessions, Required("level", "winnings", "club", "segment", "levelInfo"),
                AlsoReadAs("multiXP", "multiXp"));
REGISTER_RECORD(UserProgress);
REGISTER_RECORD(User);

namespace {

template <class Part>
void Replace(Shared<Part>& part, Shared<Part> replacement) {
  if (replacement) part = std::move(replacement);
}

// Lists from the server may have holes. It keeps a copy: the value may belong to a part that is being erased.
template <class T>
auto Has(std::string T::*key, const std::string& value) {
  // The null test comes first, so a hole never matches and is never dereferenced.
  return [key, value](const auto& part) { return part && (*part).*key == value; };
}

}  // namespace

// ---- Level and profile ----

// What only the login has told stays: the day's bonus may still be on offer.
void User::setNewLevelInfo(Shared<LevelInfo> newInfo) {
  // This has to come before the exchange, which leaves newInfo empty.
  if (level && newInfo) level->levelNumber = newInfo->levelNum;
  auto before = std::exchange(levelInfo, std::move(newInfo));
  // A null newInfo has cleared levelInfo by now, and without an earlier one there is nothing to
  // carry over.
  if (!before || !levelInfo) return;
  if (levelInfo->dailyBonus.empty()) levelInfo->dailyBonus = before->dailyBonus;
  if (levelInfo->coinsPackage.empty()) levelInfo->coinsPackage = before->coinsPackage;
}

void User::UpdateLevelInfo(Shared<LevelInfo> newInfo) {
  setNewLevelInfo(std::move(newInfo));
}

// Without a level the points are dropped; no level is created for them.
void User::updateExperiencePoints(std::int64_t points) {
  if (level) level->experiencePoints = points;
}

void User::AddBadge(const AddedBadge& data) {
  badges.push_back(data);
}

// Only the id is taken over. A club that is already there keeps its other fields, and the
// notification tag follows the new id.
void User::updateClub(const Vora::Clubs::ClubInfo& clubInfo) {
  if (!club) club = Shared<Vora::Clubs::Club>::New();
  club->id = clubInfo.id;
  neighbours::tagForNotifications("club", std::to_string(club->id));
}

// The first entry of that type decides. A version of 0 looks the same to the caller as no entry.
int User::getExperimentByType(const std::string& type) const {
  auto found = std::find_if(experiment.begin(), experiment.end(), [&](const auto& each) { return each.type == type; });
  return found == experiment.end() ? 0 : found->version;
}

void User::resetLoginToken() {
  loginToken.clear();
}

// With no setting stored yet, the call counts as a change, so the setting is stored and posted.
// Later calls do so only when IsChanged says that one of the three values differs.
void User::CheckForNotificationStatusChanged(bool isAuthorized, const std::optional<std::string>& pushToken,
                                             const std::optional<std::string>& userId) {
  if (notificationSetting && !notificationSetting->IsChanged(isAuthorized, pushToken, userId)) return;
  notificationSetting = Shared<NotificationSetting>::New(isAuthorized, pushToken, userId);
  neighbours::postCached("player/update_notification_setting", notificationSetting.Pointer());
}

// ---- Replacing a part ----

void User::setSegment(Shared<Segment> newSegment) {
  Replace(segment, std::move(newSegment));
}
void User::setVipStatus(Shared<VipStatus> newStatus) {
  Replace(vipStatus, std::move(newStatus));
}
void User::updateGuaranteedStamps(Shared<GuaranteedStampsSales> stamps) {
  Replace(guaranteedStampsSales, std::move(stamps));
}
void User::AddWOF(Shared<WOF> wheel) {
  Replace(wheelOfFortune, std::move(wheel));
}

// A null wheel is stored too, which removes the present one.
void User::UpdateWOP(Shared<::objectLogic::WOP> wheel) {
  WOP = std::move(wheel);
}
void User::UpdateScratchCrossSaleCard(std::vector<Shared<ScratchCardCrossSale>> upgrades) {
  scratchCardCrossSale = std::move(upgrades);
}
// Without lounge data the bonus is dropped, as there is nothing to hold it.
void User::UpdateRoomBonusLoungeData(Shared<RoomBonus> bonus) {
  if (roomLoungeData) roomLoungeData->roomBonus = std::move(bonus);
}

// The end date identifies a set: the same date means an update of the running set, another date a
// new one. A null on either side counts as new. The comparison must come before the move, which
// replaces the old set.
bool User::UpdateChallenges(Shared<Challenges> newChallenges) {
  bool isNewSet = !challenges || !newChallenges || challenges->endDate != newChallenges->endDate;
  challenges = std::move(newChallenges);
  return isNewSet;
}

// ---- The inbox ----

void User::AddMessage(Shared<Message> message) {
  messages.push_back(std::move(message));
}

// An empty list leaves the inbox as it was, so this cannot be used to clear it.
void User::ReplaceMessages(std::vector<Shared<Message>> newMessages) {
  if (!newMessages.empty()) messages = std::move(newMessages);
}

// Removes every message with this id, whereas UpdateMessageDisplayedByID changes only the first
// one that it finds.
void User::DeleteMessage(const std::string& msgID) {
  std::erase_if(messages, Has(&Message::id, msgID));
}

void User::UpdateMessageDisplayedByID(const std::string& msgID, bool isDisplayed) {
  auto found = std::find_if(messages.begin(), messages.end(), Has(&Message::id, msgID));
  if (found != messages.end()) (*found)->isDisplayed = isDisplayed;
}

int User::GetRelevantMessageCounter() const {
  auto isNew = [](const auto& message) { return message && !message->isDisplayed; };
  return static_cast<int>(std::count_if(messages.begin(), messages.end(), isNew));
}

// ---- Vouchers ----

void User::AddVoucher(Shared<Voucher> voucher) {
  // The list is replaced by this single entry, which is what OnlyVoucher relies on.
  vouchers = {std::move(voucher)};
}

void User::RemoveVoucher(const std::string& vouchersID) {
  // This comes before the erasing because vouchersID may be a reference into the voucher that is
  // about to go.
  UseUpVoucher(vouchersID);
  std::erase_if(vouchers, Has(&Voucher::id, vouchersID));
}

float User::GetVoucherMultipleRate() const {
  auto voucher = FirstRunning(vouchers);
  return voucher ? voucher->multipleRate : 0;
}

// A rate of 1.5 gives 50 percent extra. Rate 0 means that no voucher runs and needs its own case,
// as the formula would turn it into -100.
float User::GetVoucherMultiplePercent() const {
  float rate = GetVoucherMultipleRate();
  return rate == 0 ? 0 : (rate - 1) * 100;
}

// Gives the voucher only if it is the sole entry and of this type; with two entries the answer is
// null even if one matches. It does not look at the running time itself.
Shared<Voucher> User::OnlyVoucher(VOUCHER_TYPE type) const {
  bool isIt = vouchers.size() == 1 && vouchers.front() && vouchers.front()->type == type;
  return isIt ? vouchers.front() : nullptr;
}
Shared<Voucher> User::ActiveVoucher() const {
  return OnlyVoucher(VOUCHER_TYPE::MULTIPLE);
}
Shared<Voucher> User::ActiveDiscountVoucher() const {
  return OnlyVoucher(VOUCHER_TYPE::UNITY_DISCOUNT);
}

// ---- Scratch cards ----

bool User::IsScratchCardRedesignEnabled() const {
  // Missing switches count as the old design.
  return enableBySwitch && enableBySwitch->scratchCardV3;
}

// Returns a reference, so callers read and write the same counter. The two amounts are separate:
// turning the switch on does not move cards from one to the other here.
int& User::HeldScratchCards() {
  return IsScratchCardRedesignEnabled() ? newScratchCardAmount : scratchCard;
}

// The amount is a difference and may be negative: with 3 cards held, -1 leaves 2.
void User::UpdateScratchCard(int amount) {
  SetScratchCard(HeldScratchCards() + amount);
}

// The event comes after the assignment so that listeners read the new amount. It is raised even
// when the amount stays the same.
void User::SetScratchCard(int amount) {
  HeldScratchCards() = amount;
  VoraEventSystem::Instance().UpdatedScratchCardAmount.Invoke();
}

// In the old design a played card also uses up the first upgrade. The check guards the erase as
// well, since an empty list has no first element to remove.
void User::UpdateScratchCardAmountAfterComplete() {
  if (!IsScratchCardRedesignEnabled() && isUserHaveScratchCardCrossSaleUpgrade()) {
    scratchCardCrossSale.erase(scratchCardCrossSale.begin());
  }
  UpdateScratchCard(-1);
}

// Looks at the front entry only: if that is null or its multiple is 0, later entries don't count.
bool User::isUserHaveScratchCardCrossSaleUpgrade() const {
  return !scratchCardCrossSale.empty() && scratchCardCrossSale.front() && scratchCardCrossSale.front()->multiple > 0;
}

// Without an upgrade the factor is 1, so multiplying by it changes nothing.
int User::getUserScratchCardCrossSaleMultiple() const {
  return isUserHaveScratchCardCrossSaleUpgrade() ? scratchCardCrossSale.front()->multiple : 1;
}

// ---- Other features ----

bool User::IsVoraPower() const {
  return voraPower && MillisecondsUntil(voraPower->expirationDate) > 0;
}

// The counter is always written, but a totalAmount of 0 or less keeps the earlier total.
void User::UpdatePunchesCount(int counter, std::int64_t totalAmount) {
  if (!punches) punches = Shared<PunchCardData>::New();
  punches->counter = counter;
  if (totalAmount > 0) punches->totalAmount = totalAmount;
}

void User::updateStoreBonus(Shared<StoreBonusResponse> bonus) {
  // The clock offset is read from the bonus before the move empties the pointer. A null skips
  // this, clears storeBonus, and is still announced.
  if (bonus) TimeUtils::UpdateClientServerDifferenceOffset(*bonus);
  storeBonus = std::move(bonus);
  neighbours::showNewStoreBonus();
}

void User::RemoveEnteryGift(const std::string& entryGift) {
  std::erase(entryGifts, std::string(entryGift));  // it may be one of them
}

// Removes the first envelope with this id; another one with the same id would stay.
void User::RemovePendingPopup(const std::string& uniqId) {
  auto found = std::find_if(pedingEnvelope.begin(), pedingEnvelope.end(), Has(&StampsEnvelope::uniqId, uniqId));
  if (found != pedingEnvelope.end()) pedingEnvelope.erase(found);
}

}  // namespace objectLogic
