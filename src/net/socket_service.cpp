#include "net/socket_service.hpp"

#include "framework/developer/debugger.hpp"
#include "framework/kernel/account.hpp"
#include "framework/kernel/timer_manager.hpp"
#include "host/base/log.hpp"
#include "net/url_helper.hpp"

namespace citywalk {
HOST_COMPONENT(SocketService);

namespace {

constexpr float kRetrySeconds = 10;
constexpr int kRetries = 10;

}  // namespace

// Connecting

void SocketService::Connect() { Connect(UrlHelper::GetSocketIp(), UrlHelper::GetSocketPort()); }

void SocketService::Connect(const std::string& ipString, int port) {
  ipString_ = ipString;
  port_ = port;
  tryWebSocket();
}

void SocketService::tryWebSocket() {
  std::string token = account().Token();
  if (token.empty()) return Debugger::LogWarning("尚未登录不能连接发送Socket！");
  open("");
}

void SocketService::ReConnectWebSocket(int joinRoom) { open(fmt::format("&join_room={}", joinRoom)); }

// Closes the connection that it replaces, so that no frame arrives twice.
void SocketService::open(const std::string& room) {
  std::string address =
      UrlHelper::NamesScheme(ipString_) ? ipString_ : fmt::format("ws://{}:{}", ipString_, port_);
  ws_ = std::make_unique<WebSocket>(
      fmt::format("{}?token={}{}", address, UrlHelper::Escaped(account().Token()), room));
  ws_->Opened = {this, &SocketService::onOpen};
  ws_->Received = {this, &SocketService::onMessage};
  ws_->Failed = {this, &SocketService::onError};
}

void SocketService::onOpen() {
  bConnected_ = true;
  removeTimer();
}

bool SocketService::IsOpen() const { return ws_ && ws_->State() == WebSocket::State::Open; }
bool SocketService::HasEnded() const { return !ws_ || ws_->State() >= WebSocket::State::Closing; }

void SocketService::Close() {
  removeTimer();
  if (ws_) ws_->Close();
}

void SocketService::end() {
  removeTimer();
  ws_.reset();
}

// Frames

void SocketService::Send(const SocketDataDto& frame) { Send(ToJson(frame)); }

void SocketService::Send(const std::string& text) {
  if (IsOpen()) ws_->Send(text);
}

void SocketService::onMessage(std::string text) {
  if (IsOpen()) Guard("a frame from the server", [&] { onReceive(text); });
}

// Trying again

void SocketService::onError(std::string reason) {
  Debugger::LogWarning("the socket failed: {}", reason);
  if (needTry_) reConnect();
}

void SocketService::reConnect() {
  removeTimer();
  timer_ = TimerManager::Instance().BorrowTimer(kRetrySeconds, kRetries);
  timer_->onTimer = {this, &SocketService::tryWebSocket};
  timer_->Play();
}

void SocketService::removeTimer() { TimerManager::GiveBack(timer_); }

}  // namespace citywalk
