#pragma once
#include "framework/screens/base_component.hpp"
#include "host/controls/input_field.hpp"
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A city, an area or a line to choose.
class CityItem : public Component {
 public:
  void Show(const std::string& name, bool chosen, Callback<> onClick);
  Ref<citywalk::Toggle> DeleteToggle;  // of a line: it goes with the next deletion

 private:
  Ref<Label> NameText;
  Ref<Node> Toggle;  // the mark of what is chosen
  FIELDS(CityItem, Component, NameText, Toggle, DeleteToggle)
};

// The line editor's panel: where one draws, and which line.
class MapLineView : public BaseComponent {
 public:
  void Refresh();  // from the data
  // The panel, or the whole map with a bar that tells what one can do there
  void ExitEditor() { show(*normalView); }
  void Editor() { show(*editorBtn); }
  void Recording() { show(*recordingBar); }

  void Loaded() override;

 private:
  void onClick(Ref<Node> button, Callback<> action);
  void show(const Node& panel);
  void showLines();
  void create();
  void search();

  Ref<Label> curCityName, curScenicName, lineName;
  Ref<ItemList> citys, scenics, lines;
  Ref<Node> normalView, searchView, gpsInputView, editorBtn, recordingBar;
  Ref<InputField> gpsInput, gpsSearchInput;
  Ref<Node> addNewLineBtn, deleteLinesBtn, sureBtn, cancleBtn, openInputBtn, HideLineBtn, OpenSearchViewBtn,
      searchBtn, cancleSearchBtn, recordBtn;
  FIELDS(MapLineView, BaseComponent, curCityName, curScenicName, lineName, citys, scenics, lines, normalView,
         searchView, gpsInputView, editorBtn, recordingBar, gpsInput, gpsSearchInput, addNewLineBtn,
         deleteLinesBtn, sureBtn, cancleBtn, openInputBtn, HideLineBtn, OpenSearchViewBtn, searchBtn,
         cancleSearchBtn, recordBtn)
};

}  // namespace citywalk
