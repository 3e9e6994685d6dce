/*
 * Measures how fast a list of 5000 stations is read from JSON and written to it. Stations builds
 * the list before the timed loops; ReadList also makes its text there with ToJson, so that it
 * times only FromJson, while WriteList times ToJson.
 */
#include <benchmark/benchmark.h>

#include "host/data/json.hpp"

namespace citywalk {
namespace {

struct Picture {
  std::string url;
  int width = 0, height = 0;
};
BOOST_DESCRIBE_STRUCT(Picture, (), (url, width, height))

struct Station {
  int id = 0;
  std::string name, brief, audio, created_at;
  double lng = 0, lat = 0;
  float trigger_radius = 0;
  int type = 0, sort = 0, like_num = 0;
  bool is_virtual_gps = false, is_open = false;
  std::vector<int> tags;
  std::vector<Picture> pictures;
};
// Boost.Describe knows just the members listed here, so a new field has to be added to this list
// as well.
BOOST_DESCRIBE_STRUCT(Station, (),
                      (id, name, brief, audio, created_at, lng, lat, trigger_radius, type, sort, like_num,
                       is_virtual_gps, is_open, tags, pictures))

std::vector<Station> Stations() {
  // The values below follow the order of Station's fields, so a field put in between would shift
  // them. Station 5 gets 5 as id and sort, and a lng of 108.9403.
  std::vector<Station> stations(5000);
  for (int i = 0; i < 5000; ++i)
    stations[i] = {i,
                   "城墙小茶馆",
                   "在老城墙下喝一杯茶，听一段评书，看门前的石狮子。",
                   "audio/35/guide.mp3",
                   "2024-05-01 10:20:30",
                   108.9398 + i * 1e-4,
                   34.3416,
                   25.5,
                   2,
                   i,
                   321,
                   false,
                   true,
                   {3, 7, 12},
                   {{"upload/1.jpg", 750, 422}, {"upload/2.jpg", 750, 422}}};
  return stations;
}

void ReadList(benchmark::State& state) {
  std::string text = ToJson(Stations());
  for (auto _ : state) benchmark::DoNotOptimize(FromJson<std::vector<Station>>(text));
  // Lets the benchmark also report bytes per second, from the text's length times the rounds.
  state.SetBytesProcessed(state.iterations() * text.size());
}
BENCHMARK(ReadList)->Unit(benchmark::kMillisecond);

void WriteList(benchmark::State& state) {
  auto stations = Stations();
  for (auto _ : state) benchmark::DoNotOptimize(ToJson(stations));
}
BENCHMARK(WriteList)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
