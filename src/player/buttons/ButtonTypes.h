// The buttons by which features are entered. The server's design calls them by these names, in any letter case.
// A new feature declares its own: NewValue in engine/records/NewValue.h.
#pragma once

// In the bar at the side of the lobby and of every machine.
BOOST_DEFINE_ENUM_CLASS(SideButtonType, NONE, Lounge, HighRollersTournament, Puzzles, VoraChase, RetentionBox,
                        Tournament, LeagueOfStars, Squads, MiniGame, MissionsRoyale, ChampionOfTheDay, WildTournament,
                        WelcomeMissions, SlotHunt, Pets, QuestChallengesLobby, QuestChallengesGameplay, PlatinumClub,
                        Maze, WatchAd, PetsFTUeMissions, Teams, EndlessSale, StampAlbum, StampAlbum_Glossy)

// In the lobby's footer and its column.
BOOST_DEFINE_ENUM_CLASS(LobbyButtonTypes, NONE, GIFTINBOX, SCRATCHCARDS, TOURNAMENTS, ENVELOPES, CHALLENGES,
                        HIGHROLLERS, LOUNGE, HOTSALE, RETENTIONBOX, LEAGUEOFSTARS, VORACHASE, MINI_GAMES,
                        MISSIONS_ROYALE, TEAMS)
