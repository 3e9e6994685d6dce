#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// A titled list of pictures of the resource server, in a panel or filling the screen.
//
//   GuiManager::Instance->Open<PuzzleGui>({"灯会", pictures, true});  // title, std::vector<std::string>,
//   full screen
class PuzzleGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void Close() override;

 private:
  Task<> showImage(Ref<Node> row, std::string path, Scope& filling);

  Ref<ItemList> imageList, fullImageList;
  Ref<Label> titleText;
  Ref<Node> DefaultView, FullScreenView;
  Ref<ListNote> empty;
  FIELDS(PuzzleGui, BaseGui, imageList, fullImageList, titleText, DefaultView, FullScreenView, empty)
  bool isFullScreen_ = false;
  size_t lacking_ = 0;  // pictures that couldn't be had
  std::string titleStr_;
  std::vector<std::string> images_;
};

}  // namespace citywalk
