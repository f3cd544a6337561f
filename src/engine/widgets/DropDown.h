// The widget that opens a list to choose from.
#pragma once

#include <string>
#include <vector>

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

namespace engine {

// Shows one of several texts; a tap opens the list of all, below or above itself. A press elsewhere closes it.
class DropDown : public Widget {
 public:
  Ref<Text> caption;
  std::vector<std::string> options;
  Event<int> OnChange;
  Event<int> OnPicked;  // from the list, by the player; also the same one again
  Event<int> OnTemplateChange;
  int Value() const { return _value; }
  void SetValue(int index);  // raises the change
  void SetValueQuietly(int index);
  void SetOptions(std::vector<std::string> newOptions);
  bool IsOpen() const { return bool(_list); }
  void Open();
  void Close();
  void OnTap(const Touch& touch) override;

 protected:
  virtual void OnListDestroyed() {}  // as the open list goes
  bool IsSelected() const override { return IsOpen(); }
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Show();
  void FillList();
  void AddRow(const Ref<Object>& content, int index, float height);
  Ref<Object> _list;
  int _value = 0;
  BOOST_DESCRIBE_CLASS(DropDown, (Widget), (caption, options, OnTemplateChange), (), (_value))
};

}  // namespace engine
