#include "host/tasks/arrivals.hpp"

#include <thread>

#include "host/base/log.hpp"

namespace citywalk {

void Arrivals::Serve(InnerServer& server) {
  Add(server);
  server_ = server;
}

InnerServer* Arrivals::ServerAt(std::string_view address) const {
  auto host = address.find("://");
  if (!server_ || host == address.npos) return nullptr;
  address = address.substr(host + 3);
  return address.substr(0, address.find_first_of("/?")) == server_->Authority() ? server_.Get() : nullptr;
}

bool Arrivals::poll() {
  bool under_way = false;
  for (Link* at = all_.next; at != &all_; at = at->next) under_way |= static_cast<Outside*>(at)->Poll();
  return under_way;
}

// Client and server of one process need several turns for a reply, which shall not take as many frames.
void Arrivals::Wait() {
  using namespace std::chrono;
  auto start = steady_clock::now();
  for (int turn = 0; poll(); ++turn) {
    auto waited = steady_clock::now() - start;
    if (!StandStill && (!server_ || waited > milliseconds(2))) return;
    if (turn > 100) std::this_thread::sleep_for(microseconds(50));
    if (waited < seconds(60)) continue;  // the machine may be busy
    LogError("no answer for a minute: from now on time doesn't wait for answers");
    StandStill = false;
  }
}

// Whoever is told may add and end others, so each step begins at the front again.
void Arrivals::Receive() {
  Wait();
  ++round_;
  for (Link* at = all_.next; at != &all_;) {
    auto& outside = static_cast<Outside&>(*at);
    bool told = std::exchange(outside.told_, round_) == round_;
    if (!told) outside.Deliver();
    at = told ? at->next : all_.next;
  }
}

}  // namespace citywalk
