// What a button that the server describes does when it is pressed. The server sends the number.
// A new feature declares its own: NewValue in engine/records/NewValue.h.
#pragma once

#include "engine/records/NumberedEnum.h"

NUMBERED_ENUM(BtnActionType, (NONE, -1), (GO_TO_GAME, 1), (OPEN_LEAGUE_OF_STARS, 2), (OPEN_INBOX, 3),
              (SHOW_SCRATCH_CARD, 4), (OPEN_STORE, 5), (OPEN_SALE, 6), (OPEN_TOURNAMENTS, 7), (OPEN_ALBUM, 8),
              (OPEN_PIGGY, 9), (OPEN_LOUNGE, 10), (BUY_SCRATCH_CARD, 11), (OPEN_VORASTORY, 12), (OPEN_MINIGAME, 13),
              (OPEN_URL, 14), (OPEN_MISSION_ROYALE, 15), (OPEN_SQUADS, 16), (OPEN_QUESTS, 17), (OPEN_AD, 18),
              (OPEN_HIGH_ROLLERS, 19), (OPEN_CHANPION_OF_THE_DAY, 20), (OPEN_PLATINUM_CLUB, 21), (OPEN_PETS_LOUNGE, 22),
              (OPEN_PETS_STORE, 23), (OPEN_PROFILE, 24), (OPEN_VIP_CHARTS, 25), (OPEN_STAMPS_MASTER, 26),
              (OPEN_CLAW_REDEEM, 27), (OPEN_TOURNAMENT_ROYAL_SURVIVOR, 28), (OPEN_URL_WITH_USER_ID, 29),
              (OPEN_TEAMS, 30), (OPEN_ENDLESS_SALE, 31), (OPEN_REWARD, 32))
