#include "backend/travel_report.hpp"

#include "backend/requests.hpp"
#include "host/base/files.hpp"
#include "host/text/text_paint.hpp"

namespace citywalk::backend {
namespace {

constexpr const char *kDrawing = "activity/report.png", *kLantern = "activity/lantern.png";
constexpr int kSide = 32, kWords = 44;  // at the drawing's foot, which is left free for this
constexpr Color kInk{0x24, 0x30, 0x2D};

void Lay(const Picture& part, Picture& on, glm::ivec2 corner) {
  for (int y = 0; y < part.Height(); ++y)
    for (int x = 0; x < part.Width(); ++x) {
      Color above = part.At(x, y);
      float cover = float(std::exchange(above.A, 255)) / 255;
      if (cover > 0) on.Set(corner.x + x, corner.y + y, Mix(on.At(corner.x + x, corner.y + y), above, cover));
    }
}

SharedPicture Write(const std::string& text, glm::vec2 room) {
  TextStyle style{.FontSize = 29,
                  .Bold = true,
                  .Alignment = Alignment::MiddleCenter,
                  .Wrapping = false,
                  .Overflow = TextOverflow::Ellipsis,
                  .Markup = false};
  return PaintText(QuadsOf(LayOutText(text, style, room), kInk, 1), {{0, 0}, room});
}

std::string Draw(std::string_view drawing, std::string_view lamp, const Picture& words, int stations) try {
  auto town = DecodePicture(AsBytes(drawing)), lantern = DecodePicture(AsBytes(lamp));
  Lay(words, *town, {kSide, 8});
  float step = std::min(float(lantern->Width()), float(town->Width() - 2 * kSide) / float(stations));
  for (int i = 0; i < stations; ++i) {
    float middle = float(town->Width()) / 2 + (float(i) - float(stations - 1) / 2) * step;
    Lay(*lantern, *town, {int(middle) - lantern->Width() / 2, kWords + 8});
  }
  return std::string(AsText(EncodePng(*town)));
} catch (const PictureError&) {
  return std::string(drawing);
}

}  // namespace

std::string ReportAddress(const json::value& line, int stations) {
  return fmt::format("{}?line={}&stations={}", kDrawing, Text(line), stations);
}

// An area may have a drawing of its own: "report_37.png".
std::optional<Reply> TravelReport(const Target& target, const Files& files, Desk& desk) {
  constexpr int kMost = 30;
  auto number = target.Parameters.find("stations"), id = target.Parameters.find("line");
  if (target.Path.substr(1) != kDrawing || number == target.Parameters.end() || id == target.Parameters.end())
    return std::nullopt;
  auto& lines = desk.Data("line/lines").as_array();
  auto line = std::ranges::find(lines, id->second, [](auto& each) { return Text(each.at("id")); });
  if (line == lines.end()) return std::nullopt;
  auto reply = files.Find(Target(fmt::format("activity/report_{}.png", Text(line->at("scenic_id")))), "");
  if (!reply) reply = files.Find(Target(kDrawing), "");
  auto lantern = files.Find(Target(kLantern), "");
  if (!reply || !lantern) return std::nullopt;
  int stations = std::clamp(std::atoi(number->second.c_str()), 1, kMost);
  std::string words = fmt::format("{} · 走到 {} 站", Text(line->at("name")), stations);
  reply->Finish = [stations, lamp = lantern->Body, text = Write(words, {622 - 2 * kSide, kWords})](
                      std::string drawing) { return Draw(drawing, lamp, *text, stations); };
  return reply;
}

}  // namespace citywalk::backend
