#pragma once
#include <filesystem>

#include "host/drawing/image.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Small operations on pictures, texts and the node tree. Absent controls are ignored.
class EngineUtils {
 public:
  // Pictures in their controls
  static void ChangeImageSprite(Image* image, SharedPicture texture);
  static void ChangeRawImageSprite(RawImage* image, SharedPicture texture, bool nativeSize = false);
  // Fills the width of `showSize` with an upright picture and its height with any other
  static void ResetImageSizeByshowSize(Image* image, glm::vec2 showSize);
  static void ResetRawImageSizeByshowSize(RawImage* image, glm::vec2 showSize);
  using Numbers = std::map<std::string, float>;
  static void SetMaterialFloat(Graphic* control, const Numbers& numbers, bool newMaterial = false);

  // Pixels; the cuts change the picture that they are given
  static SharedPicture ScaleTexture(const Picture& texture, int width, int height);
  static SharedPicture CutCircle(SharedPicture texture, float radius);
  static SharedPicture CutButton(SharedPicture texture, float height);  // the rows up to this one, from below
  static SharedPicture TextureToTexture2D(const Picture& texture);

  // Texts
  static glm::vec3 GetPosAtText(const Label& text, int index);  // of a character's middle; the first is 1
  static bool CheckIDCard18(std::string_view text);  // the check character of a resident's id number
  static std::optional<glm::vec2> ToVector2(std::string_view text);  // "1.5,2"
  static glm::vec3 ToVector3(std::string_view text);  // the same with z = 0; what is missing is 0

  // Nodes
  static bool IsPointerOverUIObject(glm::vec2 position);  // more than the four that lie there anyway
  static void SetLayer(Node& node, int layer);
  static void SetVisible(Node* node, bool visible);
  static void SetParentStayLocal(Node& transform, Node& parent);
  static void RotateTowardCamera(Node& node, const Node* arCamera);
  using Nodes = std::map<std::string, Ref<Node>>;
  static Nodes GetAllChilds(const Node& node, int depth);
  static void SearchAllChilds(const Node& transform, Nodes& found, int depth);

  // Folders, the first without a closing "/"
  static std::string GetStreamingAssetsPath();  // what the app was delivered with
  static std::string GetStreamingPath_for_LoadFromFile();
  static std::string GetPersistentPath();
  static std::string GetPersistentPath_for_www();
  static std::string PathForFile(const std::string& name);
};

}  // namespace citywalk
