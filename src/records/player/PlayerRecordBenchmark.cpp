/*
 * Registers two benchmarks on User, ParseOnly and Read, both reported in microseconds.
 */
#include "records/RecordBenchmark.h"
#include "records/User.h"

using objectLogic::User;

BENCHMARK(ParseOnly<User, 20>)->Unit(benchmark::kMicrosecond);
BENCHMARK(Read<User, 20>)->Unit(benchmark::kMicrosecond);
