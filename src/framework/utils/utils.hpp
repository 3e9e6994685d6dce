#pragma once
#include <fmt/format.h>

#include <array>
#include <map>

#include "host/base/files.hpp"
#include "host/drawing/picture.hpp"
#include "host/stage/node.hpp"
#include "records/scenics.hpp"

namespace citywalk {

class Image;
class Media;
class SoundSource;

// Small operations that screens, services and controllers share.
class Utils {
 public:
  // Nodes and sound channels; absent ones are ignored
  static void SetNodeActive(Node* node, bool active);
  static void DestroyNode(Node* node);
  // The component of the child with this name or path, or the child itself
  template <class T>
  static T* FindAndGetComponent(Node* myTrans, std::string_view n) {
    Node* found = myTrans ? myTrans->Find(n) : nullptr;
    if constexpr (std::is_same_v<T, Node>)
      return found;
    else
      return found ? found->Get<T>() : nullptr;
  }
  using Views = std::map<std::string, Ref<Node>, std::less<>>;
  static void ViewToDict(Views& views, const Node& transform);
  static void ViewShow(const Views& views, std::string_view name);  // and hide all others
  static void ResourcesUnloadUnusedAssets();
  static void SetAudioClip(SoundSource* channel, std::shared_ptr<const Media> clip);

  // Pictures
  // One bit for each of 8 x 8 pixels, from the upper left: brighter than the average
  static void ConvertColorToGray(const Picture& tex, std::array<int, 64>& tarGray);
  static void ScaleTexture(const Picture& source, Picture& target);
  static SharedPicture ByteToTexture2d(std::span<const std::uint8_t> bytes);  // PNG or JPEG
  static Task<> GetTexture2d(Ref<Image> image, Bytes bytes);                  // done when the image shows it

  // Texts and numbers
  template <class Items>
  static std::string ToFormatString(const Items& items) {
    return fmt::format("[{}]", fmt::join(items, ", "));
  }
  static int Clamp(int v, int min, int max);
  static bool IsMobilePhone(std::string_view text);
  static std::string MoreNumber(int number);  // 1234 is "1200+", 123456 is "12w+"
  // Masks the middle of a number that is longer than `starLength`
  static std::string GetStarNo(std::string_view no, int starLength, int topNum, int bottomNum);
  // "x,y" in pixels of a picture as shares of its size, y from below
  static std::string PixToOne(std::string_view text, float w, float h);
  static std::string Encrypt(std::string_view sText, bool uppercase = true);
  static std::string Encrypt(std::span<const std::uint8_t> bytes);
  static std::string ConvertHexStrToBinaryStr(std::string_view text);

  // Floors of an area; 0 when there is no such floor
  static int GetFloorOrderByCityScenis(const CityScenicsDto& area);
  static int GetFloorOrderByFloorId(const CityScenicsDto& area, int floorId);
  static int GetIndexByCityScenics(const CityScenicsDto& area);
  static bool IsInFloorOrderByFloorId(int floorId, const CityScenicsDto& area);
  static std::string GetFloorStr(int v);  // "f1", "b2" of a floor code, as the area bundles are named
  static std::string GetFxName();         // the effects of the current floor
  static std::string AreaModels();        // those of the current area, of its floor if it has several

  // App and device
  static std::string GetApplicationVersion();
  static std::string GetDeviceUid();
  static std::string GetMacAddress();
};

}  // namespace citywalk
