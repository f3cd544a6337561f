#include "ui/widgets/TextWriterEffect.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "sound/GameSounds.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(TextWriterEffect);

namespace {

constexpr const char* TypingSound = "typing";

std::string WithLineBreaks(std::string text) {
  constexpr std::string_view Mark = "<br/>";
  for (size_t at = 0; (at = text.find(Mark, at)) != std::string::npos;) text.replace(at, Mark.size(), "\n");
  return text;
}

// Where the letter ends that begins there.
size_t EndOfLetter(const std::string& text, size_t begin) {
  size_t end = begin + 1;
  while (end < text.size() && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80) ++end;
  return end;
}

}  // namespace

void TextWriterEffect::OnCreated() {
  _label = Get<Text>();
  if (!typing_Clip) typing_Clip = Resources::Load<SoundClip>("Sounds/typing");
}

void TextWriterEffect::RunTyper(const std::string& text, float delay) {
  StopTyping();
  txt = WithLineBreaks(text);
  Reset();
  if (!txt.empty()) _start = Utils::GetMethodWithDelay(delay, this, {this, &TextWriterEffect::BeginTyping});
}

void TextWriterEffect::BeginTyping() {
  if (IsActiveAndEnabled())
    _typing = Start(this, TyperEffect());
  else
    SkipToFullText();
}

void TextWriterEffect::Reset() {
  if (_label) _label->Set("");
}

Routine TextWriterEffect::TyperEffect() {
  currentlyTyping = true;
  if (useSound) Utils::PlaySound(TypingSound, {}, typing_Clip, SOUNDS_NAMES::other, 0.5f, true);
  for (size_t end = 0; end < txt.size();) {
    end = EndOfLetter(txt, end);
    if (_label) _label->Set(txt.substr(0, end));
    co_await Seconds(0.03);
  }
  EndTyping();
}

void TextWriterEffect::SkipToFullText() {
  StopTyping();
  if (_label) _label->Set(txt);
}

void TextWriterEffect::StopTyping() {
  _start.Kill();
  _typing.Stop();
  EndTyping();
}

void TextWriterEffect::EndTyping() {
  if (std::exchange(currentlyTyping, false)) Utils::StopSound(TypingSound);
}

// Hidden, it would never come to its end, nor its sound.
void TextWriterEffect::OnDisabled() {
  if (currentlyTyping) SkipToFullText();
}
