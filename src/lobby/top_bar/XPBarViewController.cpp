/*
 * Switches the level bar between its normal and its multiplied look, as DoubleXPService announces
 * boosts. OnCreated subscribes first and then takes over a boost the service already holds, whose
 * event this component may have missed.
 */
#include "lobby/top_bar/XPBarViewController.h"

#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/player/LevelRecords.h"

REGISTER_COMPONENT(XPBarViewController);

void XPBarViewController::OnCreated() {
  if (!_doubleXPIndicator) return log::Error("XPBarViewController -> doubleXPIndicator Is Not Set In The Inspector");
  auto& service = DoubleXPService::Instance();
  service.OnMultiXPDataReceived.Add(this, &XPBarViewController::ActivateIndicatorAndSetExpireTimer);
  Show(false);
  if (service.MultiXP()) ActivateIndicatorAndSetExpireTimer(service.MultiXP());
}

void XPBarViewController::ActivateIndicatorAndSetExpireTimer(const DoubleXPService::Boost& boost) {
  // Otherwise the end of an earlier boost would switch off a later one that still runs.
  _expiry.Kill();
  // No boost, or one that has expired, brings back the normal look.
  bool isRunning = boost && MillisecondsUntil(boost->expirationDate) > 0;
  Show(isRunning);
  if (isRunning) _expiry = OnDate(boost->expirationDate.Utc(DateTime::Unmarked::IsUtc), this, [this] { Show(false); });
}

void XPBarViewController::Show(bool isMultiplied) {
  _doubleXPIndicator->SetActive(isMultiplied);
  _fillImage->color = isMultiplied ? _doubleXpColor : _normalXpColor;
}
