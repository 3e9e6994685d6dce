#include "app/shop/owned/play_to_be_used_gui.hpp"

#include "app/main/main_gui.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(PlayToBeUsedGui);
HOST_COMPONENT(PlayListGui);

void PlayToBeUsedGui::Init() {
  BaseGui::Init();
  AddObserver(NotificationName::Package_RefreshRecord, {this, &PlayToBeUsedGui::refresh});
}

// The page comes into view while the first records load.
Task<> PlayToBeUsedGui::OnInitDataStart(Scope& opening) {
  records->Load();
  co_await BaseGui::OnInitDataStart(opening);
}

void PlayToBeUsedGui::refresh() {
  GuiManager::Instance->Close("PackageCodeGui");
  if (IsOpened) records->Load();
}

void PlayListGui::Init() {
  PlayToBeUsedGui::Init();
  OnClick("BtnClose", {this, &PlayListGui::leave});
  OnClick("Bg", {this, &PlayListGui::leave}, "");
  AddObserver(NotificationName::Line_ClosePanel, {this, &PlayListGui::leave});  // a line opens on the map
}

void PlayListGui::leave() { GuiManager::Instance->Close(this); }

void PlayListGui::Close() {
  BaseGui::Close();
  MainGui::Instance->ResumeUI();
}

}  // namespace citywalk
