// A detective story of five chapters: each has a title, a page of text and a challenge in a machine.
#include "desk/game/Gifts.h"
#include "desk/game/Openings.h"
#include "desk/game/Rewards.h"
#include "desk/game/Tasks.h"

namespace desk {
namespace {

// The lobby icon asks for the level that OpensAt gives. As a constexpr value it is fixed at
// compile time.
constexpr int OpenStory = 12, PlaceInLobby = 9, FromLevel = OpensAt("story");
// StoryId is part of the badge, too: with another id, Finish would no longer find the badge a
// player holds and would add a second. ChallengeNews must be the same for pushing and for telling
// again.
constexpr const char *StoryId = "the-missing-crown", *ChallengeNews = "update_story_challenges_data";
// One machine for each chapter, and as many as there are Texts, since a chapter's number is the
// index into both. The first and the last chapter share a machine.
constexpr std::array Machines{1101, 1119, 1121, 1134, 1101};
constexpr std::array Texts{
    "At midnight the lights of the casino went out. When they came back, the golden crown was gone.",
    "A single ruby lay on the stairs. Somebody had left in a hurry, towards the old harbour.",
    "The night watchman had seen nothing. But in his pocket jingled a key that fitted none of his doors.",
    "The key opened the bell tower. Up there, in the dust, was a note: you will never catch me.",
    "One star shone lower than all the others: a lantern on the roof. The thief was waiting."};
// Pages 0 to 14 are the five chapters, and 15 is the finish, which belongs to none of them.
constexpr int PagesOfChapter = 3, LastPage = PagesOfChapter * Machines.size(), Difficulties = 3;

bool IsChallenge(std::int64_t page) {
  // True for pages 2, 5, 8, 11 and 14, the last of each chapter. The finish, 15, is not a
  // challenge.
  return page % PagesOfChapter == PagesOfChapter - 1;
}

// Difficulties count from 0, so the hardest pays three times as much as the easiest.
std::int64_t StoryPrize(Player& player, std::int64_t difficulty) {
  return gifts::Story * (difficulty + 1) * UsualBet(LevelOf(player));
}

Json Page(Player& player, int id) {
  // The finish counts to the last chapter: 14 / 3 = 4. Without the limit, 15 / 3 = 5 would lie
  // beyond Machines and Texts.
  int chapter = std::min(id, LastPage - 1) / PagesOfChapter;
  std::int64_t prize = player["storyPrize"].Int();
  Json page = Json::Object{{"pageId", id},
                           {"chapter", chapter + 1},
                           {"pageType", id == LastPage    ? "finish"
                                        : IsChallenge(id) ? "challenge"
                                                          : "next"}};
  // A challenge promises a tenth of the story's prize on top of it, and CountSpin pays what stands
  // here. With a prize of 1,000,000 each chapter brings 100,000.
  if (id == LastPage || IsChallenge(id)) At(page, "totalWin") = id == LastPage ? prize : prize / 10;
  if (IsChallenge(id))
    At(page, "gameId") = Machines[chapter];
  else if (id < LastPage)
    At(page, "clientData") =
        Json::Object{{"isMainChapterPage", id % PagesOfChapter == 0}, {"pageText", Texts[chapter]}};
  return page;
}

int CurrentPage(Player& player) {
  return static_cast<int>(player["storyPage"].Int());
}

Json PageWithTasks(Player& player) {
  Json page = Page(player, CurrentPage(player));
  if (!IsChallenge(CurrentPage(player))) return page;
  // Made when the challenge is first shown and then kept, so reading the page again neither loses
  // progress nor changes the bet they were made with.
  if (player["storyTasks"].IsNull()) {
    // Grows with difficulty and chapter. At difficulty 1, page 8 gives 2 * (8 / 3 + 2) = 8, so the
    // two tasks get 80 and 48.
    std::int64_t size = (player["storyDifficulty"].Int() + 1) * (CurrentPage(player) / PagesOfChapter + 2);
    player["storyTasks"] =
        NewTasks(player, UsualBet(LevelOf(player)), {{MissionKind::Spin, 10 * size}, {MissionKind::Win, 6 * size}});
  }
  At(page, "challenges/tasksList") = player["storyTasks"];
  // Only a mark that the page was read. It becomes "playsChallenge" when the game data is asked
  // for next, and CountSpin counts nothing without that.
  player["readsOfChallenge"] = true;
  return page;
}

// No further than the next challenge.
Json MoveTo(Player& player, std::int64_t destination) {
  // From page 0, a wish for page 10 ends at page 2. On a challenge nothing moves, as only
  // CountSpin leads past it, and an earlier destination never turns back.
  while (CurrentPage(player) < std::min<std::int64_t>(destination, LastPage) && !IsChallenge(CurrentPage(player)))
    Add(player["storyPage"], 1);
  return Json::Object{
      {"advanceToPageResponse", Json::Object{{"success", true}, {"nextPageData", PageWithTasks(player)}}}};
}

// Only for who comes from the book: others would win the chapter without seeing it.
void CountSpin(Casino& casino, Spin& spin, Player& player) {
  // IsChallenge has to be asked before Machines is read: on the finish page the index would be 5,
  // one too many.
  if (!player["playsChallenge"].Bool() || !player.Has("storyTasks") || !IsChallenge(CurrentPage(player)) ||
      spin.machine != Machines[CurrentPage(player) / PagesOfChapter])
    return;
  // Worked on as a copy and stored after the loop. The prize is read now, while the current page
  // is still the challenge.
  Json tasks = player["storyTasks"];
  const std::int64_t prize = Page(player, CurrentPage(player))["totalWin"].Int();
  bool isDone = false;
  for (Json& task : tasks.MakeList()) {
    if (!Advance(task, spin)) continue;
    casino.Push("update_story_task_progress", task);
    if (!task["isComplete"].Bool()) continue;
    // Looks at all tasks each time one is complete. If two are completed by the same spin, the
    // news of the second tells the end.
    isDone = std::ranges::all_of(tasks.Elements(), [](const Json& each) { return each["isComplete"].Bool(); });
    const Json news = Json::Object{{"tasksList", tasks},
                                   {"completedTask", task["id"]},
                                   {"completedAll", isDone},
                                   {"totalWin", isDone ? prize : 0}};
    // Only the news that carries the prize is pushed until it is heard; for the others totalWin is
    // 0.
    isDone ? casino.PushUntilHeard(ChallengeNews, news) : casino.Push(ChallengeNews, news);
  }
  player["storyTasks"] = tasks;
  if (!isDone) return;
  Pay(player, prize);
  // Leads to the first page of the next chapter, or from 14 to the finish. The tasks must go as
  // well, or the next challenge would show these completed ones.
  Add(player["storyPage"], 1);
  player.Forget("storyTasks");
}

// Each story that is finished opens the next difficulty.
Json Stories(Player& player) {
  Json story = Json::Object{{"storyId", StoryId}, {"enable", true}, {"selectedDifficulty", player["storyDifficulty"]}};
  // Whoever has finished no story finds difficulties 0 and 1 enabled; one finished story adds 2.
  // The rewards go by today's bet.
  for (int each = 0; each < Difficulties; ++each)
    Append(At(story, "difficulties"), Json::Object{{"difficulty", each},
                                                   {"enable", each <= player["storiesFinished"].Int() + 1},
                                                   {"rewardOnComplete", StoryPrize(player, each)}});
  return Json::Object{{"allStories", Json::List(1, story)}};
}

// The last page pays the coins, and shows what else waits in the inbox.
void SendThanks(Casino& casino, int difficulty) {
  auto send = [&casino](const Json& prize, const char* text) { SendLetters(casino, {prize}, "Case solved!", text); };
  send(EnvelopePrize(difficulty + 1), "The crown is back, and the casino thanks its detective.");
  if (difficulty == Difficulties - 1)
    send(ScratchCardPrize(), "Whoever solves a hard case deserves some luck as well.");
}

// Whoever has lost the answer asks again, and hears of the same end.
Json Finish(Casino& casino, Player& player) {
  // The first call forgets the page below, so another one skips this block and nothing is paid
  // twice.
  if (CurrentPage(player) == LastPage) {
    const std::int64_t prize = player["storyPrize"].Int();
    Pay(player, prize);
    // Needs the difficulty, and so must come before the keys are forgotten.
    SendThanks(casino, static_cast<int>(player["storyDifficulty"].Int()));
    Add(player["storiesFinished"], 1);
    Json badge = Json::Object{{"badgeId", StoryId}, {"text", "Master Detective"}};
    if (!Holds(player["badges"], badge)) Append(player["badges"], badge);
    // Kept outside the keys that are cleared, for whoever asks again; the next finished story
    // replaces it.
    player["storyEnd"] = Json::Object{{"success", true}, {"totalWin", prize}, {"addedBadge", badge}};
    for (const char* key : {"storyPage", "storyDifficulty", "storyPrize"}) player.Forget(key);
  }
  Json end = player.Has("storyEnd") ? player["storyEnd"] : Json(Json::Object{{"success", false}});
  return Json::Object{
      {"advanceNextPageResponse", end}, {"voraCoins", Coins(player)}, {"voraCoinsStr", CoinsText(player)}};
}

}  // namespace

void AnswerStory(Casino& casino) {
  auto picture = ServePicture(casino, "Desk/story_tile");
  casino.OnDesign([picture](Json& design) {
    Append(At(design, "managerDesignUnity/dynamicLobbyIcons"), Json::Object{{"buttonActionType", OpenStory},
                                                                            {"positionIndex", PlaceInLobby},
                                                                            {"minimumRequiredLevel", FromLevel},
                                                                            {"imageURL", picture()}});
  });
  casino.On("get_all_stories", Stories);
  casino.On("select_story_difficulty", [](const Json& question, Player& player) {
    std::int64_t difficulty = question["difficulty"].Int();
    // The difficulty can change only on the first page. Once the player has moved on, it stays
    // until Finish clears the page.
    bool isTaken = CurrentPage(player) == 0 && difficulty >= 0 && difficulty < Difficulties;
    if (isTaken) {
      player["storyDifficulty"] = difficulty;
      player["storyPrize"] = StoryPrize(player, difficulty);
    }
    return Json::Object{{"isSelectedSuccessfully", isTaken}};
  });
  // A story takes many levels. Its challenges ask by today's bets, so its prize rises with them.
  casino.On("get_story", [](Player& player) {
    // The prize can rise but not fall. This must come before the pages are built, because Page
    // reads it for the challenges and the finish.
    player["storyPrize"] = std::max(player["storyPrize"].Int(), StoryPrize(player, player["storyDifficulty"].Int()));
    // The end is not included, so LastPage + 1 brings pages 0 to 15, with the finish.
    Json::List pages = ListOf(0, LastPage + 1, [&](int id) { return Page(player, id); });
    return Json::Object{
        {"storyData", Json::Object{{"storyId", StoryId}, {"pages", pages}, {"currentPage", CurrentPage(player)}}}};
  });
  casino.On("get_story_page", [](Player& player) { return Json::Object{{"currentPage", PageWithTasks(player)}}; });
  casino.On("advance_to_story_page",
            [](const Json& question, Player& player) { return MoveTo(player, question["destinationPageId"].Int()); });
  casino.On("collect_story_finish", Finish);
  casino.OnDocument("game data", [](Json&, Player& player) {  // may be asked for again
    // The exchange clears the mark, so one reading counts for one machine. Asking again finds it
    // false but leaves "playsChallenge" as it is.
    if (std::exchange(player["readsOfChallenge"], false).Bool()) player["playsChallenge"] = true;
  });
  casino.OnNews("machine left", [](const Json&, Player& player) { player.Forget("playsChallenge"); });
  casino.OnLogin([](Json& answer, Player& player) {
    // A new login begins outside the machines, so marks left by a session that broke off must not
    // count.
    player.Forget("playsChallenge");
    player.Forget("readsOfChallenge");
    At(answer, "user/badges") = player["badges"].MakeList();
  });
  casino.OnWin(CountSpin);
  TellAgainAsGift(casino, ChallengeNews, [](const Json& news) { return news["totalWin"].Int(); });
}

}  // namespace desk
