/*
 * Checks reading and writing of records from end to end, through ReadRecord and WriteRecord. The
 * structs at the top each bring cases of their own, and the registrations run before the first
 * test, so all tests share the same types and tables. The fixture's Read gathers reported errors
 * in a list for the test to compare; it expects success, so tests of refused texts call ReadRecord
 * themselves. Some types carry mistakes or unknown parts, and FindsMistakes expects exactly those.
 */
#include "engine/records/Record.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/basics/Console.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

enum class Prize { None = 0, Coins = 1, Read = -1, Wanted = 9999 };
BOOST_DESCRIBE_ENUM(Prize, None, Coins, Read, Wanted)

struct Wallet {
  std::int64_t coins = 0;
  std::string coinsText = "0";
  BOOST_DESCRIBE_CLASS(Wallet, (), (coins, coinsText), (), ())
};

// What every record of a server has.
struct Answer {
  virtual ~Answer() = default;
  Guid RequestID;
  std::int64_t tse = 0;
  std::optional<std::string> error;
  DateTime receivedAt;  // no part of the JSON
  BOOST_DESCRIBE_CLASS(Answer, (), (RequestID, tse, error), (), ())
};

struct PlayerRecord : Answer {
  // A value other than the default of 0 shows later whether reading filled this part or made a new
  // one.
  PlayerRecord() { design->coins = 7; }

  int guid = 0;
  int appID = 1;
  std::string name;
  double paid = 0;
  bool isNew = false;
  Prize prize = Prize::None;
  Decimal factor;
  DateTime bonusAt;
  std::optional<int> visualVariation;
  Shared<Wallet> wallet;
  Shared<Wallet> design = Shared<Wallet>::New();
  Wallet own;
  std::vector<Wallet> wallets;
  std::vector<int> unlocks{1, 2};
  std::vector<bool> flags;
  OrderedMap<std::string, int> closeAfter;
  std::map<int, double> lastBets;
  Grid<int> symbols;
  Json avatar;
  int multiXP = 0;
  std::string secret = "s";
  float fieldOfView = 0;
  BOOST_DESCRIBE_CLASS(PlayerRecord, (Answer),
                       (guid, appID, name, paid, isNew, prize, factor, bonusAt, visualVariation, wallet, design, own,
                        wallets, unlocks, flags, closeAfter, lastBets, symbols, avatar, multiXP, secret, fieldOfView),
                       (), ())
};

// Has a member of its own in place of one of the base's, as some answers do.
struct RankAnswer : Answer {
  // The base has a Guid of that name, so the type differs as well, and a text such as abc could
  // only fit this one.
  std::string RequestID;
  BOOST_DESCRIBE_CLASS(RankAnswer, (Answer), (RequestID), (), ())
};

// Only declared, so it can't be registered. Later is defined and registered after Host, which
// shows that this order doesn't matter.
class FeatureOfAnotherRoom;
struct Later;
struct Host {
  Shared<FeatureOfAnotherRoom> feature;
  std::shared_ptr<Later> later;
  int after = 0;
  BOOST_DESCRIBE_CLASS(Host, (), (feature, later, after), (), ())
};

struct Forgotten {
  int value = 0;
};
struct Careless {
  std::vector<Forgotten> forgotten;
  BOOST_DESCRIBE_CLASS(Careless, (), (forgotten), (), ())
};

// Contains itself, which works since a table stores only the type of a field and doesn't build
// that type's table.
struct Nest {
  std::vector<Nest> nests;
  BOOST_DESCRIBE_CLASS(Nest, (), (nests), (), ())
};

struct Gaps {
  std::vector<Wallet> wallets;
  std::optional<std::vector<Wallet>> perhaps;
  std::vector<Shared<Wallet>> parts;
  std::vector<Json> any;
  std::vector<std::vector<Shared<Wallet>>> rows;
  BOOST_DESCRIBE_CLASS(Gaps, (), (wallets, perhaps, parts, any, rows), (), ())
};

REGISTER_RECORD(Wallet);
REGISTER_RECORD(Gaps);
REGISTER_RECORD(Answer, LeftOutWhenAbsent("error"));
REGISTER_RECORD(PlayerRecord, Required("guid", "wallet"), AlsoReadAs("multiXP", "multiXp"), NeverWritten("secret"),
                Named("fieldOfView", "fov"));
REGISTER_RECORD(RankAnswer);
REGISTER_RECORD(Host);
// No member is called misspelt; the table notes this as a mistake and goes on, and FindsMistakes
// looks for it.
REGISTER_RECORD(Careless, Required("misspelt"));

