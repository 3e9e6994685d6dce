#include "host/drawing/picture_cache.hpp"

#include "host/base/log.hpp"
#include "host/host.hpp"
#include "host/tasks/workers.hpp"

namespace citywalk {
namespace {

constexpr int kWorthSplitting = 4096;       // pixels in one piece
constexpr int kMadeAtOnce = 40'000;         // packed pixels in one frame
constexpr long kUnseenFrames = 600;         // then a texture goes
constexpr long kFilmFrames = 3;             // for which a film shows the same picture
constexpr std::size_t kLargest = 16 << 20;  // bytes; a picture zoomed further is stretched when drawn

std::size_t BytesOf(const PictureLook& look) { return std::size_t(look.Width) * look.Height * 4; }

// Then nothing needs to be made of it, and no copy. Of its frame's size it covers that uncut.
bool ShownAsIs(const Picture& picture, const PictureLook& look) {
  return look == PictureLook{.Width = picture.Width(), .Height = picture.Height(), .Cover = look.Cover};
}

// The largest middle part whose pixels are all opaque, or all clear and never drawn. Cards, photographs with
// round corners and shadows are nearly all middle.
std::vector<FinishedPicture::Part> Split(const PixelView& pixels) {
  int width = pixels.Width, height = pixels.Height;
  auto alpha = [&](int x, int y) { return pixels.Argb[std::size_t(y) * pixels.Stride + x] >> 24; };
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

// A graphics card stretches as well as we do, unless a picture shrinks a lot.
bool LeftToTheCard(const Picture& picture, const PictureLook& look) {
  PictureLook plain{.Width = look.Width, .Height = look.Height, .Tint = look.Tint};
  return look == plain && look.Width * 2 >= picture.Width() && look.Height * 2 >= picture.Height();
}

bool SizeApart(const PictureLook& a, PictureLook b) {
  b.Width = a.Width;
  b.Height = a.Height;
  b.Radius = a.Radius;
  return a == b;
}

// A damaged one is clear.
UnpackedPicture Unpack(const std::function<SharedPicture()>& unpack, const PictureLook& look) {
  try {
    SharedPicture picture = unpack();
    if (ShownAsIs(*picture, look)) return {picture, {}, {}};
    return {nullptr, FinishPicture(*picture, look), {}};
  } catch (const std::exception& error) {
    return {nullptr, FinishPicture(Picture(1, 1), {.Width = look.Width, .Height = look.Height}),
            error.what()};
  }
}

Task<> UnpackAside(std::function<SharedPicture()> unpack, PictureLook look,
                   std::shared_ptr<std::shared_ptr<UnpackedPicture>> result) {
  *result =
      co_await host().Workers.Run([=] { return std::make_shared<UnpackedPicture>(Unpack(unpack, look)); });
}

}  // namespace

PixelView::PixelView(const FinishedPixels& pixels)
    : Width(pixels.Width), Height(pixels.Height), Stride(pixels.Width), Argb(pixels.Argb.data()) {}

PixelView::PixelView(const Picture& picture)
    : Width(picture.Width()),
      Height(picture.Height()),
      Stride(static_cast<int>(Height > 1 ? picture.Row(0).data() - picture.Row(1).data() : Width)),
      Argb(picture.Row(Height - 1).data()) {}

// This frame's earlier drawing may still need the texture.
FinishedPicture::~FinishedPicture() {
  if (!Texture) return;
  cache_.dropped_.push_back(Texture);
  cache_.bytes_ -= BytesOf(Look);
}

PictureCache::PictureCache(SDL_Renderer* renderer, bool mixes_for_free, std::size_t most_bytes)
    : renderer_(renderer), mixes_for_free_(mixes_for_free), most_bytes_(most_bytes) {}

PictureCache::~PictureCache() {
  while (!by_use_.Alone()) drop(oldest());
  NextFrame();
}

PictureCache::Choice PictureCache::Choose(const Picture& picture, PictureLook look, std::uint8_t alpha) {
  bool every_size = MadeForEverySize(picture, look);
  if (!every_size) alpha = static_cast<std::uint8_t>(alpha * std::exchange(look.Tint.A, 255) / 255);
  Color mix{255, 255, 255, alpha};
  if (mixes_for_free_) {
    if (!look.Grey) mix = std::exchange(look.Tint, {});
    mix.A = static_cast<std::uint8_t>(mix.A * alpha / 255);
    if (!Exact && !every_size && LeftToTheCard(picture, look))
      look.Width = picture.Width(), look.Height = picture.Height();
  }

  if (auto* known = find(picture, look); !mixes_for_free_ && alpha < 255 && !(known && known->solid_)) {
    PictureLook faded = look;
    faded.Tint.A = static_cast<std::uint8_t>(look.Tint.A * alpha / 255);
    Wish wish = want(picture, faded);
    if (wish.Ready) return {&wish.Entry, {}};
    if (wish.Repeated && make(wish.Entry)) {
      dropOtherFades(wish.Entry);
      return {&wish.Entry, {}};
    }
  }

  Wish wish = want(picture, look);
  if (wish.Ready) return {&wish.Entry, mix};
  if (((!wish.Repeated && !Exact) || BytesOf(look) > kLargest) && !every_size)
    if (auto* other = standIn(picture, look)) return {other, mix};
  if (make(wish.Entry)) return {&wish.Entry, mix};
  return {standIn(picture, look), mix};
}

FinishedPicture* PictureCache::find(const Picture& picture, const PictureLook& look) const {
  auto& all = picture.finished_;
  auto place =
      std::ranges::find_if(all, [&](auto& each) { return &each->cache_ == this && each->Look == look; });
  return place == all.end() ? nullptr : place->get();
}

PictureCache::Wish PictureCache::want(const Picture& picture, const PictureLook& look) {
  FinishedPicture* found = find(picture, look);
  if (!found) {
    auto& all = picture.finished_;
    std::erase_if(all, [&](auto& each) { return !each->Texture && each->wanted_ < frame_ - 1; });
    found = all.emplace_back(std::make_unique<FinishedPicture>(*this, picture, look)).get();
    found->first_wanted_ = frame_;
  }
  FinishedPicture& entry = *found;
  entry.Leave();
  entry.Join(by_use_);
  bool same = std::exchange(entry.wanted_of_, picture.Version()) == picture.Version();
  if (!same && entry.first_wanted_ != frame_) entry.changed_ = frame_;
  bool repeated = std::exchange(entry.wanted_, frame_) >= frame_ - 1 && frame_ - entry.changed_ > kFilmFrames;
  return {entry, entry.Texture && entry.made_of_ == picture.Version(), same && repeated};
}

// The largest finished one that differs in size only. Of a picture whose pixels change all the time, a plain
// copy; of one that a worker is about to make ready, what was seen of it last.
FinishedPicture* PictureCache::standIn(const Picture& picture, const PictureLook& look) {
  FinishedPicture *best = nullptr, *last = nullptr;
  bool changed = false;
  for (auto& each : picture.finished_) {
    if (!each->Texture || &each->cache_ != this) continue;
    changed |= each->made_of_ != picture.Version();
    bool as_round = std::abs(each->Look.Radius * look.Width / each->Look.Width - look.Radius) < 1.5f;
    bool fits = each->made_of_ == picture.Version() && SizeApart(each->Look, look) && as_round;
    if (fits && (!best || each->Look.Width > best->Look.Width)) best = each.get();
    if (!last || each->wanted_ > last->wanted_) last = each.get();
  }
  if (!best && picture.IsPacked()) best = last;
  if (best) best->wanted_ = frame_;
  if (best || !(changed || BytesOf(look) > kLargest)) return best;

  PictureLook plain = look;
  plain.Width = picture.Width();
  plain.Height = picture.Height();
  plain.Radius *= static_cast<float>(plain.Width) / look.Width;
  FinishedPicture& copy = want(picture, plain).Entry;
  return make(copy) ? &copy : nullptr;
}

bool PictureCache::make(FinishedPicture& entry) {
  const Picture& picture = entry.owner_;
  if (!picture.IsPacked() || changesItsLook(entry)) {
    entry.coming_ = nullptr;
    ShownAsIs(picture, entry.Look) ? show(entry, PixelView(picture))
                                   : show(entry, FinishPicture(picture, entry.Look));
    return true;
  }

  // While it grows, the size that is on its way will do.
  for (auto& other : picture.finished_)
    if (!Exact && !entry.coming_ && other->coming_ && &other->cache_ == this &&
        SizeApart(other->Look, entry.Look)) {
      other->wanted_ = frame_;
      make(*other);
      return false;
    }

  bool ready = entry.coming_ && *entry.coming_;
  int pixels = picture.Width() * picture.Height() + entry.Look.Width * entry.Look.Height;
  if (!ready && (Exact || (!entry.coming_ && made_now_ + pixels <= kMadeAtOnce))) {
    made_now_ += pixels;
    entry.coming_ = std::make_shared<std::shared_ptr<UnpackedPicture>>(
        std::make_shared<UnpackedPicture>(Unpack(picture.Unpacking(), entry.Look)));
  } else if (!entry.coming_) {
    entry.coming_ = std::make_shared<std::shared_ptr<UnpackedPicture>>();
    UnpackAside(picture.Unpacking(), entry.Look, entry.coming_);
  }
  if (!*entry.coming_) return false;
  auto unpacked = std::exchange(entry.coming_, nullptr);
  auto& [whole, finished, error] = **unpacked;
  if (!error.empty()) LogError("picture {}: {}", picture.Name, error);
  show(entry, whole ? PixelView(*whole) : PixelView(finished));
  return true;
}

// Then its pixels have to be at hand.
bool PictureCache::changesItsLook(const FinishedPicture& entry) const {
  return std::ranges::any_of(entry.owner_.finished_, [&](auto& each) {
    return each->first_wanted_ == frame_ - 1 && each->wanted_ == frame_ - 1 &&
           !SizeApart(each->Look, entry.Look);
  });
}

void PictureCache::show(FinishedPicture& entry, const PixelView& pixels) {
  entry.Parts = Split(pixels);
  bool solid = !mixes_for_free_ && entry.Opaque();  // SDL copies and fades those several times as fast
  if (entry.Texture && solid != entry.solid_)
    dropped_.push_back(std::exchange(entry.Texture, nullptr));
  else if (!entry.Texture)
    bytes_ += BytesOf(entry.Look);
  entry.solid_ = solid;
  if (!entry.Texture) {
    entry.Texture =
        SDL_CreateTexture(renderer_, solid ? SDL_PIXELFORMAT_RGB888 : SDL_PIXELFORMAT_ARGB8888,
                          mixes_for_free_ ? SDL_TEXTUREACCESS_STATIC : SDL_TEXTUREACCESS_STREAMING,
                          pixels.Width, pixels.Height);
    if (!entry.Texture) throw std::runtime_error(fmt::format("no memory for a picture: {}", SDL_GetError()));
    SDL_SetTextureScaleMode(entry.Texture, SDL_ScaleModeLinear);
  }
  SDL_UpdateTexture(entry.Texture, nullptr, pixels.Argb, pixels.Stride * 4);
  entry.Id = ++made_;
  entry.made_of_ = entry.owner_.Version();
  while (bytes_ > most_bytes_ && oldest().wanted_ != frame_) drop(oldest());
}

void PictureCache::drop(FinishedPicture& entry) {
  std::erase_if(entry.owner_.finished_, [&](auto& each) { return each.get() == &entry; });
}

// What pulses would leave a texture at each of its turns.
void PictureCache::dropOtherFades(const FinishedPicture& shown) {
  std::erase_if(shown.owner_.finished_, [&](auto& each) {
    PictureLook look = each->Look;
    bool faded = std::exchange(look.Tint.A, shown.Look.Tint.A) != 255;
    return each.get() != &shown && faded && look == shown.Look && each->wanted_ < frame_ - 1;
  });
}

// What was wanted in a single frame won't come back: a picture that grows, a copy for a screenshot.
void PictureCache::dropUnseen() {
  for (Link* at = by_use_.previous; at != &by_use_;) {
    auto& entry = static_cast<FinishedPicture&>(*at);
    at = at->previous;
    if (entry.wanted_ < frame_ - 1) break;
    if (entry.wanted_ == frame_ - 1 && entry.first_wanted_ == frame_ - 1) drop(entry);
  }
  while (!by_use_.Alone() && oldest().wanted_ < frame_ - kUnseenFrames) drop(oldest());
}

void PictureCache::NextFrame() {
  dropUnseen();
  ++frame_;
  made_now_ = 0;
  for (SDL_Texture* texture : dropped_) SDL_DestroyTexture(texture);
  dropped_.clear();
}

}  // namespace citywalk
