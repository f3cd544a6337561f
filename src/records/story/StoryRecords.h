// The story book, as it travels over the socket.
#pragma once

#include "records/player/BalanceRecords.h"

namespace VoraStoryBook {

// The records below hold difficulty as a plain int, so an explicit cast is needed to compare it
// with these values, where EASY is 0, MEDIUM 1 and HARD 2.
enum class VoraStoryDiffucltyTypes { EASY = 0, MEDIUM, HARD };
// Pages carry their type as text in pageType, and PageTypeOf turns that text into one of these.
enum class VoraStoryPageTypes { NEXT = 0, CHALLENGE, FINISH };

VoraStoryPageTypes PageTypeOf(const std::string& text);  // in any letter case; NEXT for all that are unknown

// The three requests that have no slot of their own: the first is answered at GET_STORY, the others at GET_STORY_PAGE.
struct StoryEvents {
  // These are plain character pointers, so == between two of them compares addresses. Go through
  // std::string to compare the text.
  static constexpr const char *SELECT_DIFFICULTY = "select_story_difficulty",
                              *ADVANCE_TO_PAGE = "advance_to_story_page", *COLLECT_FINISH = "collect_story_finish";
};

// ---- Tasks

struct VoraStoryTasksList : convertableObjects {
  // One record is one task, in spite of the type's name; VoraStoryChallenges holds the list of
  // them.
  int id = 0;
  bool enable = false;
  std::string text;
  int timeOut = 0, reward = 0;
  std::string activityLogID;
  std::int64_t numLeft = 0, num = 0;
  bool isComplete = false;
  // An empty optional keeps an absent value apart from a real 0, so check each one before reading
  // it.
  std::optional<int> difficulty, currentWinStreak, winStreak, winMultiple;
  // Boost.Describe knows only the members named in this list. A field added above but not here
  // stays invisible to whatever walks the description, and the compiler does not complain.
  BOOST_DESCRIBE_CLASS(VoraStoryTasksList, (convertableObjects),
                       (id, enable, text, timeOut, reward, activityLogID, numLeft, num, isComplete, difficulty,
                        currentWinStreak, winStreak, winMultiple),
                       (), ())
};

struct VoraStoryChallenges : convertableObjects {
  // To find the task of a push, search this vector for the id in completedTask, which is not an
  // index.
  std::vector<VoraStoryTasksList> tasksList;
  bool completedAll = false, isFirstDayChallanges = false, isExtraTasks = false;
  int completedTask = 0;  // the id of the one that a push is about
  bool isStoryTasks = false;
  // The money registration in the .cpp reads this and counts it only above 0.
  std::int64_t totalWin = 0;  // that was paid with the last one
  BOOST_DESCRIBE_CLASS(VoraStoryChallenges, (convertableObjects),
                       (tasksList, completedAll, isFirstDayChallanges, isExtraTasks, completedTask, isStoryTasks,
                        totalWin),
                       (), ())
};

// ---- Stories

struct VoraStoryDifficulty {
  // This type has no convertableObjects base, so its base list below is empty; it travels inside
  // AllVoraStory.
  bool isOpen = false, enable = false;
  int completeAmount = 0, difficulty = 0;
  std::int64_t rewardOnComplete = 0;
  BOOST_DESCRIBE_CLASS(VoraStoryDifficulty, (), (isOpen, enable, completeAmount, difficulty, rewardOnComplete), (), ())
};

struct AllVoraStory {
  bool isOpen = false;
  std::vector<VoraStoryDifficulty> difficulties;
  std::string storyId;
  bool enable = false, isOneTimeRewardOnComplete = false, isRepetitive = false;
  // Empty means that no difficulty is chosen, which a plain int could not tell from a difficulty
  // of 0.
  std::optional<int> selectedDifficulty;
  BOOST_DESCRIBE_CLASS(AllVoraStory, (),
                       (isOpen, difficulties, storyId, enable, isOneTimeRewardOnComplete, isRepetitive,
                        selectedDifficulty),
                       (), ())
};

struct VoraAllStories : convertableObjects {
  std::vector<AllVoraStory> allStories;
  BOOST_DESCRIBE_CLASS(VoraAllStories, (convertableObjects), (allStories), (), ())
};

struct VoraStorySelected : convertableObjects {
  // Starts as false, so a record that was never filled does not pass for a success.
  bool isSelectedSuccessfully = false;
  BOOST_DESCRIBE_CLASS(VoraStorySelected, (convertableObjects), (isSelectedSuccessfully), (), ())
};

// ---- Pages

struct VoraStoryClientData {
  bool isMainChapterPage = false;
  std::string pageImage, pageText;
  BOOST_DESCRIBE_CLASS(VoraStoryClientData, (), (isMainChapterPage, pageImage, pageText), (), ())
};

struct VoraStoryChallenge {
  int id = 0, factor = 0;
  BOOST_DESCRIBE_CLASS(VoraStoryChallenge, (), (id, factor), (), ())
};

// A page as the whole book lists it. VoraStoryCurrentPage describes a single page and carries its
// challenges as a full VoraStoryChallenges record, where this one has just pairs of id and factor.
struct VoraStoryPage {
  int pageId = 0;   // from 0
  int chapter = 0;  // from 1
  std::string pageType;
  // Held through Shared, so look whether it is set before reading the image or the text.
  Shared<VoraStoryClientData> clientData;
  std::optional<bool> isCurrentPage;
  // Optional here but a plain int in VoraStoryCurrentPage, so a copy from here needs a value for
  // the empty case.
  std::optional<int> gameId;
  std::vector<VoraStoryChallenge> challenges;
  std::optional<std::int64_t> totalWin;
  BOOST_DESCRIBE_CLASS(VoraStoryPage, (),
                       (pageId, chapter, pageType, clientData, isCurrentPage, gameId, challenges, totalWin), (), ())
};

struct VoraStoryData : convertableObjects {
  // Both arguments have defaults, so this is the default constructor as well. In the initialisers
  // the name in brackets is the parameter and the one before it the member. Being explicit, it
  // keeps a bare string from turning into a record unasked.
  explicit VoraStoryData(std::string storyId = {}, int difficulty = 0)
      : storyId(std::move(storyId)), difficulty(difficulty) {}
  std::string storyId;
  int difficulty = 0;
  bool isOpen = false;
  std::vector<VoraStoryPage> pages;
  int currentPage = 0;
  BOOST_DESCRIBE_CLASS(VoraStoryData, (convertableObjects), (storyId, difficulty, isOpen, pages, currentPage), (), ())
};

struct VoraCompleteBook : convertableObjects {
  Shared<VoraStoryData> storyData;
  BOOST_DESCRIBE_CLASS(VoraCompleteBook, (convertableObjects), (storyData), (), ())
};

struct VoraStoryCurrentPage {
  // The same layout serves for the page the player is on and, under the alias
  // VoraStoryNextPageData, for the one that follows, so a change here touches both.
  std::int64_t totalWin = 0;
  int gameId = 0, pageId = 0, chapter = 0;
  std::string pageType;
  Shared<VoraStoryClientData> clientData;
  Shared<VoraStoryChallenges> challenges;
  BOOST_DESCRIBE_CLASS(VoraStoryCurrentPage, (), (totalWin, gameId, pageId, chapter, pageType, clientData, challenges),
                       (), ())
};
using VoraStoryNextPageData = VoraStoryCurrentPage;

struct VoraStoryGetCurrentPage : convertableObjects {
  // The question needs only the story and its difficulty, so the constructor takes these two and
  // leaves currentPage unset.
  explicit VoraStoryGetCurrentPage(std::string storyId = {}, int difficulty = 0)
      : storyId(std::move(storyId)), difficulty(difficulty) {}
  std::string storyId;
  int difficulty = 0;
  Shared<VoraStoryCurrentPage> currentPage;  // in the answer
  BOOST_DESCRIBE_CLASS(VoraStoryGetCurrentPage, (convertableObjects), (storyId, difficulty, currentPage), (), ())
};

// ---- Moving on

struct VoraStoryMovingEmitToPage : convertableObjects {
  int pageId = 0;  // the last one, when its prize is collected
  std::string storyId;
  // Set the destination explicitly: its default of 0 is also the id of the first page.
  int difficulty = 0, destinationPageId = 0;
  BOOST_DESCRIBE_CLASS(VoraStoryMovingEmitToPage, (convertableObjects),
                       (pageId, storyId, difficulty, destinationPageId), (), ())
};

// Used for both ways of moving on, to the next page and to a chosen one. The two records below
// wrap it under different field names.
struct VoraStoryAdvanceNextPageResponse {
  bool success = false;
  Shared<VoraStoryNextPageData> nextPageData;
  bool isComplete = false;
  std::int64_t totalWin = 0;
  Shared<objectLogic::AddedBadge> addedBadge;
  BOOST_DESCRIBE_CLASS(VoraStoryAdvanceNextPageResponse, (), (success, nextPageData, isComplete, totalWin, addedBadge),
                       (), ())
};
using VoraStoryAdvanceToSpecificPageResponse = VoraStoryAdvanceNextPageResponse;

struct VoraAdvanceToSpecificPage : convertableObjects {
  // Held by value, so it needs no check for being set; success inside it tells how the move went.
  VoraStoryAdvanceToSpecificPageResponse advanceToPageResponse;
  BOOST_DESCRIBE_CLASS(VoraAdvanceToSpecificPage, (convertableObjects), (advanceToPageResponse), (), ())
};

struct VoraAdvanceNextToPage : convertableObjects {
  VoraStoryAdvanceNextPageResponse advanceNextPageResponse;
  // The number and its text go together into Balance::Of in the .cpp, so fill both from the same
  // amount.
  std::int64_t voraCoins = 0;  // with the story's prize
  std::string voraCoinsStr;
  BOOST_DESCRIBE_CLASS(VoraAdvanceNextToPage, (convertableObjects), (advanceNextPageResponse, voraCoins, voraCoinsStr),
                       (), ())
};

}  // namespace VoraStoryBook
