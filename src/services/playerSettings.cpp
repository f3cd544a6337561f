#include "services/playerSettings.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/basics/Guid.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/records/Record.h"

namespace config {
namespace {

constexpr const char* InstallDate = "installDate";
constexpr const char* FacebookToken = "fb_token";
constexpr const char* PaymentIds = "payments_uniq_id";

void Store(std::string_view key, std::string value) {
  Preferences::SetText(key, std::move(value));
  Preferences::Flush();
}

struct DaysSince {
  std::optional<int> days;
  bool isUnreadable = false;
};

// In either direction: players set their clocks back, too. What is no date is dropped.
DaysSince CountDaysSince(const char* key) {
  if (!Preferences::Has(key)) return {};
  auto date = DateTime::Parse(Preferences::GetText(key));
  if (!date) {
    Preferences::Delete(key);
    Preferences::Flush();
    return {.isUnreadable = true};
  }
  auto away = std::chrono::abs(Clock::Utc() - date->Utc());
  return {static_cast<int>(std::chrono::duration_cast<std::chrono::days>(away).count())};
}

using Ids = std::map<std::string, std::string>;

// None when the stored text makes no sense.
std::optional<Ids> ReadPaymentIds() {
  Ids ids;
  std::string stored = Preferences::GetText(PaymentIds), reason;
  if (stored.empty()) return ids;
  if (ReadRecord(stored, ids, [&](const RecordError& error) { reason = error.reason; }) && reason.empty()) return ids;
  log::Error("Could not parse payments_uniq_id " + reason);
  return {};
}

void WritePaymentIds(const Ids& ids) {
  Store(PaymentIds, WriteRecord(ids));
}

}  // namespace

void playerSettings::SaveDayfFromInstall(const std::string& date) {
  SaveDayfFromInstall(DateTime::Parse(date).value_or(Clock::Utc()));
}
void playerSettings::SaveDayfFromInstall(const DateTime& date) {
  Store(InstallDate, date.ToText());
}

int playerSettings::daysFromInstall() {
  auto since = CountDaysSince(InstallDate);
  if (since.isUnreadable) log::Error("Could not get days from install from player the stored text is no date");
  return since.days.value_or(0);
}

void playerSettings::SaveLastShownNotificationPopup() {
  Store(ConstPlayerPrefs::NOTIFICATION_POP_UP, DateTime(Clock::Utc()).ToText());
}
int playerSettings::DaysFromLastShownNotificationPopup() {
  return CountDaysSince(ConstPlayerPrefs::NOTIFICATION_POP_UP).days.value_or(-1);
}

bool playerSettings::isLoggedByFacebook() {
  return Preferences::GetText(ConstPlayerPrefs::LOGIN_PREF) == NameOf(LoginPref::FACEBOOK);
}
void playerSettings::deleteLoginPref() {
  Store(ConstPlayerPrefs::LOGIN_PREF, "");
}

std::string playerSettings::getDeviceGuid() {
  std::string id = Preferences::GetText(ConstPlayerPrefs::DEVICE_UNIQUE_IDENTIFIER);
  if (!id.empty()) return id;
  id = Device::Id();
  if (id.empty()) {
    log::Warning("Device doesn't have a deviceUniqueIdentifier");
    id = Guid::New().ToText();
  }
  Store(ConstPlayerPrefs::DEVICE_UNIQUE_IDENTIFIER, id);
  return id;
}

void playerSettings::setFacebookToken(const std::string& token) {
  ProtectedStore::Set(FacebookToken, token);
}

void playerSettings::saveUserProdcutIdForRestore(const std::string& productId, const std::string& uniqId) {
  Ids ids = ReadPaymentIds().value_or(Ids());
  ids[productId] = uniqId;
  WritePaymentIds(ids);
}

std::string playerSettings::getUserUniqIdForRestore(const std::string& productId) {
  Ids ids = ReadPaymentIds().value_or(Ids());
  if (ids[productId].empty()) log::Error("There is no UniqID payment in user prefs for transaction " + productId);
  return ids[productId];
}

bool playerSettings::IsUserUniqIdForRestore(const std::string& productId, const std::string& uniqId) {
  return ReadPaymentIds().value_or(Ids())[productId] == uniqId;
}

void playerSettings::DeleteUserUniqIdForRestore(const std::string& productId) {
  auto ids = ReadPaymentIds();
  bool isThere = ids && ids->erase(productId) > 0;
  if (isThere || !ids) WritePaymentIds(ids.value_or(Ids()));
  if (isThere) return;
  log::Error("DeleteUserUniqIdForRestor == > There is no UniqID payment in user prefs for transaction " + productId);
}

}  // namespace config
