#include "host/drawing/screen.hpp"

#include <SDL2/SDL_events.h>
#include <SDL2/SDL_video.h>

#include "host/base/log.hpp"
#include "host/drawing/canvas.hpp"
#include "host/drawing/mask.hpp"
#include "host/host.hpp"

namespace citywalk {
namespace {

constexpr glm::vec2 kCanvas{750, 1334};

void Include(Rect& all, const Rect& one) {
  if (!one.Empty()) all = all.Empty() ? one : Union(all, one);
}

template <class T>
T* Running(const Node& node) {
  for (auto& component : node.Components())
    if (auto* found = dynamic_cast<T*>(component.get()); found && found->Running()) return found;
  return nullptr;
}

}  // namespace

bool SeenGraphic::Holds(glm::vec2 point) const {
  return Graphic && Graphic->Running() && Clip.Contains(point) && Graphic->Holds(ToCanvas.Back(point));
}

Screen::Screen(Node& root) : root_(root) {}
Screen::~Screen() = default;

void Screen::Open(const citywalk::Painter::Setup& setup) {
  painter_ = std::make_unique<citywalk::Painter>(setup);
  fit();
}

void Screen::Take(const SDL_Event& event) {
  if (!painter_) return;
  if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_EXPOSED) painter_->Refresh();
  bool resized = event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED;
  bool lost = event.type == SDL_RENDER_TARGETS_RESET || event.type == SDL_RENDER_DEVICE_RESET;
  if (!resized && !lost) return;
  painter_->Reset();
  fit();
}

void Screen::fit() {
  window_ = {painter_->Width(), painter_->Height()};
  scale_ = std::min(window_.x / kCanvas.x, window_.y / kCanvas.y);
  size_ = {kCanvas.x * scale_, window_.y};
  root_.SetSizeDelta(size_ / scale_);
}

const std::vector<SeenGraphic>& Screen::Seen() {
  if (!root_.Touched()) return seen_;
  measure(root_);
  seen_.clear();
  masks_.clear();
  kept_.clear();
  glm::vec2 canvas = size_ / scale_;
  collect(root_, {.Clip = {canvas * -0.5f, canvas}});
  sort(0);
  return seen_;
}

bool Screen::Hidden() const {
  SDL_Window* window = painter_ ? painter_->Window() : nullptr;
  return window && SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
}

void Screen::Draw(bool exact) {
  Seen();
  if (!painter_ || (!exact && (Hidden() || host().Clock.Frame() % PaintsEach))) return;
  if (!exact && !painter_->OnCard()) keepPictures();
  painter_->Begin(Ground, exact);
  paint({{scale_, 0}, {0, -scale_}, window_ * 0.5f}, exact);
  painter_->End();
}

// The tree's order stays among equals.
void Screen::sort(std::size_t first) {
  if (std::ranges::is_sorted(std::span(seen_).subspan(first), {}, &SeenGraphic::Order)) return;
  std::map<int, std::vector<SeenGraphic>> by_order;
  for (std::size_t i = first; i < seen_.size(); ++i) by_order[seen_[i].Order].push_back(std::move(seen_[i]));
  seen_.resize(first);
  for (auto& [order, some] : by_order) std::ranges::move(some, std::back_inserter(seen_));
}

// Only what was touched is looked at again, and what hangs on a parent of another size.
void Screen::measure(Node& node) {
  if (!node.touched_) return;
  node.touched_ = false;
  Node::Look& look = node.look_;
  std::size_t parts = look.Parts.size();
  bool changed = false;
  bool resized = std::exchange(look.Size, node.size_) != node.size_;
  resized |= std::exchange(look.Pivot, node.pivot_) != node.pivot_;
  look.Area = {};
  look.Parts.clear();
  look.Graphic = Running<Graphic>(node);
  look.Mask = Running<Mask>(node);
  look.Canvas = Running<Canvas>(node);

  for (auto& each : node.children_) {
    Node& child = *each;
    if (!child.live_) continue;
    if (child.touched_ || resized) {
      changed = true;
      measure(child);
      Transform place = Transform::Of(child);
      child.look_.InParent = child.alpha_ <= 0 || place.Flat() ? Rect() : place.Around(child.look_.Area);
    }
    if (child.look_.InParent.Empty()) continue;
    Include(look.Area, child.look_.InParent);
    look.Parts.push_back({&child, child.look_.InParent});
  }
  if (look.Canvas) look.Canvas->touched_ |= changed || parts != look.Parts.size();
  if (look.Mask) look.Area = Intersection(look.Area, node.LocalRect());
  if (look.Graphic) Include(look.Area, look.Graphic->Bounds());
}

