#pragma once
#include <SDL2/SDL.h>

#include <memory>

#include "host/drawing/picture_look.hpp"

namespace citywalk {

// What the painter paints on: pixels in memory, or a texture of the graphics card.
class PainterSurface {
 public:
  // In the window when there is one, on the graphics card when it has one.
  static std::unique_ptr<PainterSurface> Make(SDL_Window* window, int width, int height, bool card);
  virtual ~PainterSurface() = default;

  SDL_Renderer* Renderer() const { return renderer_; }
  int Width() const { return width_; }
  int Height() const { return height_; }
  virtual bool OnCard() const = 0;

  virtual void Fill(const SDL_Rect& area, Color color) = 0;
  // A texture's part, stretched to its place and then turned around the pivot in there.
  struct Turned {
    SDL_Texture* Texture;
    SDL_Rect From, To;
    double Degrees;
    SDL_FPoint Pivot;
    SDL_RendererFlip Flip;
    Color Mix;
  };
  virtual void Copy(const Turned& turned, const SDL_Rect& clip);
  virtual void Read(const SDL_Rect& area, std::uint32_t* to, int stride) = 0;
  virtual void Show() = 0;

  // Remembers what is there, to put it back later: wholly, or as far as a mask lets it through.
  struct Kept {
    SDL_Rect Area{};
    std::vector<std::uint32_t> Pixels;
    std::shared_ptr<SDL_Texture> Texture;
  };
  struct Mask {
    const FinishedPixels& Pixels;  // their alpha counts
    int Left, Top;                 // where the area begins in them
  };
  virtual void Keep(const SDL_Rect& area, Kept& kept) = 0;
  virtual void Restore(const Kept& kept, const Mask* mask = nullptr) = 0;

 protected:
  SDL_Renderer* renderer_ = nullptr;
  int width_ = 0, height_ = 0;
};

}  // namespace citywalk
