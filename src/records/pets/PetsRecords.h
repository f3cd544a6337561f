// The player's pets, as the server keeps them.
#pragma once

#include "engine/basics/DateTime.h"
#include "records/convertableObjects.h"

namespace Vora::Pets {

// The numbers rise with the pet's energy, so states can be compared by order. NONE is 0, which is
// also what a zero-initialised state holds.
enum class PetEnergyState { NONE = 0, Sleepy = 1, Playful = 2, Energized = 3 };
// There is no value for "no tab": 0 already means Cookies.
enum class PetStoreTabType { Cookies = 0, Juice = 1 };

struct UserPetData {
  std::string petId;  // its kind: "dragon", "panda" or "fox"
  bool isLocked = false;
  int evolution = 0, level = 0;
  bool isSelected = false;
  std::string petName;
  bool isMaxLevel = false;
  // Both start at 0, so a share of the level needs a check for a zero maxExperience first. They
  // are integers too: 30 / 120 is 0 unless one side is converted to floating point.
  std::int64_t maxExperience = 0, experience = 0;  // within the level
  int expPerJuice = 0;
  bool isActive = false;
  DateTime activeTillDate, activeFromDate;
  float minutesPerCookie = 0;
  float maxMinutesTrick = 0;  // energized from here on
  float maxMinutesPerk = 0;   // only divides the energy bar
  float maxMinutes = 0;
  // Left out of the description below, so record code neither reads nor writes it. With the device
  // at 12:00:00 and the server at 12:00:05 it is +5 s, to be added to the device's time. A new
  // record starts at zero, so the offset has to be set again whenever a pet's record is replaced.
  UtcTime::duration ClientServerTimeOffset{};  // the server's clock minus the device's; never travels
  BOOST_DESCRIBE_CLASS(UserPetData, (),
                       (petId, isLocked, evolution, level, isSelected, petName, isMaxLevel, maxExperience, experience,
                        expPerJuice, isActive, activeTillDate, activeFromDate, minutesPerCookie, maxMinutesTrick,
                        maxMinutesPerk, maxMinutes),
                       (), ())
};

struct TrickAndPerkData {
  float trick = 0, perk = 0;  // in percent
  std::string bestStamp, nextStamp;
  BOOST_DESCRIBE_CLASS(TrickAndPerkData, (), (trick, perk, bestStamp, nextStamp), (), ())
};

struct CollectPetDailyRewardResponse : convertableObjects {
  int dailyCookiesReward = 0;
  DateTime dailyCookiesRewardDate;  // of the next portion
  bool isCollectedDailyReward = false;
  BOOST_DESCRIBE_CLASS(CollectPetDailyRewardResponse, (convertableObjects),
                       (dailyCookiesReward, dailyCookiesRewardDate, isCollectedDailyReward), (), ())
};

// What every answer about pets holds.
struct PetsResponse : CollectPetDailyRewardResponse {
  // What the player has after the request, not what it cost; TreatsOf takes the cost from the
  // request instead.
  int cookies = 0, juice = 0;
  Shared<TrickAndPerkData> clientData, clientDataNextLevel;
  BOOST_DESCRIBE_CLASS(PetsResponse, (CollectPetDailyRewardResponse), (cookies, juice, clientData, clientDataNextLevel),
                       (), ())
};

// Brings all pets at once, while SelectPetResponse brings a single one. Both inherit the treat
// counts and the daily portion, so code that needs only those can work with PetsResponse.
struct AllPetsResponse : PetsResponse {
  std::vector<Shared<UserPetData>> pets;
  std::vector<int> storeItems;
  BOOST_DESCRIBE_CLASS(AllPetsResponse, (PetsResponse), (pets, storeItems), (), ())
};

struct SelectPetResponse : PetsResponse {
  Shared<UserPetData> selectedPet;
  BOOST_DESCRIBE_CLASS(SelectPetResponse, (PetsResponse), (selectedPet), (), ())
};

// Adds no members, but as a type of its own it has its own registrations. The base still has to be
// named in the description, since inherited members are found through it.
struct UsePetDailyRewardResponse : SelectPetResponse {
  BOOST_DESCRIBE_CLASS(UsePetDailyRewardResponse, (SelectPetResponse), (), (), ())
};

struct SelectPetRequest : convertableObjects {
  std::string petId, petName;
  BOOST_DESCRIBE_CLASS(SelectPetRequest, (convertableObjects), (petId, petName), (), ())
};

// A request left as it is uses one cookie, which TreatsOf reports as -1. The amount is kept
// positive here; the sign is turned there.
struct UseCookieRequest : convertableObjects {
  int cookies = 1;
  BOOST_DESCRIBE_CLASS(UseCookieRequest, (convertableObjects), (cookies), (), ())
};

// Follows the same rule as UseCookieRequest: a positive amount, 1 unless set, which TreatsOf
// negates.
struct UseJuiceRequest : convertableObjects {
  int juice = 1;
  BOOST_DESCRIBE_CLASS(UseJuiceRequest, (convertableObjects), (juice), (), ())
};

struct PetCollectResponse : convertableObjects {
  bool isSuccess = false;
  BOOST_DESCRIBE_CLASS(PetCollectResponse, (convertableObjects), (isSuccess), (), ())
};

// The two flags are independent, so one notification can announce a trick and a perk together.
struct PetRewardsNotification : convertableObjects {
  bool trickWin = false, perkWin = false;
  BOOST_DESCRIBE_CLASS(PetRewardsNotification, (convertableObjects), (trickWin, perkWin), (), ())
};

}  // namespace Vora::Pets
