#include "app/example/example_gui.hpp"

#include "app/example/example_note_gui.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/stage/node_copy.hpp"
#include "host/stage/node_ref.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(ExampleGui);
HOST_COMPONENT(ExampleRow);

void ExampleRow::Fill(SharedNote given) {
  filling_.End();
  note_ = std::move(given);
  title->SetText(note_->note_name);
  note->SetText(fmt::format("{} · {}", note_->days_num, note_->partner));
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(filling_, note_->note_picture, picture, cachedTextures_, 426);
}

void ExampleGui::Init() {
  BaseGui::Init();
  OnClick("Back", {this, [this] { GuiManager::Instance->Close(this); }});
  auto& refs = *Get<NodeRef>();
  search->onValueChanged.Add(this, &ExampleGui::show);
  day_ = refs["Day"]->Get<Toggle>();
  long_ = refs["Long"]->Get<Toggle>();
  for (const char* kind : {"All", "Day", "Long"})
    refs[kind]->Get<Toggle>()->onValueChanged.Add(this, &ExampleGui::show);
}

Task<> ExampleGui::OnInitDataStart(Scope& opening) {
  RestParameters first_page = {{"start_index", "0"}, {"get_count", "20"}};
  auto answer = co_await RestService::Instance->HttpGet<std::vector<SharedNote>>(
      "/travel/get-travel-notes", {.Parameters = first_page, .New = false});
  if (!answer || !answer->status) throw std::runtime_error("no travel notes");  // the page closes again
  notes_ = answer->data.value_or(std::vector<SharedNote>());
  show();
  co_await BaseGui::OnInitDataStart(opening);
}

bool ExampleGui::fits(const TravelNoteResutlDto& note) const {
  bool one_day = note.days_num.starts_with("1 ");
  if (day_->IsOn() && !one_day) return false;
  if (long_->IsOn() && one_day) return false;
  return note.note_name.find(search->Text()) != std::string::npos;
}

void ExampleGui::show() {
  int shown = 0;
  for (auto& note : notes_) {
    if (!fits(*note)) continue;
    if (++shown >= rows->ChildCount()) {  // the first child is the template
      Node& made = rows->Add(Copy(*row));
      EventTriggerListener::Get(made).OnClick.Add(this, [](Node* tapped) {
        GuiManager::Instance->Open<ExampleNoteGui>({tapped->Get<ExampleRow>()->Note()});
      });
    }
    Node& used = *rows->Child(shown);
    used.SetActive(true);
    used.Get<ExampleRow>()->Fill(note);
  }
  for (int i = shown + 1; i < rows->ChildCount(); ++i) rows->Child(i)->SetActive(false);
  empty->SetActive(shown == 0);
}

}  // namespace citywalk
