#include "app/example/example_gui.hpp"

#include "app/common/common_service.hpp"
#include "app/example/example_note_gui.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(ExampleGui);
HOST_COMPONENT(ExampleRow);

void ExampleRow::Show(const SharedNote& note, Scope& filling) {
  title->SetText(note->note_name);
  facts->SetText(fmt::format("{} · {}", note->days_num, note->partner));
  cachedTextures_.Show(filling, note->note_picture, picture, 426);
  OnRowTap(*this, node(), [note] { GuiManager::Instance->Open<ExampleNoteGui>({note}); });
}

void ExampleGui::Init() {
  BaseGui::Init();
  search->onValueChanged.Add(this, &ExampleGui::show);
  for (auto& kind : {all, day, longer}) kind->onValueChanged.Add(this, &ExampleGui::show);
}

Task<> ExampleGui::OnInitDataStart(Scope& opening) {
  notes_ = co_await CommonService::Instance->GetTravelNoteSum(0, 20);
  show();
  co_await BaseGui::OnInitDataStart(opening);
}

bool ExampleGui::fits(const SharedNote& note) const {
  bool one_day = note->days_num.starts_with("1 ");
  if (day->IsOn() && !one_day) return false;
  if (longer->IsOn() && one_day) return false;
  return note->note_name.find(search->Text()) != std::string::npos;
}

void ExampleGui::show() {
  std::vector<SharedNote> shown;
  if (notes_)
    std::ranges::copy_if(*notes_, std::back_inserter(shown), [this](auto& note) { return fits(note); });
  notes->Fill(shown, &ExampleRow::Show);
  empty->Show(shown, notes_.has_value());
}

}  // namespace citywalk
