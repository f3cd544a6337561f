#include "records/RecordBenchmark.h"
#include "records/design/AppDesign.h"

using objectLogic::AppDesign;

constexpr int Elements = 185;  // in each list, which makes 2 MB
BENCHMARK(ParseOnly<AppDesign, Elements>)->Unit(benchmark::kMicrosecond);
BENCHMARK(Read<AppDesign, Elements>)->Unit(benchmark::kMicrosecond);
