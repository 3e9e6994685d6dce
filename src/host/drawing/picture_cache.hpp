#pragma once
#include <SDL2/SDL_render.h>

#include "host/base/chain.hpp"
#include "host/drawing/picture_look.hpp"

namespace citywalk {

class PictureCache;

// A picture as a texture in its final look, with the parts told apart that can be copied without mixing.
struct FinishedPicture : Link {
  struct Part {
    SDL_Rect Area;
    bool Opaque;
  };

  FinishedPicture(PictureCache& cache, const Picture& picture, const PictureLook& look)
      : Look(look), cache_(cache), owner_(picture) {}
  ~FinishedPicture();

  const PictureLook Look;
  SDL_Texture* Texture = nullptr;
  std::uint64_t Id = 0;  // another one for other pixels
  std::vector<Part> Parts;

 private:
  friend class PictureCache;
  PictureCache& cache_;
  const Picture& owner_;
  int made_of_ = 0, wanted_of_ = 0;  // versions of the picture
  long wanted_ = -1;                 // the last frame that did
};

// Makes finished pictures and keeps them while their picture lives and the memory lasts.
class PictureCache {
 public:
  PictureCache(SDL_Renderer* renderer, bool mixes_for_free, std::size_t most_bytes);
  ~PictureCache();

  // What to draw now. While a picture grows, fades or plays this is another look of it, to be stretched and
  // mixed.
  struct Choice {
    const FinishedPicture* Picture;
    Color Mix;
  };
  Choice Choose(const Picture& picture, PictureLook look, std::uint8_t alpha = 255);
  bool Exact = false;  // no other looks for now
  void NextFrame();    // what was chosen before may go from now on
  std::size_t Bytes() const { return bytes_; }

 private:
  friend struct FinishedPicture;
  struct Wish {
    FinishedPicture& Entry;
    bool Ready, Repeated;
  };
  Wish want(const Picture& picture, const PictureLook& look);
  FinishedPicture* standIn(const Picture& picture, const PictureLook& look);
  FinishedPicture& make(FinishedPicture& entry);
  void dropOldest();

  SDL_Renderer* renderer_;
  bool mixes_for_free_;
  std::size_t most_bytes_, bytes_ = 0;
  long frame_ = 1;
  std::uint64_t made_ = 0;
  Link by_use_;
  std::vector<SDL_Texture*> dropped_;
};

}  // namespace citywalk
