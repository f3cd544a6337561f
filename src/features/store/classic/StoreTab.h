// A category of the classic store: its tab, and the sign that stands before its offers.
#pragma once

#include "core/Names.h"
#include "engine/basics/Action.h"
#include "engine/content/Designed.h"

namespace engine {
class Text;
}

class StoreTab : public Designed {
 public:
  void SetTabName(const std::string& name);
  void SetOnClickCallback(Action<> onClick);
  void ToggleButton(bool isInteractable);

  bool IsSelected() const { return isSelected; }
  void Select() { Show(true); }
  void UnSelect() { Show(false); }

 private:
  void Show(bool selected);

  std::vector<Ref<Text>> Texts;
  Ref<Object> _selectedLook;
  bool isSelected = false;
  BOOST_DESCRIBE_CLASS(StoreTab, (Designed), (), (), (Texts, _selectedLook))
};

class CategorySignSeperator : public Designed {
 public:
  void SetCategorySignSeparator(const std::string& name);  // from top to bottom

 private:
  std::vector<Ref<Text>> Texts;
  BOOST_DESCRIBE_CLASS(CategorySignSeperator, (Designed), (), (), (Texts))
};
