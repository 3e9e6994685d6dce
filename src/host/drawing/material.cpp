#include "host/drawing/material.hpp"

#include "host/base/number.hpp"

namespace citywalk {

float Material::Get(std::string_view number, float otherwise) const {
  auto found = numbers_.find(number);
  return found == numbers_.end() ? otherwise : found->second;
}

void Material::Set(std::string_view number, float value) {
  auto found = numbers_.find(number);
  if (found == numbers_.end())
    numbers_.emplace(number, value);
  else
    found->second = value;
}

std::size_t Material::Hash() const {
  std::size_t hash = numbers_.size();
  for (auto& [name, value] : numbers_) hash = hash * 31 + std::hash<float>()(value);
  return hash;
}

Material::Effects Material::Read() const {
  return {.Alpha = std::clamp(Get("_AlphaScale", 1), 0.0f, 1.0f),
          .RadiusShare = Get("_RADIUSBUCE"),
          .Dissolved = std::clamp(1 - Get("_DissolvePower", 1), 0.0f, 1.0f),
          .Grey = Get("_Gray") != 0,
          .Offset = {Get("_MainTexX"), Get("_MainTexY")}};
}

std::vector<Material::Hole> Material::Holes(glm::vec2 size) const {
  std::vector<Hole> holes;
  float range = std::max(Get("_CircleRange"), 0.0f), softness = Get("_EdgeRange") * size.x;
  if (Has("_CenterX") && Has("_CenterY")) {
    float radius = std::sqrt(range) * size.x;
    glm::vec2 center = glm::vec2(Get("_CenterX"), Get("_CenterY")) * size;
    holes.push_back({Between(center - radius, center + radius), radius, softness});
  }
  for (std::string which : {"", "2"}) {
    if (!Has("_Left" + which)) continue;
    glm::vec2 low(Get("_Left" + which), Get("_Bottom" + which)),
        high(Get("_Right" + which), Get("_Top" + which));
    holes.push_back({Between(low * size, high * size), range * size.x, softness});
  }
  return holes;
}

std::optional<Material::Ring> Material::SpreadingRing(float width) const {
  if (!Has("_UpdateTime")) return {};
  float range = std::max(Get("_Range", 0.5f), 0.001f), reach = Get("_UpdateTime") * Get("_Speed", 1);
  return Ring{reach * width, std::clamp(Get("_Alpha", 1) * (1 - reach / range), 0.0f, 1.0f)};
}

bool ReadText(std::string_view text, std::shared_ptr<Material>& material) {
  auto read = std::make_shared<Material>();
  for (std::size_t at = 0; at < text.size();) {
    std::string_view word = text.substr(at, text.find(' ', at) - at);
    at += word.size() + 1;
    std::size_t equals = word.find('=');
    if (equals == word.npos) {
      if (!word.empty()) read->Name = word;
      continue;
    }
    auto value = NumberIn<float>(word.substr(equals + 1));
    if (!value) return false;
    read->Set(word.substr(0, equals), *value);
  }
  material = text.empty() ? nullptr : std::move(read);
  return true;
}

}  // namespace citywalk
