#include "app/guide/audio/panel_zi_mu.hpp"

#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(PanelZiMu);

void PanelZiMu::OnCreate() {
  Instance = this;
  node().SetActive(false);
}

void PanelZiMu::StartSrt() {
  node().SetActive(true);
  lines_ = ReadCaptions(srt);
  fSrt_ = 0;
  show(0);
}

void PanelZiMu::OnUpdate() {
  fSrt_ += host().Clock.Step();
  if (curLine_ + 1 < lines_.size() && fSrt_ > lines_[curLine_].End) show(curLine_ + 1);
}

void PanelZiMu::show(size_t line) {
  curLine_ = line;
  text->SetText(line < lines_.size() ? lines_[line].Text : "");
}

}  // namespace citywalk