struct Later {
  int score = 0;
  BOOST_DESCRIBE_CLASS(Later, (), (score), (), ())
};
REGISTER_RECORD(Later);
REGISTER_RECORD(Nest);

class RecordTest : public testing::Test {
 protected:
  template <class T>
  T Read(std::string_view json) {
    T record{};
    EXPECT_TRUE(ReadRecord(json, record, [&](const RecordError& error) { errors.push_back(error.ToText()); })) << json;
    return record;
  }
  std::vector<std::string> errors;
};

TEST_F(RecordTest, ReadsEveryKindOfMember) {
  // NAME differs in case, multiXp is a second key, fov stands for fieldOfView, and the base's
  // members come last, so the lookup must work without a fitting guess.
  auto player = Read<PlayerRecord>(R"({
    "guid": 5, "unknown": {"a": [1, {}]}, "NAME": "Ann \"A\" \u00e9\ud83d\ude00", "paid": 12.5, "isNew": true, "prize": 9999,
    "factor": 1.234567890123456789012345678, "bonusAt": "2026-01-05T12:00:00+02:00", "visualVariation": 0,
    "wallet": {"coins": 9223372036854775807}, "design": {"coinsText": "many"}, "own": {"coins": 3},
    "wallets": [{"coins": 1}, null, {"coins": 2}], "unlocks": [4], "flags": [true, 0],
    "closeAfter": {"Zebra": 9, "Ape": 8}, "lastBets": {"1157": 0.5}, "symbols": [[1, 2, 3], [4, 5, 6]],
    "avatar": {"id": 7}, "multiXp": 4, "fov": 55.5,
    "RequestID": "0F8FAD5B-d9cb-469f-a165-70867728950e", "tse": 1767614400000, "error": null})");
  EXPECT_THAT(errors, ElementsAre());
  EXPECT_EQ(player.guid, 5);
  EXPECT_EQ(player.appID, 1);
  EXPECT_EQ(player.name, "Ann \"A\" é😀");
  EXPECT_EQ(player.paid, 12.5);
  EXPECT_TRUE(player.isNew);
  EXPECT_EQ(player.prize, Prize::Wanted);
  EXPECT_EQ(player.factor.ToText(), "1.234567890123456789012345678");
  EXPECT_EQ(player.bonusAt.ToText(), "2026-01-05T12:00:00+02:00");
  EXPECT_EQ(player.visualVariation, 0);
  // A double can't hold 9223372036854775807, so this fails if the number takes a detour through
  // one.
  EXPECT_EQ(player.wallet->coins, std::numeric_limits<std::int64_t>::max());
  EXPECT_EQ(player.wallet->coinsText, "0");
  EXPECT_EQ(player.design->coins, 7) << "an existing part is filled, not replaced";
  EXPECT_EQ(player.design->coinsText, "many");
  EXPECT_EQ(player.own.coins, 3);
  ASSERT_EQ(player.wallets.size(), 2u) << "an empty entry is passed over";
  EXPECT_EQ(player.wallets[1].coins, 2);
  EXPECT_THAT(player.unlocks, ElementsAre(4));
  EXPECT_THAT(player.flags, ElementsAre(true, false));
  EXPECT_EQ(player.closeAfter.front().first, "Zebra");
  EXPECT_EQ(player.lastBets.at(1157), 0.5);
  EXPECT_EQ(player.symbols(1, 2), 6);
  EXPECT_EQ(player.avatar["id"].Int(), 7);
  EXPECT_EQ(player.multiXP, 4);
  EXPECT_EQ(player.fieldOfView, 55.5f);
  EXPECT_EQ(player.RequestID.ToText(), "0f8fad5b-d9cb-469f-a165-70867728950e");
}

TEST_F(RecordTest, WritesWhatItReads) {
  // Must list the written members in field order, bases first, since the result is compared letter
  // by letter. The absent error and the unwritten secret don't appear; guid and wallet must, being
  // required.
  auto json =
      R"({"RequestID":"00000000-0000-0000-0000-000000000000","tse":0,"guid":5,"appID":1,"name":"a\n\"b\"",)"
      R"("paid":1.0,"isNew":false,"prize":-1,"factor":1.50,"bonusAt":"2026-01-05T12:00:00Z",)"
      R"("visualVariation":null,"wallet":{"coins":1,"coinsText":"1"},"design":null,)"
      R"("own":{"coins":0,"coinsText":"0"},"wallets":[{"coins":2,"coinsText":"0"}],"unlocks":[],"flags":[true],)"
      R"("closeAfter":{"b":1,"a":2},"lastBets":{"7":0.25},"symbols":[[1,2],[3,4]],"avatar":[1,"x",null],)"
      R"("multiXP":0,"fov":0.1})";
  auto player = Read<PlayerRecord>(json);
  EXPECT_THAT(errors, ElementsAre());
  EXPECT_EQ(WriteRecord(player), json);
  player.error = "late";
  const Answer& answer = player;
  // error is the last field of the base and guid the first of PlayerRecord, so this piece appears
  // only if the real type was found.
  EXPECT_THAT(WriteRecord(answer), HasSubstr(R"("error":"late","guid":5)"))
      << "a record held by its base is written whole";
}

