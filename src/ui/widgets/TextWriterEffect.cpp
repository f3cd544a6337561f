/*
 * RunTyper ends what was being typed, empties the label and, after the delay, starts a routine
 * that sets the whole text and uncovers one more letter every 0.03 seconds. The natural end, a
 * skip, another text and a disabled object all meet in EndTyping.
 */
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

}  // namespace

void TextWriterEffect::OnCreated() {
  _label = Get<Text>();
  if (!typing_Clip) typing_Clip = Resources::Load<SoundClip>("Sounds/typing");
}

void TextWriterEffect::RunTyper(const std::string& text, float delay) {
  // Comes first, or a start still waiting or a routine still running would go on with the new
  // text.
  StopTyping();
  txt = WithLineBreaks(text);
  Reset();
  if (!txt.empty()) _start = After(delay, this, {this, &TextWriterEffect::BeginTyping});
}

void TextWriterEffect::BeginTyping() {
  // On a hidden object the text is set whole instead of being typed.
  if (IsActiveAndEnabled())
    _typing = Start(this, TyperEffect());
  else
    SkipToFullText();
}

void TextWriterEffect::Reset() {
  _label->Set("");
}

Routine TextWriterEffect::TyperEffect() {
  currentlyTyping = true;
  if (useSound) Utils::PlaySound(TypingSound, {}, typing_Clip, SOUNDS_NAMES::other, 0.5f, true);
  _label->Set(txt);  // what is yet to come keeps its room, or words would jump to the next line while they are typed
  for (int letters = 1; letters <= _label->CountLetters(); ++letters) {
    _label->ShowLetters(letters);
    co_await Seconds(0.03);
  }
  EndTyping();
}

void TextWriterEffect::SkipToFullText() {
  StopTyping();
  _label->Set(txt);
}

void TextWriterEffect::StopTyping() {
  _start.Kill();
  _typing.Stop();
  EndTyping();
}

void TextWriterEffect::EndTyping() {
  // StopTyping comes here even when nothing is being typed; the flag lets only a typing under way
  // uncover the letters and stop the sound.
  if (!std::exchange(currentlyTyping, false)) return;
  _label->ShowLetters(-1);
  Utils::StopSound(TypingSound);
}

// Hidden, it would never come to its end, nor its sound.
void TextWriterEffect::OnDisabled() {
  if (currentlyTyping) SkipToFullText();
}
