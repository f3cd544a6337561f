// Types the text on its object letter by letter, with the sound of it.
#pragma once

#include "core/Names.h"
#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"

class TextWriterEffect : public Component {
 public:
  std::shared_ptr<SoundClip> typing_Clip;
  bool useSound = true;
  // True from the first letter to the end of the typing; the delay before it doesn't count.
  bool currentlyTyping = false;

  void RunTyper(const std::string& text, float delay = 0);
  void SkipToFullText();
  // Empties the label but keeps the stored text, so SkipToFullText can still bring it back.
  void Reset();
  // Leaves the label as it is: the new text shows with the next skip or start of typing. Line
  // break marks aren't replaced here.
  void OverrideTxt(const std::string& text) { txt = text; }
  bool GetState() const { return currentlyTyping; }
  Routine TyperEffect();

 protected:
  void OnCreated() override;
  void OnDisabled() override;

 private:
  void BeginTyping();
  void StopTyping();
  void EndTyping();

  Ref<Text> _label;
  std::string txt;
  Job _start;
  Routine _typing;
  BOOST_DESCRIBE_CLASS(TextWriterEffect, (Component), (typing_Clip, useSound, SkipToFullText), (), ())
};
