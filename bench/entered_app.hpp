/*
 * Runs the app and its back end in one process, so that a benchmark can step it frame by frame.
 * StartedApp creates a Backend, has the host's requests served by it and then starts the app with
 * the server's address; from there the caller moves it on with Run or Frame. EnteredApp goes
 * further, through the login to the map. The app relies on global state such as Core::Start, which
 * end() clears before a restart and on destruction.
 */
#pragma once
#include "app/account/login_ctrl.hpp"
#include "app/start/start.hpp"
#include "backend/backend.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/journey/sight.hpp"

namespace citywalk {

// The value that so large a share of them doesn't exceed.
inline double Share(std::vector<double> values, double share) {
  // The position is cut to a whole number: of 10 values a share of 0.99 gives 9 * 0.99 = 8.91, so
  // the ninth smallest, and a share of 1 gives the largest. At least one value is needed.
  auto at = values.begin() + static_cast<std::ptrdiff_t>(static_cast<double>(values.size() - 1) * share);
  std::ranges::nth_element(values, at);
  return *at;
}

// The whole app in this process with its sample back end, from its start on.
class StartedApp {
 public:
  explicit StartedApp(void (*prepare)(Host& phone) = nullptr, std::filesystem::path data = "backend/data") {
    if (prepare) prepare(Stage);
    Stage.Screen.Open({});
    Server = std::make_unique<Backend>(
        BackendOptions{.Data = std::move(data),
                       .State = Folder / "state",
                       .Files = {Folder / "files", Packed / "server/resources", Packed / "server"}},
        Stage.Clock);
    Stage.Arrivals.Serve(*Server);
    Stage.Arrivals.StandStill = true;
    Stage.AssetsFolder = Packed / "app";
    Stage.DataFolder = Folder / "phone";
    // Has to come before StartApp, so that it already holds for the app's first requests.
    Server->Faults.Order(R"(/index/version set {"is_secret":false})");
    StartApp(Server->Url());
  }
  ~StartedApp() {
    end();
    std::filesystem::remove_all(Folder);
  }
  void StartAgain() {
    end();
    StartApp(Server->Url());
  }

  void Run(double seconds) {
    // A part of a frame counts as a whole one: Run(0.01) gives 0.6 and still makes one frame.
    for (int i = 0; i < seconds * 60; ++i) Stage.Frame(1 / 60.0);
  }
  double Frame() {  // its milliseconds
    auto start = std::chrono::steady_clock::now();
    Stage.Frame(1 / 60.0);
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
  }
  static bool Tap(const char* name) {
    Node* button = sight::Find(name);
    if (button) EventTriggerListener::Get(*button).OnClick(button);
    return button;
  }

  std::filesystem::path Packed = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "packed";
  std::filesystem::path Folder =
      std::filesystem::temp_directory_path() / fmt::format("citywalk-bench-{}", getpid());
  // Declared before Server, so that the clock handed to the Backend outlives it.
  Host Stage;
  std::unique_ptr<Backend> Server;

 private:
  void end() {
    while (Node* node = Stage.Root.Child(0)) node->DestroyNow();
    Core::Start = {};
  }
};

// Somebody has logged in and looks at the map.
class EnteredApp : public StartedApp {
 public:
  explicit EnteredApp(void (*prepare)(Host& phone) = nullptr, std::filesystem::path data = "backend/data")
      : StartedApp(prepare, std::move(data)) {
    Run(5);
    LoginCtrl::Instance().SetIsAgree(true);
    Tap("Login");
    Run(8);
    GuiManager::Instance->Close("ActivityShowGui");  // the gift for new users
    Run(0.5);
  }
};

}  // namespace citywalk
