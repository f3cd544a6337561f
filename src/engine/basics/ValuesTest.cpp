// The small values that need no file of tests each.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/basics/Base64.h"
#include "engine/basics/Color.h"
#include "engine/basics/Grid.h"
#include "engine/basics/Guid.h"
#include "engine/basics/OrderedMap.h"
#include "engine/basics/Random.h"
#include "engine/records/NewValue.h"

namespace engine {
namespace {

TEST(ValuesTest, GuidsAreReadInEveryForm) {
  auto text = "0f8fad5b-d9cb-469f-a165-70867728950e";
  for (auto form : {text, "{0F8FAD5B-D9CB-469F-A165-70867728950E}", "0f8fad5bd9cb469fa16570867728950e"}) {
    // ASSERT rather than EXPECT, since the next line reads the result and must not do so when
    // there is none.
    ASSERT_TRUE(Guid::Parse(form)) << form;
    EXPECT_EQ(Guid::Parse(form)->ToText(), text);
  }
  // Besides the empty text: a digit too few, a letter past f, and a digit where a hyphen belongs.
  for (auto broken : {"", "0f8fad5b-d9cb-469f-a165-70867728950", "0f8fad5b-d9cb-469f-a165-70867728950g",
                      "0f8fad5b0d9cb-469f-a165-70867728950e"}) {
    EXPECT_FALSE(Guid::Parse(broken)) << broken;
  }
  EXPECT_NE(Guid::New(), Guid::New());
  // New sets fixed bits in two bytes, so its id can't be all zero.
  EXPECT_TRUE(Guid::New());
  EXPECT_FALSE(Guid());
}

TEST(ValuesTest, HashIsTheSameEverywhere) {
  // The digits are written out, so a change of algorithm or byte order shows here.
  EXPECT_EQ(Hash128::Of("").ToText(), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Hash128::Of("1157_Ocean_3").ToText().size(), 32u);
}

TEST(ValuesTest, Base64ThereAndBack) {
  // One to four bytes bring both lengths of padding and none; the last pair holds bytes that are
  // not text and needs the sign '/'.
  for (auto [bytes, text] : {std::pair{"", ""},
                             {"f", "Zg=="},
                             {"fo", "Zm8="},
                             {"foo", "Zm9v"},
                             {"foob", "Zm9vYg=="},
                             {"\xff\xfe\xfd", "//79"}}) {
    EXPECT_EQ(ToBase64(bytes), text);
    EXPECT_EQ(FromBase64(text), bytes);
  }
  // Line breaks and spaces are passed over, and the padding at the end may be absent.
  EXPECT_EQ(FromBase64("Zm9v\r\n Yg"), "foob");
  // A lone digit, padding of the wrong length, text after the padding, and a sign from the
  // alphabet for web addresses.
  for (auto broken : {"Z", "Zm9v=", "Zg=", "Zg==Zg==", "Zm9-", "Zg==="}) EXPECT_FALSE(FromBase64(broken)) << broken;
}

TEST(ValuesTest, ColorsTellFailureApart) {
  EXPECT_EQ(ParseColor("#FFEA89"), (Color{1, 234 / 255.f, 137 / 255.f, 1}));
  // In the short form each digit stands twice: 8 is 0x88, which is 136. The fourth digit is the
  // opacity.
  EXPECT_EQ(ParseColor("#fff8"), (Color{1, 1, 1, 136 / 255.f}));
  EXPECT_EQ(ParseColor("#F00"), (Color{1, 0, 0, 1}));
  EXPECT_EQ(ParseColor(" #00000000"), (Color{0, 0, 0, 0}));
  EXPECT_EQ(ParseColor("Orange"), ParseColor("#FFA500"));
  // Among these are 2, 5 and 7 digits, and a minus sign that a lenient number parser would accept.
  for (auto broken : {"", "#", "#12", "#12345", "#1234567", "#ggg", "#-12", "FFEA89", "oranges"}) {
    EXPECT_FALSE(ParseColor(broken)) << broken;
  }
}

TEST(ValuesTest, ChanceStaysInItsRange) {
  Random::Generator first(7), second(7);
  std::set<std::int64_t> seen;
  for (int i = 0; i < 1000; ++i) {
    auto number = Random::Int(-2, 3, first);
    EXPECT_EQ(number, Random::Int(-2, 3, second));
    seen.insert(number);
    float share = Random::Float(0.3f, 3.0f, first);
    EXPECT_TRUE(share >= 0.3f && share <= 3.0f);
    // The first generator has drawn a number for its share, so the second must draw one too, or
    // the next comparison would be out of step.
    Random::Float(0, 1, second);
  }
  // The seed is fixed, so whether all five numbers turn up doesn't vary from run to run.
  EXPECT_THAT(seen, testing::ElementsAre(-2, -1, 0, 1, 2));
  EXPECT_EQ(Random::Int(5, 5), 5);

  std::vector<int> list{1, 2, 3, 4, 5}, none;
  // The shared generator is not seeded here, so only the contents can be checked, not the order.
  Random::Shuffle(list);
  EXPECT_THAT(list, testing::UnorderedElementsAre(1, 2, 3, 4, 5));
  EXPECT_THAT(list, testing::Contains(Random::Pick(list)));
  EXPECT_THROW(Random::Pick(none), std::out_of_range);
}

TEST(ValuesTest, OrderedMapKeepsTheOrder) {
  OrderedMap<std::string, int> map{{"b", 1}, {"a", 2}, {"c", 3}, {"b", 4}};
  map["d"] = 5;
  EXPECT_EQ(map.erase("a"), 1u);
  EXPECT_EQ(map.erase("a"), 0u);
  EXPECT_THAT(map, testing::ElementsAre(testing::Pair("b", 4), testing::Pair("c", 3), testing::Pair("d", 5)));
  // Erasing "a" moved this entry from index 3 to 2, so this fails if the indexes are not brought
  // up to date.
  EXPECT_EQ(map.at("d"), 5);
  EXPECT_THROW(map.at("a"), std::out_of_range);
}

// Two names differ only in case, so an exact match has to win over one that ignores case. The gap
// after None shows that values need not follow each other.
enum class Kind { None = -1, Sale = 3, sale = 4 };
BOOST_DESCRIBE_ENUM(Kind, None, Sale, sale)

TEST(ValuesTest, EnumsHaveNames) {
  EXPECT_EQ(NameOf(Kind::None), "None");
  // A value without a name is written as its number.
  EXPECT_EQ(NameOf(static_cast<Kind>(9)), "9");
  EXPECT_EQ(ParseEnum<Kind>("sale"), Kind::sale);
  EXPECT_EQ(ParseEnum<Kind>("NONE"), Kind::None);
  EXPECT_FALSE(ParseEnum<Kind>("sales"));
}

TEST(ValuesTest, AFeatureAddsItsOwnValueToAnEnum) {
  auto gift = NewValue<Kind>("Gift");
  // One more than the highest value so far, which is 4.
  EXPECT_EQ(static_cast<int>(gift), 5);
  EXPECT_EQ(NewValue<Kind>("Gift"), gift);
  EXPECT_EQ(NewValue<Kind>("Prize", 35), static_cast<Kind>(35));
  EXPECT_EQ(ParseEnum<Kind>("GIFT"), gift);
  EXPECT_EQ(NameOf(gift), "Gift");
  // None, Sale, sale, Gift and Prize: asking for Gift twice added it once.
  EXPECT_EQ(AllNamesOf<Kind>().size(), 5u);
  // The number 3 already belongs to Sale.
  EXPECT_THROW(NewValue<Kind>("Coins", 3), std::logic_error);
}

TEST(ValuesTest, GridsAreChecked) {
  Grid<int> grid(2, 3);
  grid(1, 2) = 5;
  EXPECT_EQ(grid(1, 2), 5);
  // Each index is one too far by itself, while the other is in range.
  EXPECT_THROW(grid(2, 0), std::out_of_range);
  EXPECT_THROW(grid(0, 3), std::out_of_range);
}

}  // namespace
}  // namespace engine