void Screen::collect(Node& node, const Place& parent) {
  const Node::Look& look = node.look_;
  Place place = parent;
  place.Alpha *= node.alpha_ * node.control_alpha_;
  if (place.Alpha <= 0) return;
  place.ToCanvas = parent.ToCanvas * Transform::Of(node);
  if (look.Canvas && look.Canvas->overrideSorting) place.Order = look.Canvas->sortingOrder;
  Rect bounds = look.Graphic ? place.ToCanvas.Around(look.Graphic->Bounds()) : Rect();
  bool whole = place.Kept >= 0;  // a kept picture must not change at the window's edge
  if (!bounds.Empty() && (whole || bounds.Overlaps(place.Clip)))
    seen_.push_back(
        {look.Graphic, place.ToCanvas, place.Clip, place.Alpha, place.Order, place.Mask, place.Kept});
  if (look.Mask) enclose(node, place);
  if (place.Clip.Empty()) return;
  if (look.Canvas && look.Canvas->keepsPicture && place.Kept < 0) {
    kept_.push_back({look.Canvas, place});
    place.Kept = static_cast<int>(kept_.size()) - 1;
  }

  bool keeps_orders = look.Canvas && look.Canvas->keepsOrders;
  int order = keeps_orders ? std::exchange(place.Order, 0) : 0;
  std::size_t first = seen_.size();
  Rect window = place.ToCanvas.BackAround(place.Clip);
  for (auto& [child, area] : look.Parts)
    if (place.Kept >= 0 || area.Overlaps(window)) collect(*child, place);
  if (!keeps_orders) return;
  sort(first);
  for (SeenGraphic& seen : std::span(seen_).subspan(first)) seen.Order = order;
}

void Screen::enclose(Node& node, Place& place) {
  Rect window = place.ToCanvas.Around(node.LocalRect());
  place.Clip = Intersection(place.Clip, window);
  float radius = node.look_.Mask->cornerRadius * glm::length(place.ToCanvas.X);
  if (radius <= 0 || place.Clip.Empty()) return;
  masks_.push_back({window, radius, place.Mask});
  place.Mask = static_cast<int>(masks_.size()) - 1;
}

