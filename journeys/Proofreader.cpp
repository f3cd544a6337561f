#include "journeys/Proofreader.h"

#include "engine/text/Text.h"
#include "engine/widgets/Aim.h"

using namespace engine;

namespace {

// "{0}", "{1:N0}", "{}", "{coins}"
bool HasPlaceholder(std::string_view words) {
  size_t end = words.find_first_of("} ", words.find('{'));
  return end != words.npos && words[end] == '}';
}

}  // namespace

bool Shows(const Graphic& graphic) {
  float alpha = graphic.IsEnabled() ? graphic.Alpha() : 0;
  for (Ref<Object> each = graphic.GetObject(); each; each = each->Parent())
    if (auto group = each->Get<FadeGroup>()) alpha *= group->Alpha();
  return alpha > 0.01f;
}

std::vector<std::string> UnfinishedThingsOnScreen() {
  std::vector<std::string> faults;
  for (const auto& text : World::FindAll<Text>()) {
    const std::string& words = text->Value();
    if ((HasPlaceholder(words) || words == "MISSING") && Shows(*text))
      faults.push_back(fmt::format("{} reads \"{}\"", Aim::PathOf(text->GetObject()), words));
  }
  for (const auto& image : World::FindAll<Image>())
    if ((image->Name() == "default panel" || image->Name() == "default group") && Shows(*image))
      faults.push_back(Aim::PathOf(image->GetObject()) + " is on the default layout");
  return faults;
}
