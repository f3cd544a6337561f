// What these screens ask of the rooms above them. Each of those rooms plugs its answers in.
#pragma once

#include <optional>
#include <string>

#include "core/Hook.h"
#include "core/Names.h"
#include "engine/records/Shared.h"

namespace objectLogic {
struct SpinResponse;
}

namespace neighbours {

// ---- The machine that is open ----

inline Hook<Shared<objectLogic::SpinResponse>()> spinOutcome;  // none without a machine or a spin
inline Hook<void()> refreshGameplayPanels;                     // of the machine, after a feature was unlocked
inline Hook<bool()> isUnlockedMachineHeldBack;                 // by what goes on, when a level unlocks one

// ---- The top bar and the lobby ----

inline Hook<void(const Ref<Object>& from)> payLevelReward;    // of the machine's spin; its coins fly from there
inline Hook<void(Action<> onDone)> showMaxBetRush;            // the hint of that booster, if it is on
inline Hook<void(const std::string& feature)> refreshTopBar;  // whose button was unlocked
inline Hook<std::optional<double>()> secondsLeftOfSale;       // of the sale in the top bar
inline Hook<bool()> areStampsAndAlbumDownloaded;              // both packages of its button
inline Hook<void()> refreshAlbumIcon;                         // its button was unlocked
inline Hook<void()> logInWithSocialNetwork;                   // links the guest's account

// ---- Friends ----

BOOST_DEFINE_ENUM_CLASS(ShareType, None, Email, WhatsApp, Messenger, Facebook, ShareSheet)
inline Hook<void(ShareType way)> shareCouponLink;  // makes one link at a time

}  // namespace neighbours