TEST_F(RecordTest, TakesWhatServersMean) {
  // The empty wallet object satisfies Required, while numbers in quotes, 3.0, True and a
  // lower-case name are converted. An empty text leaves an optional number empty.
  auto player = Read<PlayerRecord>(R"({"wallet": {}, "guid": "12", "appID": 3.0, "tse": "1234567890123", "paid": "2.5",
    "isNew": "True", "prize": "coins", "name": 77, "factor": "0.10", "visualVariation": ""})");
  EXPECT_THAT(errors, ElementsAre());
  EXPECT_EQ(player.guid, 12);
  EXPECT_EQ(player.appID, 3);
  EXPECT_EQ(player.tse, 1234567890123);
  EXPECT_EQ(player.paid, 2.5);
  EXPECT_TRUE(player.isNew);
  EXPECT_EQ(player.prize, Prize::Coins);
  EXPECT_EQ(player.name, "77");
  EXPECT_EQ(player.factor, Decimal(1) / 10);
  EXPECT_FALSE(player.visualVariation);
}

TEST_F(RecordTest, ReportsABadMemberAndGoesOn) {
  auto player =
      Read<PlayerRecord>(R"({"wallet": null, "appID": "many", "tse": null, "unlocks": [5, "x"], "prize": "Cake",
    "paid": 1e999, "own": 4, "wallets": [{"coins": 99999999999999999999}], "symbols": [[1], [2, 3]], "isNew": 1})");
  // Errors come in the order of the keys in the text; missing required members follow at the end
  // in field order. A null wallet counts as missing, and the bad coins is reported for Wallet, the
  // record it belongs to.
  EXPECT_THAT(errors, ElementsAre(HasSubstr("PlayerRecord.appID wants a whole number of 32 bits, not a text"),
                                  HasSubstr("tse wants a whole number, not null"), HasSubstr("unlocks"),
                                  HasSubstr("prize"), HasSubstr("paid"), HasSubstr("own wants an object"),
                                  HasSubstr("Wallet.coins"), HasSubstr("symbols wants rows of the same length"),
                                  HasSubstr("guid is required"), HasSubstr("wallet is required")));
  EXPECT_EQ(player.appID, 1);
  // The 5 was readable, but one bad element refuses the whole list.
  EXPECT_THAT(player.unlocks, ElementsAre(1, 2));
  EXPECT_EQ(player.wallets.size(), 1u);
  EXPECT_TRUE(player.isNew);
  EXPECT_THROW(player.wallet->coins++, AbsentReference);
}

TEST_F(RecordTest, ErrorsWithoutAHandlerAreWarningsThatTellNoValue) {
  std::vector<std::string> lines;
  // The hook and the handler below refer to the local lines, so both must be gone before the test
  // ends.
  int hook = Console::AddHook([&](const std::string& text, const std::string&, LogLevel) { lines.push_back(text); });
  Wallet wallet;
  EXPECT_TRUE(ReadRecord(R"({"coins": "secret"})", wallet));
  SetRecordErrorHandler([&](const RecordError& error) { lines.push_back("own: " + error.member); });
  EXPECT_TRUE(ReadRecord(R"({"coins": "secret"})", wallet));
  SetRecordErrorHandler({});
  Console::RemoveHook(hook);
  EXPECT_THAT(lines, ElementsAre(HasSubstr("Wallet.coins wants a whole number, not a text"), "own: coins"));
}

