// How much reading a design document into records costs, beside a bare parse of the same text.
#include <benchmark/benchmark.h>

#include <boost/json/parse.hpp>
#include <boost/json/value.hpp>

#include "engine/records/Record.h"

namespace engine {
namespace {

// The description lists the base classes, then public, protected and private members. Code that
// goes by it can't see a field that is left out.
struct Picture {
  std::string src;
  float left = 0, top = 0, width = 0, height = 0;
  bool isNativeSize = false;
  BOOST_DESCRIBE_CLASS(Picture, (), (src, left, top, width, height, isNativeSize), (), ())
};

// Mixes numbers, texts, an optional, a date, a shared record and lists, so that the measurement
// covers many kinds of field.
struct Offer {
  int id = 0;
  int type = 0;
  std::string title, description;
  std::int64_t voraCoins = 0;
  Decimal price;
  double multiplier = 1;
  std::optional<int> visualVariation;
  DateTime endDate;
  Shared<Picture> image;
  std::vector<Picture> badges;
  std::vector<int> levels;
  bool isEnabled = false, isNew = false;
  BOOST_DESCRIBE_CLASS(Offer, (),
                       (id, type, title, description, voraCoins, price, multiplier, visualVariation, endDate, image,
                        badges, levels, isEnabled, isNew),
                       (), ())
};

struct Design {
  std::string privacyPolicyUrl;
  OrderedMap<std::string, std::vector<Offer>> offers;
  BOOST_DESCRIBE_CLASS(Design, (), (privacyPolicyUrl, offers), (), ())
};

REGISTER_RECORD(Picture);
REGISTER_RECORD(Offer);
REGISTER_RECORD(Design);

// Built on the first call and kept, so all the benchmarks work on the same text and the reference
// stays valid.
const std::string& TwoMegabytes() {
  static const std::string json = [] {
    Design design{"https://example.org/privacy", {}};
    // The 3200 offers fall into 20 groups of 160.
    for (int i = 0; i < 3200; ++i) {
      Picture picture{fmt::format("https://example.org/pictures/offer_{}.png", i), 10.5f, -20, 640, 360, i % 2 == 0};
      // The group is made when first asked for. The values follow the order of the fields in
      // Offer, so a field put in the middle there needs its value at the same place here. Every
      // third offer has no visualVariation, and the line break in the description has to be
      // escaped in JSON.
      design.offers[fmt::format("group{}", i % 20)].push_back({i,
                                                               i % 30,
                                                               fmt::format("Offer number {}", i),
                                                               "Twice the coins,\nonly today",
                                                               1'000'000LL * i,
                                                               *Decimal::Parse("4.99"),
                                                               1.25,
                                                               i % 3 ? std::optional(i) : std::nullopt,
                                                               *DateTime::Parse("2026-01-05T12:00:00Z"),
                                                               Shared<Picture>::New(picture),
                                                               {picture, picture},
                                                               {10, 20, 30, 40, 50},
                                                               true,
                                                               false});
    }
    return WriteRecord(design);
  }();
  return json;
}

// Takes any callable that accepts the text, so that the benchmarks share one loop and one way of
// counting.
void Measure(benchmark::State& state, const auto& read) {
  // Fetched before the loop, so that building the text is not timed.
  const auto& json = TwoMegabytes();
  for (auto _ : state) read(json);
  // Lets the library show bytes per second, which makes the figures comparable with each other.
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * json.size()));
}

void ParseJsonOnly(benchmark::State& state) {
  // Without DoNotOptimize the compiler might drop work whose result nobody uses. Freeing the
  // parsed value is part of the time.
  Measure(state, [](const std::string& json) { benchmark::DoNotOptimize(boost::json::parse(json)); });
}
BENCHMARK(ParseJsonOnly)->Unit(benchmark::kMillisecond);

void ReadIntoRecords(benchmark::State& state) {
  Measure(state, [](const std::string& json) {
    // A new design for each round, so that reading starts from empty fields. Its destruction is
    // timed as well.
    Design design;
    // A failed reading stops the program, since the time of one that broke off would mean nothing.
    if (!ReadRecord(json, design)) std::abort();
    benchmark::DoNotOptimize(design);
  });
}
BENCHMARK(ReadIntoRecords)->Unit(benchmark::kMillisecond);

void WriteRecords(benchmark::State& state) {
  Design design;
  // Read once, outside the timed loop. The lambda then ignores the text it is given, which serves
  // only to count the bytes.
  ReadRecord(TwoMegabytes(), design);
  Measure(state, [&](const std::string&) { benchmark::DoNotOptimize(WriteRecord(design)); });
}
BENCHMARK(WriteRecords)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
