/*
 * Checks that JSON is parsed leniently, that plain values convert on access, and that documents
 * built in code are written compactly.
 */
#include "engine/records/Json.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(JsonTest, IsReadWithoutCare) {
  // The trailing comma is accepted, and 9007199254740993 is 2^53 + 1, which a double would round
  // to 9007199254740992, so whole numbers must be kept apart from fractions.
  auto json = Json::Parse(R"({"b": [1, 2.5, "3", true, null], "a": {"text": "x"}, "big": 9007199254740993, })");
  ASSERT_TRUE(json);
  const Json& value = *json;
  EXPECT_EQ(value["b"][0u].Int(), 1);
  EXPECT_EQ(value["b"][1].Number(), 2.5);
  EXPECT_EQ(value["b"][2].Int(), 3);
  EXPECT_EQ(value["b"][3].Int(), 1);
  EXPECT_EQ(value["b"][9]["x"].Text(), "");
  EXPECT_EQ(value["b"].Text(), R"([1,2.5,"3",true,null])");
  EXPECT_EQ(value["a"]["text"].Text(), "x");
  EXPECT_EQ(value["big"].Int(), 9007199254740993);
  EXPECT_EQ(value["big"].Text(), "9007199254740993");
  EXPECT_EQ(value.Members().front().first, "b");
  EXPECT_EQ(*Json::Parse(value.Write()), value);
  EXPECT_FALSE(Json::Parse("{"));
}

TEST(JsonTest, IsBuilt) {
  Json json = Json::Object{{"popupKey", "sale"}, {"amounts", Json::List{1, 2.0, false, nullptr}}};
  // The new list goes behind the members already there.
  json.MakeObject()["more"].MakeList().push_back("\x01é");
  EXPECT_EQ(json.Write(), "{\"popupKey\":\"sale\",\"amounts\":[1,2.0,false,null],\"more\":[\"\\u0001é\"]}");
}

}  // namespace
}  // namespace engine
