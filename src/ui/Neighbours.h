// What the screens ask of the rooms above them. Each of those rooms plugs its answers in.
#pragma once

#include <memory>
#include <optional>

#include "core/Hook.h"
#include "core/Names.h"
#include "records/design/PopupDesign.h"
#include "ui/AnyData.h"

enum class AssetBundleControllerType : int;
namespace Bundles {
class BundleAssetTracker;
}

namespace neighbours {

inline Hook<bool()> isAutoSpinning;  // a machine is open and spins by itself
inline Hook<bool()> isGameAtRest;    // nothing goes on where the player is, so pop-ups may come up
inline Hook<bool()> isOnTheWay;      // into another scene; or an advert plays
inline Hook<bool()> isSpinOn;        // it is still to be shown; or the player is on the way
inline Hook<bool()> isBonusOn;       // free spins, or what goes on by itself like them
inline Hook<bool()> doesPlayerWait;  // for what he has asked for with a tap

// Keeps feature packages loaded while their pop-ups need them.
inline Hook<std::shared_ptr<Bundles::BundleAssetTracker>()> makeBundleAssetTracker;
inline Hook<bool(AssetBundleControllerType package)> isPopupOnItsWay;  // it may wait for its data, and is in no queue

inline Hook<bool(const AnyData& popupData)> isCoinsMultipleSale;

// Opens the feature behind a button that the server describes.
inline Hook<void(BtnActionType type, const GeneralActionClickData& data)> openGameAction;

inline Hook<void()> openSaleOfTopBar;  // nothing when there is no top bar

// The window through which a machine's reels are seen: the world's y of its edges. None while no machine is open.
struct ReelWindow {
  float maxY = 0, minY = 0;
};
inline Hook<std::optional<ReelWindow>()> reelWindow;
inline Hook<Ref<Object>()> symbolsMask;  // that lies over the reels

// All pop-ups are cleared. The machine, the lounge, the album and the coin store clear their own.
inline Event<> onPopupsCleared;

}  // namespace neighbours
