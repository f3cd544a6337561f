// For what the player never asks for, such as a side button: a lost connection only delays it.
#pragma once

#include "kit/OpenPopupCommand.h"

void BringTemplateFromPackage(AssetBundleControllerType package, const std::string& templateName,
                              const Action<Ref<Object>>& onLoaded, const LoadFailureTexts& texts = {});
