/*
 * Reads the player's possessions twice, from the game's own records and services and from the
 * desk's player, and gathers each difference as a line of text. What the game cannot know yet is
 * passed over, so an empty answer covers only what was compared.
 */
#include "journeys/Possessions.h"

#include <fmt/format.h>

#include "core/TimeLeft.h"
#include "features/pets/PetsService.h"
#include "features/quests/QuestChallengesService.h"
#include "player/balance/DoubleXPService.h"
#include "records/GameState.h"
#include "records/User.h"

std::string UnknownPossessions(desk::Casino& casino) {
  std::string unknown;
  if (!GameState::user) return unknown;
  auto compare = [&](const char* what, std::int64_t here, std::int64_t atTheServer) {
    if (here != atTheServer) unknown += fmt::format("{}: {}, the server has {}\n", what, here, atTheServer);
  };
  auto& user = *GameState::user;
  desk::Player& player = casino.GetPlayer();
  const auto& boost = DoubleXPService::Instance().MultiXP();
  // Five seconds are added before cutting to whole minutes, so that 3,598,000 ms still count as 60
  // and not 59. A boost that ended long ago gives 0, the same as none.
  auto minutes = [](std::int64_t milliseconds) { return std::max<std::int64_t>(milliseconds + 5000, 0) / 60000; };
  compare("scratch cards", std::max(user.scratchCard, user.newScratchCardAmount), player["scratchCards"].Int());
  compare("minutes of double experience", boost ? minutes(MillisecondsUntil(boost->expirationDate)) : 0,
          player.Has("multiXP") ? minutes(player["multiXP"]["ends"].Int() - desk::Now()) : 0);
  // The game's side is a fixed 0, so once envelopes may interrupt, a pending one counts as a
  // difference.
  if (casino.MayInterrupt("envelopes")) compare("envelopes to open", 0, player["album"]["pending"].Size());
  if (auto& pets = Vora::Pets::Service(); pets.Initialized()) {
    compare("cookies", pets.Cookies, player["pets"]["cookies"].Int());
    compare("juice", pets.Juice, player["pets"]["juice"].Int());
  }
  if (player.Has("quest") && player["questsBegun"].Int() <= 1)  // a later one is unknown until its map opens
    compare("points of the quest", Vora::Features::QuestChallenges::Quest().GetQuestChallengesCurrentPoints(),
            player["quest"]["points"].Int());
  return unknown;
}
