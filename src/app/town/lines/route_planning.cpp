#include "app/town/lines/route_planning.hpp"

#include "app/town/area/lbs_service.hpp"
#include "app/town/area/map_pos_service.hpp"

namespace citywalk {
namespace {

using Metres = std::vector<std::vector<double>>;

Metres AllWays(const std::vector<glm::dvec2>& points) {
  Metres ways(points.size(), std::vector<double>(points.size()));
  for (size_t a = 0; a < points.size(); ++a)
    for (size_t b = 0; b < a; ++b)
      ways[a][b] = ways[b][a] = LBSService::GetDistance(points[a].x, points[a].y, points[b].x, points[b].y);
  return ways;
}

// Of several that are equally near the last one.
int Nearest(const std::vector<double>& ways, const std::vector<bool>& visited) {
  int nearest = -1;
  for (int i = 0; i < static_cast<int>(ways.size()); ++i)
    if (!visited[i] && (nearest < 0 || ways[i] <= ways[nearest])) nearest = i;
  return nearest;
}

}  // namespace

// A start counts with the way that led to it in the attempt before, so the list's own first station is
// preferred. As the way back is as short, it begins at the end that the list has first.
std::vector<int> RoutePlanning::LineRank(const std::vector<glm::dvec2>& points) {
  int count = static_cast<int>(points.size());
  std::vector<int> best;
  if (count < 3) return best;
  Metres ways = AllWays(points);
  std::vector<double> led(count, 0);
  double least = 1e8;
  for (int start = 0; start < count; ++start) {
    std::vector<int> path = {start};
    std::vector<bool> visited(count);
    visited[start] = true;
    double total = led[start];
    while (static_cast<int>(path.size()) < count) {
      int from = path.back(), next = Nearest(ways[from], visited);
      total += led[next] = ways[from][next];
      visited[next] = true;
      path.push_back(next);
    }
    if (total >= least) continue;
    least = total;
    best = std::move(path);
  }
  if (!best.empty() && best.front() > best.back()) std::ranges::reverse(best);
  return best;
}

SiteList RoutePlanning::LineRankBySite(SiteList lineSites) {
  std::vector<glm::dvec2> points;
  for (auto& site : lineSites)
    if (auto place = TwoNumbers(site->pos_in_unity_map)) points.push_back(*place);
  SiteList ranked;
  if (points.size() == lineSites.size())
    for (int index : LineRank(points)) ranked.push_back(lineSites[index]);
  if (ranked.empty()) ranked = std::move(lineSites);
  for (int number = 0; auto& site : ranked) site->orderTitle = ++number;
  return ranked;
}

}  // namespace citywalk
