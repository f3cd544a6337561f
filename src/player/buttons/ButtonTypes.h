// The buttons by which features are entered. The server's design calls them by these names, in any letter case.
#pragma once

// In the bar at the side of the lobby and of every machine.
enum class SideButtonType {
  NONE = 0,
  Lounge,
  HighRollersTournament,
  Puzzles,
  VoraChase,
  RetentionBox,
  Tournament,
  LeagueOfStars,
  Squads,
  MiniGame,
  MissionsRoyale,
  ChampionOfTheDay,
  WildTournament,
  WelcomeMissions,
  SlotHunt,
  Pets,
  QuestChallengesLobby,
  QuestChallengesGameplay,
  PlatinumClub,
  Maze,
  WatchAd,
  PetsFTUeMissions,
  Teams,
  EndlessSale,
  StampAlbum,
  StampAlbum_Glossy
};
BOOST_DESCRIBE_ENUM(SideButtonType, NONE, Lounge, HighRollersTournament, Puzzles, VoraChase, RetentionBox, Tournament,
                    LeagueOfStars, Squads, MiniGame, MissionsRoyale, ChampionOfTheDay, WildTournament, WelcomeMissions,
                    SlotHunt, Pets, QuestChallengesLobby, QuestChallengesGameplay, PlatinumClub, Maze, WatchAd,
                    PetsFTUeMissions, Teams, EndlessSale, StampAlbum, StampAlbum_Glossy)

// In the lobby's footer and its column.
enum class LobbyButtonTypes {
  NONE = 0,
  GIFTINBOX,
  SCRATCHCARDS,
  TOURNAMENTS,
  ENVELOPES,
  CHALLENGES,
  HIGHROLLERS,
  LOUNGE,
  HOTSALE,
  RETENTIONBOX,
  LEAGUEOFSTARS,
  VORACHASE,
  MINI_GAMES,
  MISSIONS_ROYALE,
  TEAMS
};
BOOST_DESCRIBE_ENUM(LobbyButtonTypes, NONE, GIFTINBOX, SCRATCHCARDS, TOURNAMENTS, ENVELOPES, CHALLENGES, HIGHROLLERS,
                    LOUNGE, HOTSALE, RETENTIONBOX, LEAGUEOFSTARS, VORACHASE, MINI_GAMES, MISSIONS_ROYALE, TEAMS)