namespace {

PixelBox ToPixels(const Transform& to_pixels, const Rect& area) {
  Rect around = to_pixels.Around(area);
  glm::ivec2 low = glm::floor(around.Min + 0.5f), high = glm::floor(around.Max() + 0.5f);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

// Scales that change stretch the picture; when they rest it is made anew, a few in each frame.
void Screen::keepPictures() {
  std::vector<std::size_t> looks(kept_.size());
  for (const SeenGraphic& seen : seen_)
    if (seen.Kept >= 0 && seen.Graphic) looks[seen.Kept] = looks[seen.Kept] * 31 + seen.Graphic->LookHash();
  float room = 60'000;  // pixels
  for (std::size_t i = 0; i < kept_.size(); ++i) {
    Canvas* canvas = kept_[i].Canvas;
    if (!canvas) continue;
    float scale = glm::length(kept_[i].Where.ToCanvas.X) * scale_;
    bool rests = AlikeScales(scale, std::exchange(canvas->last_scale_, scale));
    bool same = std::exchange(canvas->looks_, looks[i]) == looks[i];
    if (std::exchange(canvas->touched_, false) || !same) {
      canvas->picture_ = nullptr;
    } else if (rests && room > 0 && !(canvas->picture_ && AlikeScales(scale, canvas->scale_))) {
      keepPicture(*canvas, scale);
      room -= canvas->area_.Size.x * canvas->area_.Size.y * scale * scale;
    }
  }
}

namespace {

// What was drawn on black and on white tells how much of the ground it lets through.
SharedPicture WithoutGround(const Picture& on_black, const Picture& on_white) {
  auto picture = std::make_shared<Picture>(on_black.Width(), on_black.Height());
  for (int y = 0; y < picture->Height(); ++y) {
    auto black = on_black.Row(y), white = on_white.Row(y);
    auto row = picture->Row(y);
    for (std::size_t x = 0; x < row.size(); ++x) {
      std::uint32_t through = (white[x] >> 8 & 255) - std::min(white[x] >> 8 & 255, black[x] >> 8 & 255);
      std::uint32_t alpha = 255 - through;
      if (alpha == 0) continue;
      auto whole = [&](int shift) {
        return std::min(((black[x] >> shift & 255) * 255 + alpha / 2) / alpha, 255u) << shift;
      };
      row[x] = alpha << 24 | whole(16) | whole(8) | whole(0);
    }
  }
  return picture;
}

}  // namespace

void Screen::keepPicture(Canvas& canvas, float scale) {
  constexpr float kMostPixels = 4e6f;
  const Node::Look& look = canvas.node().look_;
  Rect all;
  for (auto& [child, area] : look.Parts) Include(all, area);
  glm::vec2 low = glm::floor(all.Min * scale), size = glm::ceil(all.Max() * scale) - low;
  if (size.x * size.y <= 0 || size.x * size.y > kMostPixels) return;
  canvas.area_ = {low / scale, size / scale};
  canvas.scale_ = scale;

  auto all_seen = std::exchange(seen_, {});
  auto all_masks = std::exchange(masks_, {});
  auto all_kept = std::exchange(kept_, {});
  for (auto& [child, area] : look.Parts) collect(*child, {.Clip = canvas.area_});
  sort(0);
  Transform to_pixels{{scale, 0}, {0, -scale}, {-low.x, low.y + size.y}};
  auto on = [&](Color ground) {
    return painter_->Render(int(size.x), int(size.y), ground, [&] { paint(to_pixels, true); });
  };
  canvas.picture_ = WithoutGround(*on({0, 0, 0}), *on({}));
  seen_ = std::move(all_seen);
  masks_ = std::move(all_masks);
  kept_ = std::move(all_kept);
}

void Screen::paint(const Transform& to_pixels, bool exact) {
  int painted = -1;
  for (const SeenGraphic& seen : seen_) {
    Graphic* graphic = seen.Graphic;
    if (!graphic) continue;
    Canvas* canvas = exact || seen.Kept < 0 ? nullptr : kept_[seen.Kept].Canvas.Get();
    if (canvas && canvas->picture_) {
      if (std::exchange(painted, seen.Kept) == seen.Kept) continue;
      const Place& place = kept_[seen.Kept].Where;
      enterMask(place.Mask, to_pixels);
      Brush brush(*painter_, to_pixels * place.ToCanvas, ToPixels(to_pixels, place.Clip), place.Alpha, {});
      brush.Draw(*canvas->picture_, canvas->area_);
      continue;
    }
    enterMask(seen.Mask, to_pixels);
    Brush brush(*painter_, to_pixels * seen.ToCanvas, ToPixels(to_pixels, seen.Clip), seen.Alpha,
                graphic->material ? graphic->material->Read() : Material::Effects());
    Guard(graphic->Type().Name, [&] { graphic->Paint(brush); });
  }
  enterMask(-1, to_pixels);
}

// Closes masks up to one that both are in, then opens those on the way down.
void Screen::enterMask(int mask, const Transform& to_pixels) {
  if (mask == open_mask_) return;
  if (mask < open_mask_) {  // a parent comes before its children
    painter_->EndMask();
    open_mask_ = masks_[open_mask_].Parent;
    return enterMask(mask, to_pixels);
  }
  enterMask(masks_[mask].Parent, to_pixels);
  painter_->BeginMask(ToPixels(to_pixels, masks_[mask].Area), masks_[mask].Radius * glm::length(to_pixels.X));
  open_mask_ = mask;
}

SharedPicture Screen::Capture() { return Capture({{0, 0}, size_}); }

SharedPicture Screen::Capture(const Rect& pixels) {
  if (!painter_) return nullptr;
  host().Settle();
  Draw(true);
  glm::ivec2 low = glm::floor(pixels.Min + 0.5f), size = glm::floor(pixels.Size + 0.5f);
  int left = static_cast<int>((window_.x - size_.x) * 0.5f + 0.5f);
  return painter_->Capture({left + low.x, static_cast<int>(size_.y) - low.y - size.y, size.x, size.y});
}

SharedPicture Screen::Capture(Node& node, int width, int height, Color ground) {
  if (!painter_) return nullptr;
  host().Settle();
  Seen();
  auto all_seen = std::exchange(seen_, {});
  auto all_masks = std::exchange(masks_, {});
  auto all_kept = std::exchange(kept_, {});
  Transform above = node.Parent() ? Transform::ToCanvas(*node.Parent()) : Transform();
  Rect area = (above * Transform::Of(node)).Around(node.LocalRect());
  collect(node, {.ToCanvas = above, .Clip = area});
  glm::vec2 scale = glm::vec2(width, -height) / area.Size;
  Transform to_pixels{{scale.x, 0}, {0, scale.y}, -glm::vec2(area.Min.x, area.Max().y) * scale};
  auto picture = painter_->Render(width, height, ground, [&] { paint(to_pixels, true); });
  seen_ = std::move(all_seen);
  masks_ = std::move(all_masks);
  kept_ = std::move(all_kept);
  return picture;
}

}  // namespace citywalk
