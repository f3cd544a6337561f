// Lists the pop-ups that wait in the main queue, for developers.
#pragma once

#include <vector>

#include "core/Names.h"
#include "engine/text/Text.h"

class PopupsQueuePanel : public Component {
 public:
  void CreatePopupsQueue();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Ref<Text> _textObject;  // the template of a line
  Ref<Object> _textsContainer;
  std::vector<Ref<Text>> _textObjects;
  BOOST_DESCRIBE_CLASS(PopupsQueuePanel, (Component), (), (), (_textObject, _textsContainer))
};
