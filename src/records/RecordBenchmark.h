// How much reading a record with all its members costs, beside a bare parse of the same text.
#pragma once

#include <benchmark/benchmark.h>

#include <boost/json/parse.hpp>
#include <boost/json/value.hpp>

#include "records/SampleDocument.h"

template <class T, int Elements>
const std::string& Document(benchmark::State& state) {
  static const std::string json = SampleDocument::Of<T>(Elements);
  state.counters["bytes"] = static_cast<double>(json.size());
  return json;
}

template <class T, int Elements>
void ParseOnly(benchmark::State& state) {
  const auto& json = Document<T, Elements>(state);
  for (auto _ : state) benchmark::DoNotOptimize(boost::json::parse(json));
}

template <class T, int Elements>
void Read(benchmark::State& state) {
  const auto& json = Document<T, Elements>(state);
  for (auto _ : state) benchmark::DoNotOptimize(objectLogic::convertFromJSON<T>(json));
}
