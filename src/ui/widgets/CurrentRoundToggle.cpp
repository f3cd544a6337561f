/*
 * Shows a round as a picture on either side and as a rank in the text; parts that aren't set are
 * skipped.
 */
#include "ui/widgets/CurrentRoundToggle.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"

namespace Features::FeaturesBasic {

REGISTER_COMPONENT(CurrentRoundToggle);

void CurrentRoundToggle::SetRoundState(int round) {
  if (_leftImage) SetImage(_roundSprites, _leftImage, round);
  if (_rightImage) SetImage(_roundRightSideSprites, _rightImage, round);
  if (currentRoundText) currentRoundText->Set(Utils::GetRankText(round));
}

void CurrentRoundToggle::SetImage(const std::vector<SpritePtr>& sprites, const Ref<Image>& target, int round) {
  // Hidden first, so no picture of an earlier round stays when this one has none. Round 1 takes
  // the first sprite; with three sprites, round 4 warns and round 0 just stays hidden.
  target->GetObject().SetActive(false);
  if (sprites.empty() || round < 1) return;
  if (round > static_cast<int>(sprites.size()) || !sprites[round - 1])
    return log::Warning("CurrentRoundToggle Script - SetRoundState() : Missing Number Banner Image For Current Round");
  target->SetSprite(sprites[round - 1]);
  target->GetObject().SetActive(true);
}

}  // namespace Features::FeaturesBasic
