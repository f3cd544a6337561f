// Shows one of its children at a time. Clips turn to a page by its name:
//
//   <clip name="ContactUs"><event at="0" call="ShowPage" text="contact"/></clip>
#pragma once

#include "core/Names.h"

class NamedPages : public Component {
 public:
  void ShowPage(std::string name);

  std::string pagesPath;  // of the object whose children they are; empty: its own
  BOOST_DESCRIBE_CLASS(NamedPages, (Component), (pagesPath, ShowPage), (), ())
};
