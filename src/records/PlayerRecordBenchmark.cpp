// How much reading a login answer's player costs, beside a bare parse of the same text.
#include <benchmark/benchmark.h>

#include <boost/json/parse.hpp>
#include <boost/json/value.hpp>

#include "records/SampleDocument.h"
#include "records/User.h"

namespace {

// Built at the first call and then kept, with 20 elements in each list. Both benchmarks read this
// same text, so their times can be compared.
const std::string& PlayerDocument() {
  static const std::string json = SampleDocument::Of<objectLogic::User>(20);
  return json;
}

void ParsePlayerOnly(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(boost::json::parse(PlayerDocument()));
  // Iterations times the text's length lets the library report bytes per second beside the time.
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * PlayerDocument().size()));
}
BENCHMARK(ParsePlayerOnly)->Unit(benchmark::kMicrosecond);

// What this takes beyond ParsePlayerOnly is the cost of filling the User and its parts.
void ReadPlayer(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(objectLogic::convertFromJSON<objectLogic::User>(PlayerDocument()));
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * PlayerDocument().size()));
}
BENCHMARK(ReadPlayer)->Unit(benchmark::kMicrosecond);

}  // namespace
