#include "host/drawing/picture_cache.hpp"

namespace citywalk {
namespace {

constexpr int kWorthSplitting = 4096;       // pixels in one piece
constexpr std::size_t kLargest = 16 << 20;  // bytes; a picture zoomed further is stretched when drawn

std::size_t BytesOf(const PictureLook& look) { return std::size_t(look.Width) * look.Height * 4; }

// The largest middle part whose pixels are all opaque, or all clear and never drawn. Cards, photographs with
// round corners and shadows are nearly all middle.
std::vector<FinishedPicture::Part> Split(const FinishedPixels& pixels) {
  int width = pixels.Width, height = pixels.Height;
  auto alpha = [&](int x, int y) { return pixels.Argb[std::size_t(y) * width + x] >> 24; };
  std::uint32_t kind = alpha(width / 2, height / 2);
  int left = width / 2, right = left, top = height / 2, bottom = top;
  if (kind == 0 || kind == 255) {
    while (left > 0 && alpha(left - 1, top) == kind) --left;
    while (right < width && alpha(right, top) == kind) ++right;
    auto alike = [&](int y) {
      for (int x = left; x < right; ++x)
        if (alpha(x, y) != kind) return false;
      return true;
    };
    while (top > 0 && alike(top - 1)) --top;
    while (bottom < height && alike(bottom)) ++bottom;
  }
  if (kind == 255 && right - left == width && bottom - top == height) return {{{0, 0, width, height}, true}};
  if ((right - left) * (bottom - top) < kWorthSplitting) return {{{0, 0, width, height}, false}};

  std::vector<FinishedPicture::Part> parts = {{{0, 0, width, top}, false},
                                              {{0, top, left, bottom - top}, false},
                                              {{right, top, width - right, bottom - top}, false},
                                              {{0, bottom, width, height - bottom}, false}};
  if (kind == 255) parts.push_back({{left, top, right - left, bottom - top}, true});
  std::erase_if(parts, [](auto& part) { return part.Area.w == 0 || part.Area.h == 0; });
  return parts;
}

// A plain surface costs nothing to make, and a stretched frame would show.
bool MadeForEverySize(const Picture& picture, const PictureLook& look) {
  return look.BorderScale > 0 || (picture.Width() == 1 && picture.Height() == 1);
}

}  // namespace

// This frame's earlier drawing may still need the texture.
FinishedPicture::~FinishedPicture() {
  if (!Texture) return;
  cache_.dropped_.push_back(Texture);
  cache_.bytes_ -= BytesOf(Look);
}

PictureCache::PictureCache(SDL_Renderer* renderer, bool mixes_for_free, std::size_t most_bytes)
    : renderer_(renderer), mixes_for_free_(mixes_for_free), most_bytes_(most_bytes) {}

PictureCache::~PictureCache() {
  while (!by_use_.Alone()) dropOldest();
  NextFrame();
}

PictureCache::Choice PictureCache::Choose(const Picture& picture, PictureLook look, std::uint8_t alpha) {
  bool every_size = MadeForEverySize(picture, look);
  if (!every_size) alpha = static_cast<std::uint8_t>(alpha * std::exchange(look.Tint.A, 255) / 255);
  Color mix{255, 255, 255, alpha};
  if (mixes_for_free_) {
    if (!look.Grey) mix = std::exchange(look.Tint, {});
    mix.A = static_cast<std::uint8_t>(mix.A * alpha / 255);
  } else if (alpha < 255) {
    PictureLook faded = look;
    faded.Tint.A = static_cast<std::uint8_t>(look.Tint.A * alpha / 255);
    Wish wish = want(picture, faded);
    if (wish.Ready) return {&wish.Entry, {}};
    if (wish.Repeated) return {&make(wish.Entry), {}};
  }

  Wish wish = want(picture, look);
  if (wish.Ready) return {&wish.Entry, mix};
  if (((!wish.Repeated && !Exact) || BytesOf(look) > kLargest) && !every_size)
    if (auto* other = standIn(picture, look)) return {other, mix};
  return {&make(wish.Entry), mix};
}

PictureCache::Wish PictureCache::want(const Picture& picture, const PictureLook& look) {
  auto& all = picture.finished_;
  auto place =
      std::ranges::find_if(all, [&](auto& each) { return &each->cache_ == this && each->Look == look; });
  if (place == all.end()) {
    std::erase_if(all, [&](auto& each) { return !each->Texture && each->wanted_ < frame_ - 1; });
    place = all.insert(all.end(), std::make_unique<FinishedPicture>(*this, picture, look));
  }
  FinishedPicture& entry = **place;
  entry.Leave();
  entry.Join(by_use_);
  bool same = std::exchange(entry.wanted_of_, picture.Version()) == picture.Version();
  bool repeated = std::exchange(entry.wanted_, frame_) >= frame_ - 1;
  return {entry, entry.Texture && entry.made_of_ == picture.Version(), same && repeated};
}

// The largest finished one that differs in size only. Of a picture whose pixels change all the time, a plain
// copy.
FinishedPicture* PictureCache::standIn(const Picture& picture, const PictureLook& look) {
  FinishedPicture* best = nullptr;
  bool changed = false;
  for (auto& each : picture.finished_) {
    if (!each->Texture || &each->cache_ != this) continue;
    changed |= each->made_of_ != picture.Version();
    PictureLook resized = each->Look;
    resized.Width = look.Width;
    resized.Height = look.Height;
    resized.Radius = look.Radius;
    bool as_round = std::abs(each->Look.Radius * look.Width / each->Look.Width - look.Radius) < 1.5f;
    bool fits = each->made_of_ == picture.Version() && resized == look && as_round;
    if (fits && (!best || each->Look.Width > best->Look.Width)) best = each.get();
  }
  if (best) best->wanted_ = frame_;
  if (best || !(changed || BytesOf(look) > kLargest)) return best;

  PictureLook plain = look;
  plain.Width = picture.Width();
  plain.Height = picture.Height();
  plain.Radius *= static_cast<float>(plain.Width) / look.Width;
  return &make(want(picture, plain).Entry);
}

FinishedPicture& PictureCache::make(FinishedPicture& entry) {
  FinishedPixels pixels = FinishPicture(entry.owner_, entry.Look);
  if (!entry.Texture) {
    entry.Texture = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                      pixels.Width, pixels.Height);
    if (!entry.Texture) throw std::runtime_error(fmt::format("no memory for a picture: {}", SDL_GetError()));
    SDL_SetTextureScaleMode(entry.Texture, SDL_ScaleModeLinear);
    bytes_ += BytesOf(entry.Look);
  }
  SDL_UpdateTexture(entry.Texture, nullptr, pixels.Argb.data(), pixels.Width * 4);
  entry.Parts = Split(pixels);
  entry.Id = ++made_;
  entry.made_of_ = entry.owner_.Version();
  while (bytes_ > most_bytes_ && static_cast<FinishedPicture&>(*by_use_.next).wanted_ != frame_) dropOldest();
  return entry;
}

void PictureCache::dropOldest() {
  auto& oldest = static_cast<FinishedPicture&>(*by_use_.next);
  std::erase_if(oldest.owner_.finished_, [&](auto& each) { return each.get() == &oldest; });
}

void PictureCache::NextFrame() {
  ++frame_;
  for (SDL_Texture* texture : dropped_) SDL_DestroyTexture(texture);
  dropped_.clear();
}

}  // namespace citywalk
