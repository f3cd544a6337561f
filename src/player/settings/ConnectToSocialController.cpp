/*
 * Sets two profiles side by side, the social one and the guest's, and lets the player pick.
 * initPopup takes both from the popup's data and hands them to the same Show, which fills one side
 * and ties its button to an answer: true for the social profile, false for the guest's.
 */
#include "player/settings/ConnectToSocialController.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/User.h"
#include "records/login/LoginRecords.h"

REGISTER_COMPONENT(ConnectToSocialController);

namespace {

std::string LastPlayed(const std::string& lastAction, const std::string& creation) {
  auto date = DateTime::Parse(lastAction);
  if (!date) date = DateTime::Parse(creation);
  return "LAST PLAYED - " + (date ? ToText(date->Local(), "MMM d, yyyy") : "-");
}

// An amount with a positive quintillion part is shown from its ready-made string, others are
// formatted from the number. A missing wallet counts as 0.
std::string CoinsIn(const Shared<objectLogic::Winnings>& wallet) {
  if (!wallet) return "0";
  return wallet->voraCoinsQuintillion > 0 ? wallet->voraCoinsStr : ToText(wallet->voraCoins, "n0");
}

}  // namespace

template <class Player>
void ConnectToSocialController::Show(const Side& side, const Player& player, bool answer) {
  side.coins->Set(CoinsIn(player.winnings));
  side.level->Set(std::to_string(player.level ? player.level->levelNumber : 0));
  side.club->Set(Utils::getClubStringByClubID(player.club ? std::max(player.club->id, 0) : 0));
  side.lastPlayed->Set(LastPlayed(player.last_action_time, player.create_date));
  side.userId->Set(std::to_string(player.guid));
  // The button is switched off before the answer goes out, so a second press on it can't answer
  // again.
  side.apply->OnPress.Add(this, [this, button = side.apply, answer] {
    button->SetInteractable(false);
    DialogResponse(answer);
    DestroyPopup();
  });
}

void ConnectToSocialController::initPopup(const AnyData& data) {
  auto ChooseProfile = data.As<objectLogic::SelectProfile>();
  // Unless both profiles are there, the popup goes away without an answer.
  if (!ChooseProfile || !ChooseProfile->fb_user || !ChooseProfile->guest_user) return DestroyPopup();
  Show(social, *ChooseProfile->fb_user, true);
  Show(current, *ChooseProfile->guest_user, false);
}
