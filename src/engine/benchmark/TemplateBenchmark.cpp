// How long a screen of 50 objects takes to be made from its template, and the template from its file.
#include <benchmark/benchmark.h>

#include "engine/content/Template.h"

namespace engine {
namespace {

// 10 buttons with their labels, 15 pictures and 14 texts on a panel: 50 objects.
std::string Screenful() {
  std::string xml = "<object name=\"screen\" component=\"Animator FadeGroup\" anchor=\"stretch\">\n";
  for (int i = 0; i < 10; ++i)
    xml += fmt::format("<button name=\"button{}\" x=\"{}\" y=\"-300\">Buy</button>\n", i, i * 100 - 500);
  for (int i = 0; i < 15; ++i) xml += fmt::format("<image name=\"image{}\" sprite=\"General/coin\" x=\"{}\"/>\n", i, i);
  for (int i = 0; i < 14; ++i) xml += fmt::format("<text name=\"text{}\" y=\"{}\">5,000 coins</text>\n", i, i * 20);
  return xml + "</object>";
}

void MakeScreen(benchmark::State& state) {
  auto original = Template::FromText(Screenful(), "benchmark.xml");
  const int batch = 20;
  int objects = 0;
  for (auto run : state) {
    for (int i = 0; i < batch; ++i) Object::Copy(original);
    state.PauseTiming();
    objects = World::CountObjects() / batch;
    World::Clear();
    state.ResumeTiming();
  }
  state.counters["objects"] = objects;
  state.counters["each"] =
      benchmark::Counter(batch, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(MakeScreen)->Unit(benchmark::kMillisecond);

void ReadTemplate(benchmark::State& state) {
  std::string xml = Screenful();
  for (auto run : state) benchmark::DoNotOptimize(Template::FromText(xml, "benchmark.xml"));
}
BENCHMARK(ReadTemplate)->Unit(benchmark::kMillisecond)->Iterations(500);

}  // namespace
}  // namespace engine
