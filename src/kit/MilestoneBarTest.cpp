/*
 * Tests the placing of points as plain arithmetic, then a bar built from a template, whose tween
 * advances as the TestGame runs.
 */
#include "kit/MilestoneBar.h"

#include <gtest/gtest.h>

#include "engine/content/Template.h"
#include "engine/scene/Game.h"

TEST(MilestoneBar, PlacesPointsBetweenTheirMilestones) {
  // 50 lies before the first milestone and extends its line, and 700 is halfway from 200 to 1200.
  // Two milestones at equal points make no line, hence 30 of 120; a lone one without a maximum
  // gives 0.
  const MilestoneBar::Milestones Three{{100, 0.25f}, {200, 0.5f}, {1200, 1}};
  struct {
    MilestoneBar::Milestones milestones;
    std::int64_t points, maximum;
    float place;
  } cases[] = {{Three, 50, 1200, 0.125f}, {Three, 200, 1200, 0.5f},
               {Three, 700, 1200, 0.75f}, {{{0, 0.3f}, {0, 0.6f}}, 30, 120, 0.25f},
               {{{100, 0.5f}}, 30, 0, 0}, {{{100, 0.2f}, {100, 0.4f}, {300, 1}}, 100, 300, 0.4f}};
  for (auto& [milestones, points, maximum, place] : cases)
    EXPECT_FLOAT_EQ(MilestoneBar::PlaceOf(points, milestones, maximum), place) << points;
}

TEST(MilestoneBar, MarksAreReachedAsTheFillPassesThem) {
  TestGame game;
  auto bar = Object::Copy(Template::FromText(R"(<bar name="bar" component="MilestoneBar" _fill="fill" width="400">
      <object name="mark" active="false"><object name="reached"/></object></bar>)",
                                             "bar.xml"))
                 ->Get<MilestoneBar>();
  auto marks = bar->SetMilestones({{10, 0.25f}, {100, 1}}, 100, bar->GetObject().Find("mark"));
  // From 0.25 to 1 of a width of 400 is 300.
  EXPECT_FLOAT_EQ(marks[0]->place.WorldPosition().x - marks[1]->place.WorldPosition().x, -300);
  bar->ShowFill(0);
  // 50 points are 40 of the 90 between the marks: 0.25 + 0.75 * 40 / 90 is about 0.58, past the
  // first mark but not the second.
  bar->ShowPoints(50, 1);
  EXPECT_FALSE(marks[0]->Find("reached")->IsActive());
  game.Run(1.1);
  EXPECT_TRUE(marks[0]->Find("reached")->IsActive());
  EXPECT_FALSE(marks[1]->Find("reached")->IsActive());
}
