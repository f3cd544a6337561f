/*
 * Loads a template again after each failure until it arrives or its receiver has gone.
 */
#include "kit/BringTemplate.h"

#include "kit/AskUntilAnswered.h"

void BringTemplateFromPackage(AssetBundleControllerType package, const std::string& templateName,
                              const Action<Ref<Object>>& onLoaded, const LoadFailureTexts& texts) {
  AskUntilAnswered([=](Action<> onFailed) {
    // Skipping the load also ends the tries, as nothing is left to call onFailed.
    if (!onLoaded.IsOrphaned()) LoadTemplateFromPackage(package, templateName, onLoaded, std::move(onFailed), texts);
  });
}
