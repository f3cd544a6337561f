/*
 * Registers the story records and tells how much money two of them carry. The money entries read a
 * record's own fields to name a win and, for a move to the next page, also the balance. PageTypeOf
 * stands apart from this: it turns the page type, which travels as text, into an enum.
 */
#include "records/story/StoryRecords.h"

#include "engine/basics/Words.h"
#include "records/Money.h"

namespace VoraStoryBook {

REGISTER_RECORD(VoraStoryTasksList);
REGISTER_RECORD(VoraStoryChallenges);
// A win of 500 gives a list of one entry, while 0 or less gives an empty list and so no win at
// all.
REGISTER_MONEY(VoraStoryChallenges,
               {.won = it.totalWin > 0 ? std::vector<Decimal>{it.totalWin} : std::vector<Decimal>{}});
REGISTER_RECORD(VoraStoryDifficulty);
REGISTER_RECORD(AllVoraStory);
REGISTER_RECORD(VoraAllStories);
REGISTER_RECORD(VoraStorySelected);
REGISTER_RECORD(VoraStoryClientData);
REGISTER_RECORD(VoraStoryChallenge);
REGISTER_RECORD(VoraStoryPage);
REGISTER_RECORD(VoraStoryData);
REGISTER_RECORD(VoraCompleteBook);
REGISTER_RECORD(VoraStoryCurrentPage);
REGISTER_RECORD(VoraStoryGetCurrentPage);
REGISTER_RECORD(VoraStoryMovingEmitToPage);
REGISTER_RECORD(VoraStoryAdvanceNextPageResponse);
REGISTER_RECORD(VoraAdvanceToSpecificPage);
REGISTER_RECORD(VoraAdvanceNextToPage);
// The balance comes from the record itself, the win from the response nested in it.
REGISTER_MONEY(VoraAdvanceNextToPage,
               {.total = Balance::Of(it.voraCoins, it.voraCoinsStr), .won = {it.advanceNextPageResponse.totalWin}});

VoraStoryPageTypes PageTypeOf(const std::string& text) {
  // Lower-casing first lets "Finish" and "FINISH" match the same name.
  auto name = SmallLetters(text);
  if (name == "challenge") return VoraStoryPageTypes::CHALLENGE;
  return name == "finish" ? VoraStoryPageTypes::FINISH : VoraStoryPageTypes::NEXT;
}

}  // namespace VoraStoryBook
