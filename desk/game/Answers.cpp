// Every feature that the stand-in server plays: one line for each.
#include "desk/game/Casino.h"

// Declares the function inside the body that calls it, in the enclosing namespace, so no header
// names the features. It makes two statements, so it can't stand under an if without braces.
#define ANSWER(Feature)          \
  void Answer##Feature(Casino&); \
  Answer##Feature(casino)

namespace desk {

// The order is part of the behaviour: listeners run as they were registered. Bonuses, for example,
// reads "user/club/id" from the login answer, so whoever writes it must come earlier.
void AnswerEverything(Casino& casino) {
  ANSWER(Logins);
  ANSWER(Turns);
  ANSWER(Levels);
  ANSWER(MachineCatalogue);
  ANSWER(Slots);
  ANSWER(Prizes);
  ANSWER(Lobby);
  ANSWER(Purchases);
  ANSWER(Vouchers);
  ANSWER(Store);
  ANSWER(StoreBonusCard);
  ANSWER(PiggyBank);
  ANSWER(Account);
  ANSWER(Adverts);
  ANSWER(Vip);
  ANSWER(Profile);
  ANSWER(Teams);
  ANSWER(Squads);
  ANSWER(HighRollers);
  ANSWER(Survivor);
  ANSWER(Clubs);
  ANSWER(Inbox);
  ANSWER(SlotRoom);
  ANSWER(Tournaments);
  ANSWER(Invitations);
  ANSWER(Pets);
  ANSWER(PetMissions);
  ANSWER(Albums);
  ANSWER(Claw);
  ANSWER(AlbumRanking);
  ANSWER(Welcome);
  ANSWER(Season);
  ANSWER(Quests);
  ANSWER(InfiniteChallenges);
  ANSWER(Lounge);
  ANSWER(Chase);
  ANSWER(League);
  ANSWER(Bonuses);
  ANSWER(Story);
  ANSWER(SlotHunt);
  ANSWER(KeyGames);
  ANSWER(Chests);
  ANSWER(Wheels);
  ANSWER(Rewards);
  ANSWER(Popups);
  ANSWER(ScratchCards);
  ANSWER(EndlessSale);
  ANSWER(Offers);
  ANSWER(Sales);
  ANSWER(Promotions);
}

}  // namespace desk
