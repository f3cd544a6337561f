/*
 * Finds the pictures of a card and cuts single symbols from their common sheet. Download starts
 * all requests at once and answers through one callback, while CutSymbol works on the sheet once
 * it is there.
 */
#include "features/scratch/ScratchCardPictures.h"

#include "records/design/FeatureDesigns.h"
#include "records/design/ManagerDesignUnity.h"
#include "services/Pictures.h"

using objectLogic::ManagerDesignUnity;

namespace ScratchCardPictures {

Shared<objectLogic::ScratchCardDesign> Design() {
  return ManagerDesignUnity::Current().scratchCardDesign;
}

void Download(const std::shared_ptr<objectLogic::ScratchCardImages>& into,
              const objectLogic::ScratchCardClientData& own, Action<bool> onEnd) {
  auto either = [](const std::string& first, const std::string& second) { return first.empty() ? second : first; };
  std::vector<std::pair<std::string, SpritePtr*>> wanted{
      {either(own.overrideCoverURL, Design()->CoverOneURL), &into->coverOneSpriteRequestResponse},
      {either(own.overrideBackgroundURL, Design()->BackgroundURL), &into->backgroundSpriteRequestResponse},
      {Design()->SymbolSpriteURL, &into->symbolSpriteRequestResponse}};
  if (!own.upgradeOfferPopupURL.empty())
    wanted.emplace_back(own.upgradeOfferPopupURL, &into->upgradeOfferPopupSpriteRequestResponse);

  // All callbacks share this count. Three good pictures take it from 3 to 0, and the last reports
  // true. If the second fails, it drops straight to 0 and reports false, and the third then does
  // nothing.
  auto missing = std::make_shared<size_t>(wanted.size());
  for (auto& [address, place] : wanted) {
    Utils::DownloadImageFromUrl(address,
                                [into, place = place, missing, onEnd](const TexturePtr&, const SpritePtr& picture) {
                                  if (*missing == 0) return;  // another one has failed
                                  *place = picture;
                                  *missing = picture ? *missing - 1 : 0;
                                  if (*missing == 0) onEnd(picture != nullptr);
                                });
  }
}

SpritePtr CutSymbol(const SpritePtr& sheet, int index) {
  if (index < 0 || index >= SymbolsOnSheet) return nullptr;
  // The share is rounded down to whole pixels. A sheet 1000 wide gives 166 pixels a symbol, a
  // share of 0.166, so picture 5 spans 0.83 to 0.996.
  float width = sheet->PixelSize().x, share = std::floor(width / SymbolsOnSheet) / width;
  float left = share * static_cast<float>(index);
  return sheet->Part({{left, 0}, {left + share, 1}});
}

}  // namespace ScratchCardPictures
