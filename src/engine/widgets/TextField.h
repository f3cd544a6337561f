// The field that players write in.
#pragma once

#include <string>
#include <string_view>

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

namespace engine {

// A text that the player writes. A press anywhere else first ends the edit.
class TextField : public Widget {
 public:
  Ref<Text> text;
  Ref<Text> placeholder;  // shown while there is no text
  int maxLetters = 0;     // 0: any number
  bool multiLine = false;
  bool isPassword = false;
  Event<const std::string&> OnChange, OnEndEdit;
  Event<const std::string&> OnTemplateChange, OnTemplateEndEdit;
  Event<> OnTouched;
  const std::string& Value() const { return _value; }
  void SetValue(std::string value);  // cut at the largest length; raises the change
  void SetValueQuietly(std::string value);
  void Propose(std::string value);  // quietly, too; a tap marks all of it, and the first letter takes its place
  bool IsFocused() const;
  void Focus();
  static void EndFocusedEdit();
  static Ref<TextField> Focused();
  void OnTap(const Touch& touch) override;

 protected:
  bool IsSelected() const override { return IsFocused(); }
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend class Input;
  void Insert(std::string_view typed);
  void EraseLetter();
  void TakeKey(Key key);
  void Blink();
  void Edited();
  void Show();
  void ShowCursor();
  std::string _value;
  size_t _cursor = 0;  // where the next letter goes, in bytes
  bool _isProposal = false, _isMarked = false;
  Ref<Object> _cursorLine;
  Vec2 _scrolled;  // how far the text is moved, so that the cursor stays in the field
  double _movedAt = 0;
  BOOST_DESCRIBE_CLASS(TextField, (Widget),
                       (text, placeholder, maxLetters, multiLine, isPassword, OnTemplateChange, OnTemplateEndEdit), (),
                       (_value))
};

}  // namespace engine
