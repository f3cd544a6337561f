// Buttons that each show a page, one at a time.
//
//   <row name="_tabs" component="Tabs" pages="chatPage, membersPage">
//     <button extends="Tab">Chat</button>
//     <button extends="Tab">Members</button>
//   </row>
//
// Every button right below it is a tab. A child of a tab named "selected" shows while it is the chosen one.
#pragma once

#include "core/Names.h"
#include "engine/basics/Action.h"
#include "engine/scene/Object.h"

class Tabs : public Component {
 public:
  Event<int> OnSelected;  // another one was chosen, by the player or by code

  void Select(int index);  // one that is not there changes nothing
  int Selected() const { return _selected; }

 protected:
  void OnCreated() override;

 private:
  std::vector<Ref<Object>> Buttons() const;
  void Show() const;

  std::vector<Ref<Object>> _pages;  // may be left out
  int _selected = 0;

  BOOST_DESCRIBE_CLASS(Tabs, (Component), (Select), (), (_pages, _selected))
};
