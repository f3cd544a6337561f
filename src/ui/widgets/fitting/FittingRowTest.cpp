/*
 * Fills a row and a column, each 200 long, with children of 100 and checks the scale after each
 * Fit().
 */
#include "ui/widgets/fitting/FittingRow.h"

#include <gtest/gtest.h>

#include "engine/content/Template.h"
#include "engine/scene/Game.h"

TEST(FittingRow, IsSmallerOnlyWhileItHasNoRoom) {
  TestGame game;
  for (const char* text : {R"(<row name="row" component="FittingRow" width="200" height="50" spacing="0"/>)",
                           R"(<column name="column" component="FittingRow" width="50" height="200" spacing="0"/>)"}) {
    auto row = Object::Copy(Template::FromText(text, "row.xml"))->Get<FittingRow>();
    auto scaleWith = [&](int children) {
      row->GetObject().DestroyChildren();
      for (int i = 0; i < children; ++i) Object::Make("child", row->GetObject())->place.SetSize({100, 100});
      row->Fit();
      return row->GetPlace().LocalScale().x;
    };
    // Four children need 400, and 200 / 400 is 0.5. Going on to one child shows that the first
    // length and scale are remembered.
    for (auto [children, scale] : {std::pair{2, 1.f}, {4, 0.5f}, {1, 1.f}})
      EXPECT_FLOAT_EQ(scaleWith(children), scale) << text;
  }
}
