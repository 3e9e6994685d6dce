#include "host/input/clipboard.hpp"

#include <SDL2/SDL.h>

namespace citywalk {
namespace {
std::string own;
}

std::string ClipboardText() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return own;
  char* text = SDL_GetClipboardText();
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void SetClipboardText(const std::string& text) {
  own = text;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

}  // namespace citywalk
