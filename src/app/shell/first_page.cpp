/*
 * Sets up the GUI layers first, then opens the page named in its field.
 */
#include "app/shell/first_page.hpp"

#include "framework/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(FirstPage);

void FirstPage::OnStart() {
  GuiManager::Instance->InitBelongLayerTransforms();
  GuiManager::Instance->Open(page);
}

}  // namespace citywalk
