/*
 * Watches a running casino for traces of features that its switches take away. It first picks the
 * rows of a table that hold for this casino and compiles their patterns. Prizes are then checked
 * as the game hears of them, while texts, objects and fetched packages are looked at every half
 * second. The table is static, so pointers and references to its rows stay good for all later
 * looks.
 */
#include "journeys/AbsentFeatures.h"

#include <regex>

#include "desk/game/Absent.h"
#include "desk/game/Prizes.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "engine/widgets/Aim.h"
#include "journeys/Proofreader.h"

using namespace engine;

namespace {

constexpr double LooksEvery = 0.5;

// A row holds when its "without" is on and its "unless" isn't. What a row leaves at its default
// isn't checked.
struct Absence {
  const char* without;                     // the switch that takes the feature away, or puts another in its place
  const char* unless = "";                 // this one brings it after all
  const char* words = nullptr;             // that no text has, in small letters
  std::vector<const char*> packages = {};  // that no game fetches
  std::vector<const char*> objects = {};   // that never show
  std::function<bool(const Json& prize)> isItsPrize = {};
};

// The returned check owns its set of types, so it can be kept in the table.
auto OfTypes(std::set<std::int64_t> types) {
  return [=](const Json& prize) { return types.contains(prize["giftType"].Int()); };
}

const std::vector<Absence>& Absences() {
  using namespace desk;
  // Rows can cancel each other. With both "maze" and "mini game" on, the row of "maze" falls away,
  // and that of "mini game" holds as long as "maze ftue" is off.
  static const std::vector<Absence> all{
      {.without = "no album",
       .words = "\\b(stamps?|albums?|wild genie|glossy)\\b",
       .packages = {"STAMP_ALBUM_BASE", "STAMPS", "STAMP_ALBUM_GLOSSY", "STAMPS_GLOSSY", "STAMPS_MASTER", "ENVELOPES",
                    "WILD_GENIE", "ALBUM_COLLECTION_SALE"},
       .objects = {"AlbumButton", "StampAlbumSideButton", "StampAlbum_GlossySideButton"},
       .isItsPrize = OfTypes({EnvelopeGift, EnvelopePackageGift, GenieGift, AlbumBoosterGift})},
      {.without = "no glossy",
       .words = "\\bglossy\\b",
       .packages = {"STAMP_ALBUM_GLOSSY", "STAMPS_GLOSSY"},
       .objects = {"StampAlbum_GlossySideButton"},
       .isItsPrize =
           [](const Json& prize) {
             // Only envelopes of type 20 and up count here; one of type 19 passes.
             return prize["giftType"].Int() == EnvelopeGift && prize["envelopeTypeId"].Int() >= 20;
           }},
      {.without = "no claw", .words = "\\btickets\\b.*\\bstamps?\\b|\\blucky claw\\b"},
      {.without = "no teams",
       .words = "\\bteams?\\b",
       .packages = {"TEAMS"},
       .objects = {"TeamsButton", "TeamsSideButton"},
       .isItsPrize = OfTypes({TicketUpgradeGift, PremiumPassGift})},
      {.without = "old league", .words = "\\bpoint chart\\b"},
      {.without = "maze", .unless = "mini game", .packages = {"MINI_GAMES"}, .objects = {"MiniGameSideButton"}},
      {.without = "mini game",
       .unless = "maze ftue",
       .words = "\\bmaze\\b",
       .packages = {"MAZE"},
       .objects = {"MazeSideButton"}},
      {.without = "lounge puzzles", .words = "\\bdecorat|\\byour rooms?\\b|\\bmy room\\b|\\ba room\\b"},
      {.without = "classic store", .packages = {"MODULAR_COIN_STORE"}},
      {.without = "classic scratch", .packages = {"SCRATCH_CARD_REDESIGN"}}};
  return all;
}

void CheckTexts(const std::vector<std::pair<const Absence*, std::regex>>& words) {
  static std::map<std::string, bool> known;  // each is read once
  for (const auto& text : World::FindAll<Text>()) {
    const std::string& value = text->Value();
    // A text that isn't showing isn't marked as known, so it is read once it shows. A known
    // wording isn't read again, however many texts carry it.
    if (value.empty() || known.contains(value) || !Shows(*text)) continue;
    known[value] = true;
    for (auto& [absence, pattern] : words)
      if (std::regex_search(value, pattern))
        Console::Error("With \"{}\", {} reads \"{}\"", absence->without, Aim::PathOf(text->GetObject()), value);
  }
}

// Keeps no memory, unlike the check of texts: what still shows, or is still among the remembered
// requests, is told again at each look.
void CheckObjects(const Absence& absence, desk::Casino& casino) {
  for (const char* name : absence.objects)
    if (auto object = World::Find(name); object && object->IsActiveInScene())
      Console::Error("With \"{}\", {} shows", absence.without, name);
  for (const char* package : absence.packages)
    if (!casino.server.Asked(std::string("packages/") + package).empty())
      Console::Error("With \"{}\", the game fetches {}", absence.without, package);
}

}  // namespace

void WatchForAbsentFeatures(desk::Casino& casino) {
  std::vector<const Absence*> absences;
  std::vector<std::pair<const Absence*, std::regex>> words;
  for (auto& absence : Absences()) {
    if (!casino.IsOn(absence.without) || casino.IsOn(absence.unless)) continue;
    absences.push_back(&absence);
    if (absence.words) words.emplace_back(&absence, std::regex(absence.words, std::regex::icase));
    if (absence.isItsPrize)
      desk::InPlaceOfPrizes(casino, [&absence](const Json& prize) {
        if (absence.isItsPrize(prize))
          Console::Error("With \"{}\", the game hears of {}", absence.without, prize.Write());
      });
  }
  if (absences.empty()) return;
  // The job outlives this call, so it holds copies of both lists. The casino is held by reference
  // and must outlive the job.
  Every({.every = LooksEvery}, nullptr, [=, &casino] {
    CheckTexts(words);
    for (auto* absence : absences) CheckObjects(*absence, casino);
  });
}
