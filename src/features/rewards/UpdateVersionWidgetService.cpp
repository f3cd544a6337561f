/*
 * Asks the server about the version bonus, keeps the answer and collects the reward. Initialize
 * asks when the user's switch is on; a good answer is stored and may raise ShowWidgetEvent. The
 * widget's state is not stored but worked out from that answer and the version of this build. A
 * collect raises CollectRewardEvent and then drops the answer, which brings the state back to
 * None.
 */
#include "features/rewards/UpdateVersionWidgetService.h"

#include "engine/platform/Device.h"
#include "kit/AskUntilAnswered.h"
#include "kit/Collect.h"
#include "network/httpAPICommand.h"
#include "records/GameState.h"
#include "records/Money.h"
#include "records/User.h"
#include "records/bonuses/TimedBonusRecords.h"

REGISTER_RECORD(UpdateVersionWidgetService::BonusResponse);
REGISTER_RECORD(UpdateVersionWidgetService::CollectBonusResponse);
REGISTER_MONEY(UpdateVersionWidgetService::CollectBonusResponse,
               {.total = Balance::Of(it.voraCoins, it.voraCoinsStr), .won = {it.totalWin}});

namespace {

auto Question() {
  return std::make_shared<objectLogic::BonusRequest>("unityBonus");
}

// "2.10.3" is 2, 10, 3; what is no dotted version has no fields.
std::vector<unsigned> FieldsOf(const std::string& version) {
  std::vector<unsigned> fields;
  const char* end = version.data() + version.size();
  // Each pass reads one number, moves to where it ended, and either stops there or steps over the
  // dot. For "2." the second pass finds no digit, so the result is empty.
  for (const char* at = version.data();; ++at) {
    auto read = std::from_chars(at, end, fields.emplace_back());
    at = read.ptr;
    // A number too large for unsigned is an error as well, and gives no fields.
    if (read.ec != std::errc() || (at != end && *at != '.')) return {};
    if (at == end) return fields;
  }
}

}  // namespace

void UpdateVersionWidgetService::Initialize() {
  if (IsEnabled()) RequestCheckBonus();
}

bool UpdateVersionWidgetService::IsEnabled() {
  auto& user = GameState::user;
  return user && user->enableBySwitch && user->enableBySwitch->unityBonus;
}

bool UpdateVersionWidgetService::IsLatestVersion(const std::string& version) {
  // Compares number by number, so 2.9.9 comes before 2.10.3, which it would not as text. The order
  // is strict: for build 2.10.3 the version "2.10.3" gives false.
  return FieldsOf(version) < FieldsOf(Device::Version());
}

UpdateVersionWidgetService::WidgetState UpdateVersionWidgetService::GetWidgetState() const {
  if (!_bonusResponse) return WidgetState::None;
  // Asked before the flags, so an older build is told to update whatever isAvailable and
  // isCollected say.
  if (!IsLatestVersion(_bonusResponse->availableForUnityVersion)) return WidgetState::UpdateVersion;
  return _bonusResponse->isAvailable && !_bonusResponse->isCollected ? WidgetState::CollectReward : WidgetState::None;
}

void UpdateVersionWidgetService::RequestCheckBonus() {
  AskUntilAnswered([this](Action<> onFailed) {
    HttpProvider::PostData<BonusResponse>(httpAPICommand::CHECK_USER_BONUS_UNITY, Question())
        ->onResult({this, &UpdateVersionWidgetService::OnBonusResponse})
        ->onResult([onFailed](auto answer, auto) {
          // Only a missing answer is asked for again; one that came but was not good is left at
          // that.
          if (!answer) onFailed();
        })
        ->Send();
  });
}

void UpdateVersionWidgetService::OnBonusResponse(std::shared_ptr<BonusResponse> answer,
                                                 std::shared_ptr<objectLogic::HttpAPIError> error) {
  if (!IsGoodAnswer(httpAPICommand::CHECK_USER_BONUS_UNITY, answer.get(), error.get())) return;
  _bonusResponse = answer;
  // Does not look at isCollected, so the event may come while the state is None; the widget then
  // ignores it.
  if (answer->isAvailable || !IsLatestVersion(answer->availableForUnityVersion)) ShowWidgetEvent();
}

void UpdateVersionWidgetService::SendCollectRequest(const Ref<Button>& tapped) {
  Collect<CollectBonusResponse>({.endpoint = httpAPICommand::COLLECT_USER_BONUS_UNITY,
                                 .body = Question(),
                                 .buttons = {tapped},
                                 .isValid = &CollectBonusResponse::isSucceeded,
                                 .onCollected = {this, &UpdateVersionWidgetService::OnCollectBonusResponse}});
}

void UpdateVersionWidgetService::OnCollectBonusResponse(std::shared_ptr<CollectBonusResponse> answer) {
  // Raised before the answer is dropped, so listeners still find the response and its state while
  // they run.
  CollectRewardEvent(answer->totalWin, answer->voraCoinsStr);
  _bonusResponse = nullptr;
}
