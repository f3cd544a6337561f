/*
 * Runs the summary board from its opening to the moment the prize is collected. Open connects the
 * button, the Put methods and FillReels hang copies of prefabs on the reels, and CountUp starts
 * the total towards the end of the intro. A press settles the total at once, plays the outro and
 * only then reports back to the caller.
 */
#include "features/wheels/WheelSummary.h"

#include "core/NumberText.h"
#include "engine/content/Describe.h"
#include "features/wheels/WheelRings.h"
#include "kit/OnePress.h"
#include "sound/SoundComponents.h"

REGISTER_COMPONENT(DailyFortuneWheelSummaryPrize);
REGISTER_COMPONENT(WheelSummary);

void DailyFortuneWheelSummaryPrize::SetPrize(std::int64_t amount, float multiplier, const SpritePtr& sprite) {
  SetPrize(Utils::ToNumberFormatted(amount, 2), sprite);
  // A multiplier of 0 clears the text, while 2.5 reads "x2.5".
  if (MultiplierAmount) MultiplierAmount->Set(multiplier > 0 ? fmt::format("x{}", multiplier) : "");
}

void DailyFortuneWheelSummaryPrize::SetPrize(const std::string& text, const SpritePtr& sprite) {
  if (Amount) Amount->Set(text);
  if (Icon && sprite) Icon->SetSprite(sprite);
}

void WheelSummary::Open(bool isPremium, Action<> onCollected) {
  CollectButton->OnPress.Add(this, [this] { PlayWheelSound(CollectButtonClickSound); });
  OnOnePress(CollectButton, this, {this, [this, onCollected] { Collect(onCollected); }});
  // The first reel is left alone here; the others are shown or hidden through their parents.
  for (size_t reel = 1; reel < reels.size(); ++reel) reels[reel]->Parent()->SetActive(isPremium);
  Get<Animator>()->SetTrigger(isPremium ? "PremiumSummary" : "RegularSummary");
  Fanfare::Play(isPremium ? premiumPopupIntroSound : regularPopupIntroSound, GetObject());
  PlayWheelSound(AmazingTextSound);
}

void WheelSummary::PutCoins(size_t reel, std::int64_t coins, float multiplier) {
  Object::Copy(CoinsPrizePrefab, reels.at(reel))->SetPrize(coins, multiplier);
}

void WheelSummary::PutItem(size_t reel, const Look& look) {
  Object::Copy(ItemPrizePrefab, reels.at(reel))->SetPrize(look.first, look.second);
}

void WheelSummary::ShowBeside(size_t reel, const Look& look) {
  if (reel != 1 && reel != 2) return;
  (reel == 1 ? Prize1Container : Prize2Container)->SetActive(true);
  (reel == 1 ? Prize1Amount : Prize2Amount)->Set(look.first);
  (reel == 1 ? Prize1Icon : Prize2Icon)->SetSprite(look.second);
}

void WheelSummary::FillReels(const std::function<void(size_t)>& putOne) {
  // The count starts from the children already there: a reel that holds its prize gets four more
  // calls, a full one none.
  for (size_t reel = 0; reel < reels.size(); ++reel)
    for (int count = reels[reel]->ChildCount(); count < MAX_REEL_CHILD_COUNT; ++count) putOne(reel);
}

void WheelSummary::CountUp(std::int64_t total, Action<> onStart) {
  TotalAmount->Set("");
  _total = total;
  _onCountUp = std::move(onStart);
  // An intro of 4 seconds gives a wait of 2.5; one shorter than 1.5 seconds gives 0 instead of a
  // negative wait.
  _waiting = After(std::max(Get<Animator>()->ClipLength("WheelSummary_Regular_Intro") - 1.5, 0.0), this, [this] {
    // The callback is taken out before it is called, so that a later press can't run it a second
    // time.
    std::exchange(_onCountUp, {})();
    _counting = Utils::TweenTextEffect(TotalAmount, _total, 1);
  });
}

// Who collects before it has counted up reads the sum all the same.
void WheelSummary::ShowTotal() {
  _waiting.Kill();
  _counting.Kill();
  // If the count never began, its callback still has to run, and does so here.
  std::exchange(_onCountUp, {})();
  // A total of 0 is not written, so the label stays as it was.
  if (_total > 0) TotalAmount->Set(ToText(_total, "N0"));
}

void WheelSummary::Collect(const Action<>& onCollected) {
  ShowTotal();
  auto animator = Get<Animator>();
  animator->SetTrigger("Outro");
  PlayWheelSound(CoinsFlyingSound);
  After(animator->ClipLength("WheelSummary_Regular_Outro"), this, [this, onCollected] {
    PlayWheelSound(PopupOutroSound);
    onCollected();
  });
}
