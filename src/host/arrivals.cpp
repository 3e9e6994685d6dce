#include "host/arrivals.hpp"

#include <thread>

#include "host/log.hpp"

namespace citywalk {

void Arrivals::Serve(LocalServer& server) {
  Add(server);
  server_ = server;
}

LocalServer* Arrivals::ServerAt(std::string_view address) const {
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

void Arrivals::Wait() {
  using Time = std::chrono::steady_clock;
  auto start = Time::now();
  for (int round = 0; poll() && StandStill; ++round) {
    if (round > 100) std::this_thread::sleep_for(std::chrono::microseconds(50));
    if (Time::now() - start < std::chrono::seconds(10)) continue;
    LogError("no answer for 10 seconds: from now on time doesn't wait for answers");
    StandStill = false;
  }
}

void Arrivals::Receive() {
  Wait();
  // Whoever is told may add and end others.
  Link round;
  round.Take(all_);
  while (!round.Alone()) {
    auto& outside = static_cast<Outside&>(*round.next);
    outside.Join(all_);
    outside.Deliver();
  }
}

}  // namespace citywalk
