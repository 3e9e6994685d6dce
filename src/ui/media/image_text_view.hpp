#pragma once
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// A row of an article: a paragraph, a title or a picture, which a tap opens.
class ImageTextItem : public Component, public PointerHandler {
 public:
  bool IsTitle = false, IsText = false, IsImage = false;
  Callback<> ClickAction;

  Ref<Label> Text;
  Ref<citywalk::Image> Image;
  FIELDS(ImageTextItem, Component, Text, Image)

  void OnPointerClick(const PointerEvent&) override {
    if (IsImage) ClickAction();
  }
};

// An article, written in a JSON file as a list "Content" of rows: "Text=…", with <center>…</center> for a
// title, or "Image=…" with the picture's path on the resource server.
//
//   bool shown = co_await article->Load("notes/one_day.json", true, false, true);
class ImageTextView : public Component {
 public:
  Task<bool> Load(std::string jsonName, bool reLoad, bool isLocal, bool resetPos);
  void DrawView(const std::string& jsonName);
  // For a page that is in view already: until the article is there, `note` says in its place that it comes,
  // or that it doesn't.
  Task<bool> Show(Scope& showing, std::string jsonName, bool isLocal, Ref<ListNote> note);

  Callback<glm::vec2> ResetCallback;  // after each row: the content's size

  Ref<ItemList> Items;
  int ItemWidth = 622;
  Ref<Node> MainContent;
  FIELDS(ImageTextView, Component, Items, ItemWidth, MainContent)

  void OnDestroy() override { viewData_.clear(); }

 private:
  using Rows = std::vector<std::string>;
  void draw(const std::string& entry, Node& row, Scope& filling);
  void drawText(ImageTextItem& item, std::string text);
  Task<> drawImage(Ref<ImageTextItem> item, std::string path, Scope& filling);
  void tellSize();

  std::map<std::string, Rows> viewData_;
  int loads_ = 0;  // only the latest shows its article
};

}  // namespace citywalk