TEST_F(RecordTest, ABrokenTextChangesNothing) {
  std::string deep(100'000, '[');
  // Some texts are broken, others well-formed but no object, such as 5 and []. In three of them a
  // readable coins stands before the fault, so a reader that filled the record while parsing would
  // leave 5 behind.
  for (const std::string& json :
       {std::string(), std::string("null"), std::string("5"), std::string("[]"), std::string(R"({"coins": 5)"),
        std::string(R"({"coins": 5} x)"), std::string("{coins: 5}"), std::string(R"("\u12")"),
        std::string("{\"coins\":5,\"a\":\"\xff\"}"), deep}) {
    Wallet wallet;
    EXPECT_FALSE(ReadRecord(json, wallet, [&](const RecordError& error) { errors.push_back(error.ToText()); })) << json;
    EXPECT_EQ(wallet.coins, 0) << json;
  }
  EXPECT_EQ(errors.size(), 10u);
}

TEST_F(RecordTest, NestsUpTo128Deep) {
  // Each round adds an object and a list, two levels, around the inner {}. For 127 there are 63
  // rounds, giving 1 + 2 * 63 = 127; for 131 there are 65. Depths must be odd.
  auto nested = [](int depth) {
    std::string json = "{}";
    for (int i = 1; i < depth; i += 2) json = R"({"nests":[)" + json + "]}";
    return json;
  };
  Nest nest;
  EXPECT_TRUE(ReadRecord(nested(127), nest));
  EXPECT_EQ(WriteRecord(nest).size(), nested(127).size() + std::string_view(R"("nests":[])").size());
  EXPECT_FALSE(ReadRecord(nested(131), nest, [](const RecordError&) {}));
}

TEST_F(RecordTest, HalfAnEmojiCostsOneLetter) {
  // The first half stands alone before a space and the second alone after one, so each becomes
  // U+FFFD. The escaped backslash makes its ud83d plain text, and the last two halves form one
  // emoji.
  auto wallet = Read<Wallet>(R"({"coinsText": "Bob\ud83d \\ud83d \ude00\ud83d\ude00", "coins": 4})");
  EXPECT_EQ(wallet.coinsText, "Bob\uFFFD \\ud83d \uFFFD😀");
  EXPECT_EQ(wallet.coins, 4);
}

TEST_F(RecordTest, AMemberHidesTheOneOfItsBase) {
  // Both keys reach the same member, the second by ignoring case, and are read in turn, so def
  // stays.
  auto answer = Read<RankAnswer>(R"({"RequestID": "abc", "requestid": "def"})");
  EXPECT_EQ(answer.RequestID, "def");
  EXPECT_FALSE(answer.Answer::RequestID);
  // The base's field was erased and the new one added behind, hence tse comes first.
  EXPECT_EQ(WriteRecord(answer), R"({"tse":0,"RequestID":"def"})");
}

TEST_F(RecordTest, KeepsThePartsThatItKnowsNothingAbout) {
  auto json = R"({"feature":{"score":1.50,"text":"a\\b","list":[1,{}]},"later":{"score":2},"after":3})";
  auto host = Read<Host>(json);
  EXPECT_EQ(host.later->score, 2);
  EXPECT_FALSE(host.feature);
  EXPECT_EQ(host.after, 3);
  EXPECT_EQ(WriteRecord(host), json);
}

TEST_F(RecordTest, ListsAndMapsAreReadLikeRecords) {
  EXPECT_THAT(Read<std::vector<int>>("[3,1]"), ElementsAre(3, 1));
  EXPECT_EQ((Read<std::map<Prize, std::string>>(R"({"1":"a","Wanted":"b"})").at(Prize::Wanted)), "b");
  Json json = Json::Object{{"coins", 5}, {"coinsText", "five"}};
  Wallet wallet;
  EXPECT_TRUE(ReadRecord(json, wallet));
  EXPECT_EQ(wallet.coinsText, "five");
}

TEST_F(RecordTest, GapsInAListOfRecordsArePassedOver) {
  // In rows the outer list contains a list, so nothing is dropped: the null inside a row stays an
  // absent part, and the null row becomes an empty one.
  auto host = Read<Gaps>(R"({"wallets": [null, {"coins": 1}, null], "perhaps": [{"coins": 2}, null],
                             "parts": [null, {"coins": 3}], "any": [null, {}], "rows": [[null, {"coins": 4}], null]})");
  EXPECT_EQ(WriteRecord(host), R"({"wallets":[{"coins":1,"coinsText":"0"}],"perhaps":[{"coins":2,"coinsText":"0"}],)"
                               R"("parts":[{"coins":3,"coinsText":"0"}],"any":[{}],)"
                               R"("rows":[[null,{"coins":4,"coinsText":"0"}],[]]})")
      << "the places of a grid are counted";
}

TEST_F(RecordTest, FindsMistakes) {
  // Covers the types registered in the whole test program, so a faulty record added elsewhere in
  // it would have to be listed here. The order is alphabetical.
  EXPECT_THAT(FindRecordMistakes(),
              ElementsAre(testing::EndsWith("Careless: an option names misspelt, which is no member"),
                          testing::EndsWith("Careless: the type of forgotten has no REGISTER_RECORD")));
  EXPECT_THAT(FindUnknownParts(), ElementsAre(testing::EndsWith("Host.feature")));
}

}  // namespace
}  // namespace engine
