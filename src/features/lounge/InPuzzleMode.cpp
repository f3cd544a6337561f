#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "features/lounge/LoungeHelp.h"

namespace {

// What a text or a picture shows where the lounge has puzzles in place of rooms.
class InPuzzleMode : public Component {
  void OnCreated() override {
    if (!LoungeHelp::IsPuzzleMode()) return;
    if (puzzleSprite) Get<Image>()->SetSprite(puzzleSprite);
    if (!puzzleWords.empty()) GetObject().GetInChildren<Text>()->Set(puzzleWords);
  }

  std::string puzzleWords;
  SpritePtr puzzleSprite;
  BOOST_DESCRIBE_CLASS(InPuzzleMode, (Component), (), (), (puzzleWords, puzzleSprite))
};
REGISTER_COMPONENT(InPuzzleMode);

}  // namespace
