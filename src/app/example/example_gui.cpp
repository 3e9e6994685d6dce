#include "app/example/example_gui.hpp"

#include "app/example/example_note_gui.hpp"
#include "framework/gui_manager.hpp"
#include "host/files.hpp"
#include "host/host.hpp"
#include "host/http.hpp"
#include "host/json.hpp"
#include "host/node_copy.hpp"
#include "host/node_ref.hpp"
#include "net/url_helper.hpp"
#include "ui/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(ExampleGui);
HOST_COMPONENT(ExampleRow);

namespace {

struct NotesReply {
  bool status = false;
  std::vector<SharedNote> data;
};
BOOST_DESCRIBE_STRUCT(NotesReply, (), (status, data))

}  // namespace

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
  auto& refs = *Get<NodeRef>();
  EventTriggerListener::Get(*refs["Back"]).OnClick.Add(this, [this](Node*) { GuiManager::Instance->Close(this); });
  search->onValueChanged.Add(this, &ExampleGui::show);
  day_ = refs["Day"]->Get<Toggle>();
  long_ = refs["Long"]->Get<Toggle>();
  for (const char* kind : {"All", "Day", "Long"}) refs[kind]->Get<Toggle>()->onValueChanged.Add(this, &ExampleGui::show);
}

Task<> ExampleGui::OnInitDataStart(Scope& opening) {
  std::string address = UrlHelper::SeverUrl() + "/travel/get-travel-notes?start_index=0&get_count=20";
  HttpReply reply = co_await host().Http.Send({.Address = address});
  auto answer = FromJson<NotesReply>(reply.Body);
  if (!reply.Ok() || !answer || !answer->status) throw std::runtime_error("no travel notes");
  notes_ = answer->data;
  show();
  co_await BaseGui::OnInitDataStart(opening);
}

bool ExampleGui::fits(const ExampleNoteDto& note) const {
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
