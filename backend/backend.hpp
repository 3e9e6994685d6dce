#pragma once
#include <filesystem>
#include <memory>

#include "backend/faults.hpp"
#include "host/base/clock.hpp"
#include "host/tasks/arrivals.hpp"

namespace citywalk {

namespace backend {
class Server;
}

struct BackendOptions {
  std::filesystem::path Data;                // what it knows: JSON files for people to edit
  std::filesystem::path State;               // what requests have made of it
  std::vector<std::filesystem::path> Files;  // pictures, bundles, pages; the first folder that has one counts
  unsigned short Port = 0;                   // 0: the system chooses one
  unsigned Seed = 1;
};

// The sample back end: both APIs, the resource and the asset server and the WebSocket channel, all on one
// port of the loopback. In the app `host().Arrivals.Serve(backend)` lets the frame loop run it.
class Backend final : public InnerServer {
 public:
  Backend(BackendOptions options, const Clock& clock);
  ~Backend() override;

  std::string Authority() const override;
  std::string Url() const { return "http://" + Authority(); }
  backend::Faults Faults;
  double BytesPerSecond = 0;           // for all large replies together; 0: no limit
  void Push(const std::string& text);  // a frame to every open socket

  bool Poll() override;
  void Run(double seconds);  // for a program of its own: waits for requests

  // For the clients in this process
  bool Away(std::string_view path) override { return Faults.TakeAway(path); }
  void Expect(long request) override;
  void Forget(long request) override;
  Traffic Seen(long request) const override;

 private:
  std::unique_ptr<backend::Server> server_;
};

}  // namespace citywalk
