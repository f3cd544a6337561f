/*
 * Searches the whole world for texts and images that a player should not meet and reports each
 * with the path of its object. Both searches count only what Shows lets through; the one for small
 * letters also skips empty and swaying texts, then measures the rest with LettersOf.
 */
#include "journeys/Proofreader.h"

#include "engine/scene/Canvas.h"
#include "engine/text/Text.h"
#include "engine/widgets/Aim.h"

using namespace engine;

namespace {

constexpr float SmallestLetters = 19;  // in units of a canvas: layouts aim for 20
constexpr float GrowingLetters = 12;   // what is smaller is on its way in or out

// "{0}", "{1:N0}", "{}", "{coins}"
bool HasPlaceholder(std::string_view words) {
  // Only the first brace counts: "{1:N0}" runs to its '}' and is a placeholder, "{a b}" meets a
  // space first and is not. Without a brace the search starts at npos and finds nothing.
  size_t end = words.find_first_of("} ", words.find('{'));
  return end != words.npos && words[end] == '}';
}

// What a clip moves may still grow.
bool Rests(const Object& object) {
  auto parent = object.Parent();
  return !object.place.Swaying() && (!parent || Rests(*parent));
}

}  // namespace

float LettersOf(const Text& text) {
  auto camera = Camera::Of(text.GetObject());
  Matrix view = (camera ? camera->View() : ScreenView()) * text.GetPlace().ToWorld();
  // Font size 20 under a view scaled by 3, on a screen scaled by 1.5, gives 40.
  return text.LaidOutFontSize() * std::max(view.xAxis.Length(), view.yAxis.Length()) / ScreenView().yAxis.Length();
}

bool Shows(const Graphic& graphic) {
  float alpha = graphic.IsEnabled() ? graphic.Alpha() : 0;
  // Fades multiply up through the parents: 0.1 within 0.05 leaves 0.005, which no longer shows.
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

std::vector<std::string> SmallLettersOnScreen() {
  std::vector<std::string> faults;
  for (const auto& text : World::FindAll<Text>()) {
    const std::string& words = text->Value();
    if (words.empty() || !Shows(*text) || !Rests(text->GetObject())) continue;
    if (float letters = LettersOf(*text); letters > GrowingLetters && letters < SmallestLetters)
      faults.push_back(
          fmt::format("{} reads \"{}\" in letters of {:.1f} units", Aim::PathOf(text->GetObject()), words, letters));
  }
  return faults;
}
