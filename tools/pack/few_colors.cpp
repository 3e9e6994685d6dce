#include "few_colors.hpp"

#include <png.h>

#include <algorithm>
#include <glm/glm.hpp>
#include <numeric>
#include <span>
#include <stdexcept>
#include <unordered_map>
#include <vector>

namespace citywalk::pack {
namespace {

constexpr size_t kColors = 256;

struct Used {
  glm::vec3 Color;
  float Pixels;
};
using Group = std::span<Used>;

glm::vec3 Mean(Group group) {
  glm::vec3 sum{0};
  float pixels = 0;
  for (auto& each : group) sum += each.Color * each.Pixels, pixels += each.Pixels;
  return sum / pixels;
}

// How far the pixels of a group are from its mean, for each channel
glm::vec3 Spread(Group group) {
  glm::vec3 mean = Mean(group), sum{0};
  for (auto& each : group) sum += (each.Color - mean) * (each.Color - mean) * each.Pixels;
  return sum;
}

// The group whose pixels differ most is divided again and again.
std::vector<glm::vec3> Palette(std::vector<Used>& colors) {
  struct Part {
    Group Colors;
    glm::vec3 Spread;
    float Worst() const { return std::max({Spread.x, Spread.y, Spread.z}); }
  };
  std::vector<Part> parts{{colors, Spread(colors)}};
  while (parts.size() < kColors) {
    auto widest = std::ranges::max_element(parts, {}, &Part::Worst);
    if (widest->Worst() <= 0) break;
    Group all = widest->Colors;
    int axis = widest->Spread.x == widest->Worst() ? 0 : widest->Spread.y == widest->Worst() ? 1 : 2;
    float middle = Mean(all)[axis];
    auto above = std::ranges::partition(all, [&](auto& each) { return each.Color[axis] <= middle; });
    Group first = all.first(all.size() - above.size()), second = all.last(above.size());
    if (first.empty() || second.empty()) break;
    *widest = {first, Spread(first)};
    parts.push_back({second, Spread(second)});
  }
  std::vector<glm::vec3> palette;
  for (auto& part : parts) palette.push_back(glm::round(Mean(part.Colors)));
  return palette;
}

std::vector<std::uint32_t> Read(const std::string& png, png_image& image) {
  image = {.version = PNG_IMAGE_VERSION};
  if (!png_image_begin_read_from_memory(&image, png.data(), png.size()))
    throw std::runtime_error(image.message);
  image.format = PNG_FORMAT_RGBA;
  std::vector<std::uint32_t> pixels(size_t(image.width) * image.height);
  if (!png_image_finish_read(&image, nullptr, pixels.data(), 0, nullptr))
    throw std::runtime_error(image.message);
  return pixels;
}

}  // namespace

std::string WithFewColors(const std::string& png) {
  constexpr float kSeen = 1;  // of 255, how far a pixel is off in the mean
  png_image image;
  std::vector<std::uint32_t> pixels = Read(png, image);
  std::unordered_map<std::uint32_t, float> counts;
  for (auto pixel : pixels) ++counts[pixel];
  std::vector<Used> colors;
  for (auto [pixel, count] : counts) {
    if (pixel >> 24 != 255) return png;
    colors.push_back({{pixel & 255, pixel >> 8 & 255, pixel >> 16 & 255}, count});
  }
  std::vector<glm::vec3> palette = Palette(colors);

  std::unordered_map<std::uint32_t, std::uint8_t> places;
  float off = 0;
  for (auto& [pixel, count] : counts) {
    glm::vec3 color(pixel & 255, pixel >> 8 & 255, pixel >> 16 & 255);
    auto nearest =
        std::ranges::min_element(palette, {}, [&](auto& each) { return glm::distance(each, color); });
    off += glm::distance(*nearest, color) * count;
    places[pixel] = std::uint8_t(nearest - palette.begin());
  }
  if (off > kSeen * static_cast<float>(pixels.size())) return png;

  std::vector<std::uint8_t> indices, map;
  for (auto pixel : pixels) indices.push_back(places[pixel]);
  for (auto& color : palette)
    for (int axis : {0, 1, 2}) map.push_back(std::uint8_t(color[axis]));
  image.format = PNG_FORMAT_RGB_COLORMAP;
  image.colormap_entries = std::uint32_t(palette.size());
  std::string small(png.size() * 2 + 4096, 0);
  png_alloc_size_t size = small.size();
  if (!png_image_write_to_memory(&image, small.data(), &size, 0, indices.data(), 0, map.data()))
    throw std::runtime_error(image.message);
  small.resize(size);
  return size < png.size() ? small : png;
}

}  // namespace citywalk::pack
