#include "backend/backend.hpp"

#include "backend/server.hpp"

namespace citywalk {

Backend::Backend(BackendOptions options, const Clock& clock)
    : server_(std::make_unique<backend::Server>(std::move(options), clock, *this)) {}
Backend::~Backend() = default;

std::string Backend::Authority() const { return fmt::format("127.0.0.1:{}", server_->Port()); }
void Backend::Push(const std::string& text) { server_->Push(text); }
bool Backend::Poll() { return server_->Poll(); }
void Backend::Run(double seconds) { server_->Run(seconds); }

void Backend::Expect(long request) {
  server_->Expected.insert(request);
  server_->Traffic[request] = {};
}
void Backend::Forget(long request) {
  server_->Expected.erase(request);
  server_->Dropped.erase(request);
  server_->Traffic.erase(request);
}
InnerServer::Traffic Backend::Seen(long request) const {
  auto known = server_->Traffic.find(request);
  return known == server_->Traffic.end() ? Traffic() : known->second;
}

}  // namespace citywalk
