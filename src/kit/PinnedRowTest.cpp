/*
 * Builds a board with a list of ten rows and follows the last of them as the pinned one: below the
 * window, fully in view, then cut off, and at the end with no row at all. Where the copy shows,
 * the list has to end at its top; where it is hidden, the list has to have its first extent back.
 */
#include "kit/PinnedRow.h"

#include <gtest/gtest.h>

#include "engine/content/Template.h"
#include "engine/scene/Game.h"
#include "engine/widgets/ScrollView.h"

TEST(PinnedRow, TheListEndsAboveTheCopyAsLongAsThatShows) {
  TestGame game;
  auto board = Object::Copy(Template::FromText(R"(<object name="board" width="400" height="500">
      <list name="list" component="PinnedRow" anchor="stretch" inset="0 0 0 20">
        <object name="content" spacing="0"/></list>
      <object name="copy" anchor="bottom" y="30" width="400" height="100"/></object>)",
                                               "board.xml"));
  auto list = board->Find("list"), copy = board->Find("copy"), row = copy;
  auto view = list->Get<ScrollView>();
  for (int i = 0; i < 10; ++i) {
    row = Object::Make("row", view->content);
    row->place.MakeRect();
    row->place.SetSize({400, 100});
  }
  const Box whole = list->place.WorldBox();
  // The list measures in its own space, so the turn mustn't change by how much it is shortened.
  board->place.SetLocalRotation(20);  // as it comes in
  list->Get<PinnedRow>()->Pin(row, copy);
  game.Run(0.1);
  board->place.SetLocalRotation(0);
  EXPECT_TRUE(copy->IsActive());
  EXPECT_NEAR(list->place.WorldBox().min.y, copy->place.WorldBox().max.y, 0.1f);
  EXPECT_NEAR(list->place.WorldBox().max.y, whole.max.y, 0.1f);

  view->SetVertical(0);
  game.Run(1);
  EXPECT_FALSE(copy->IsActive());
  EXPECT_NEAR(list->place.WorldBox().min.y, whole.min.y, 0.1f);
  EXPECT_NEAR(row->place.WorldBox().min.y, whole.min.y, 1) << "nothing is left free below the last one";

  // The rows are 1000 high and the whole list 480, which leaves 520 to scroll. At 40 from the end,
  // 40 of the last row's 100 are cut off, more than the 15 that PinnedRow puts up with.
  view->SetVertical(40 / 520.f);
  game.Run(0.1);
  EXPECT_TRUE(copy->IsActive()) << "a row that is cut off can't be read";

  // Pin decides at once, so no time has to run here.
  list->Get<PinnedRow>()->Pin({}, copy);
  EXPECT_TRUE(copy->IsActive()) << "who has no row";
  EXPECT_NEAR(list->place.WorldBox().min.y, copy->place.WorldBox().max.y, 0.1f);
}
