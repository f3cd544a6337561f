#include "kit/Collect.h"

#include "network/HttpCommand.h"

bool IsGoodAnswer(const std::string& endpoint, const convertableObjects* answer,
                  const objectLogic::HttpAPIError* error) {
  if (error)
    Vora::Core::LogCommandError(endpoint, error);
  else if (!answer)
    Vora::Core::LogCommandError("Null response " + endpoint);
  else if (answer->error && !answer->error->empty())
    Vora::Core::LogCommandError("Error in response " + endpoint + ", ex -> " + *answer->error);
  else
    return true;
  return false;
}

void SetButtonsInteractable(const std::vector<Ref<Button>>& buttons, bool isInteractable) {
  for (auto& button : buttons)
    if (button) button->SetInteractable(isInteractable);
}
