#pragma once
#include "../backend/fixture.hpp"
#include "framework/kernel/core.hpp"
#include "net/rest_service.hpp"
#include "net/url_helper.hpp"

namespace citywalk {

// The app's kernel with the services that a test names, against the sample back end.
class KernelTest : public BackendTest {
 protected:
  KernelTest() { Stage.DataFolder = Folder / "phone"; }
  template <class... Services>
  Core& StartKernel() {
    Stage.AssetsFolder = PACKED_FILES "/app";
    Stage.Clock.SetDate(std::chrono::sys_days(std::chrono::year(2026) / 5 / 1));
    UrlHelper::Server = Server->Url();
    Core::Start = {.First = {},
                   .Register = [](Node&) { (Core::Instance->AddService<Services>(), ...); },
                   .ServicesReady = {}};
    Core& core = Stage.Root.Add("Core").Add<Core>();
    Frames(2);
    return core;
  }
  // For a user who is logged in.
  template <class... Services>
  Core& StartKernelAs(const std::string& mobile) {
    LogIn(mobile);
    Core& core = StartKernel<Services...>();
    RestService::Instance->SetTokens(TokenOfOldApi, Token);
    return core;
  }
  ~KernelTest() override { Core::Start = {}; }

  // What a task ends with, within a second.
  template <class T>
  T Wait(Task<T> task) {
    RunFor(1);
    return task.Done() ? task.Value() : T{};
  }
};

}  // namespace citywalk
