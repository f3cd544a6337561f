#include "engine/text/RichText.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// The letters, with what is special about each stretch before it: "[#FF0000 80% up0.5 b u link0]".
std::string Show(const RichText& text) {
  std::string shown;
  for (std::size_t i = 0; i < text.spans.size(); ++i) {
    const auto& [begin, style] = text.spans[i];
    std::string looks;
    if (style.color) {
      auto byte = [](float part) { return static_cast<int>(std::lround(part * 255)); };
      looks += fmt::format(" #{:02X}{:02X}{:02X}", byte(style.color->r), byte(style.color->g), byte(style.color->b));
    }
    if (style.size != 1) looks += fmt::format(" {:g}%", style.size * 100);
    if (style.rise != 0) looks += fmt::format(" up{:g}", style.rise);
    if (style.letterWidth != 0) looks += fmt::format(" wide{:g}", style.letterWidth);
    if (style.isBold) looks += " b";
    if (style.isUnderlined) looks += " u";
    if (style.link >= 0) looks += " " + text.links[style.link];
    if (i > 0 || !looks.empty()) shown += "[" + (looks.empty() ? looks : looks.substr(1)) + "]";
    std::size_t end = i + 1 < text.spans.size() ? text.spans[i + 1].begin : text.letters.size();
    shown += text.letters.substr(begin, end - begin);
  }
  return shown;
}

TEST(RichTextTest, ReadsTags) {
  const std::pair<const char*, const char*> cases[] = {
      // An unclosed tag runs to the end, the next one of its kind replaces it, a closing one brings back the one
      // before.
      {"<size=80%><voffset=0.12em>x <size=100%><voffset=0em>25", "[80% up0.096]x []25"},
      {"<voffset=0.65em><size=70%>x<size=100%><voffset=0.5em>3", "[70% up0.65]x[up0.5]3"},
      {"IN <size=150%><voffset=-.1em>5", "IN [150% up-0.15]5"},
      {"<color=#F00>a<color=#0000ff>b</color>c</color>d", "[#FF0000]a[#0000FF]b[#FF0000]c[]d"},
      {"<color=green>a<color=yellow>b<color=red>c", "[#7DF04B]a[#FFDF57]b[#FF0000]c"},
      {"<#ffff17>12 <COLOR=White>of", "[#FFFF17]12 [#FFFFFF]of"},
      // Crossing.
      {"<size=50%><color=#000>a</size>b</color>c", "[#000000 50%]a[#000000]b[]c"},
      {"our <link=\"TERMS><u>Terms</link></u>, <link=PRIVACY>Privacy</link>.",
       "our [u TERMS]Terms[], [PRIVACY]Privacy[]."},
      {"<mspace=0.5em>01:30", "[wide0.5]01:30"},
      {"a<br>b<br/>c", "a\nb\nc"},
      // Closed without being open, broken, unknown.
      {"</color></size></b>a<color=#12>b<size=>c<size=-5%>d</size><voffset=1>e", "abcde"},
      {"<b>a<avatar>b</b>c", "[b]ab[]c"},
      // No tags at all.
      {"a < b, b > a, <3, <>, < b >, 1<2>1, <b", "a < b, b > a, <3, <>, < b >, 1<2>1, <b"},
  };
  for (auto [text, shown] : cases) EXPECT_EQ(Show(RichText::Parse(text)), shown) << text;
  EXPECT_EQ(Show(RichText::Plain("<b>{0}</b>")), "<b>{0}</b>");
}

}  // namespace
}  // namespace engine
