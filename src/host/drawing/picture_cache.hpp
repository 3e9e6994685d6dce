#pragma once
#include <SDL2/SDL_render.h>

#include "host/base/chain.hpp"
#include "host/drawing/picture_look.hpp"

namespace citywalk {

class PictureCache;

// Pixels that somebody else keeps, first row on top.
struct PixelView {
  PixelView(const FinishedPixels& pixels);
  explicit PixelView(const Picture& picture);

  int Width, Height, Stride;
  const std::uint32_t* Argb;
};

struct UnpackedPicture {
  SharedPicture Whole;  // when it is shown as it is
  FinishedPixels Pixels;
  std::string Error;
};

// A picture as a texture in its final look, with the parts told apart that can be copied without mixing.
struct FinishedPicture : Link {
  struct Part {
    SDL_Rect Area;
    bool Opaque;
  };
  bool Opaque() const { return Parts.size() == 1 && Parts[0].Opaque; }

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
  std::shared_ptr<std::shared_ptr<UnpackedPicture>> coming_;  // from a worker
  bool solid_ = false;                                        // its texture knows no alpha
  int made_of_ = 0, wanted_of_ = 0;                           // versions of the picture
  long first_wanted_ = -1, wanted_ = -1, changed_ = -9;       // frames
};

// Makes finished pictures and keeps them while their picture lives and the memory lasts.
class PictureCache {
 public:
  PictureCache(SDL_Renderer* renderer, bool mixes_for_free, std::size_t most_bytes);
  ~PictureCache();

  // What to draw now. While a picture grows, fades or plays this is another look of it, to be stretched and
  // mixed. A packed one that takes long to make ready comes from the workers; before that there may be none.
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
  FinishedPicture* find(const Picture& picture, const PictureLook& look) const;
  Wish want(const Picture& picture, const PictureLook& look);
  FinishedPicture* standIn(const Picture& picture, const PictureLook& look);
  bool make(FinishedPicture& entry);  // false when it takes a while
  bool changesItsLook(const FinishedPicture& entry) const;
  void show(FinishedPicture& entry, const PixelView& pixels);
  FinishedPicture& oldest() const { return static_cast<FinishedPicture&>(*by_use_.next); }
  void drop(FinishedPicture& entry);
  void dropOtherFades(const FinishedPicture& shown);
  void dropUnseen();

  SDL_Renderer* renderer_;
  bool mixes_for_free_;
  std::size_t most_bytes_, bytes_ = 0;
  long frame_ = 1;
  int made_now_ = 0;  // pixels in this frame
  std::uint64_t made_ = 0;
  Link by_use_;
  std::vector<SDL_Texture*> dropped_;
};

}  // namespace citywalk
