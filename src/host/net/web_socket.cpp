#include "host/net/web_socket.hpp"

#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <deque>

#include "host/host.hpp"

namespace citywalk {
namespace {
namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using asio::ip::tcp;
using Error = beast::error_code;

constexpr double kTimeout = 30;

struct Address {
  explicit Address(std::string_view text) {
    if (!text.starts_with("ws://")) return;
    text.remove_prefix(5);
    auto path = std::min(text.find_first_of("/?"), text.size());
    Authority = text.substr(0, path);
    Path = text.substr(path);
    if (!Path.starts_with('/')) Path.insert(0, "/");
    auto colon = Authority.rfind(':');
    Host = Authority.substr(0, colon);
    Port = colon == Authority.npos ? "80" : Authority.substr(colon + 1);
  }
  std::string Authority, Host, Port, Path;
};

}  // namespace

// Outlives its WebSocket only while it delivers, so its operations may rely on it.
class WebSocket::Connection : public Outside, public std::enable_shared_from_this<Connection> {
 public:
  Connection(WebSocket& owner, const std::string& address);
  ~Connection() override;
  void LeaveOwner();

  enum State State() const { return state_; }
  void Send(std::string text);
  void Close();

  bool Poll() override;
  void Deliver() override;

 private:
  void greet();
  void read();
  void write();
  void end(Error error);
  bool underWay() const;

  WebSocket* owner_;
  Ref<InnerServer> server_;
  long number_ = host().Arrivals.NextNumber(), sent_ = 0, received_ = 0;
  enum State state_ = State::Connecting;  // as the owner has been told
  double since_ = host().Clock.Now();
  bool open_ = false, ended_ = false;  // as it is by now
  std::vector<std::function<void(WebSocket&)>> news_;

  asio::io_context io_;
  tcp::resolver resolver_{io_};
  websocket::stream<tcp::socket> stream_{io_};
  Address address_;
  beast::flat_buffer in_;
  std::deque<std::string> out_;
};

WebSocket::Connection::Connection(WebSocket& owner, const std::string& address)
    : owner_(&owner), server_(host().Arrivals.ServerAt(address)), address_(address) {
  if (server_ && server_->Away("socket")) address_.Port = "1";
  resolver_.async_resolve(address_.Host, address_.Port, [this](Error error, auto places) {
    if (error) return end(error);
    asio::async_connect(stream_.next_layer(), places, [this](Error error, const tcp::endpoint&) {
      if (error) return end(error);
      greet();
    });
  });
}

WebSocket::Connection::~Connection() {
  if (server_) server_->Forget(number_);
}

void WebSocket::Connection::LeaveOwner() {
  owner_ = nullptr;
  Leave();
}

void WebSocket::Connection::greet() {
  Error ignored;
  stream_.next_layer().set_option(tcp::no_delay(true), ignored);
  if (server_)
    stream_.set_option(
        websocket::stream_base::decorator([number = number_](websocket::request_type& request) {
          request.set("Request-Number", std::to_string(number));
        }));
  stream_.async_handshake(address_.Authority, address_.Path, [this](Error error) {
    if (error) return end(error);
    open_ = true;
    news_.push_back([this](WebSocket& socket) {
      if (state_ == State::Connecting) state_ = State::Open;
      socket.Opened();
    });
    read();
  });
}

void WebSocket::Connection::read() {
  stream_.async_read(in_, [this](Error error, size_t) {
    if (error) return end(error);
    ++received_;
    news_.push_back(
        [text = beast::buffers_to_string(in_.data())](WebSocket& socket) { socket.Received(text); });
    in_.clear();
    read();
  });
}

void WebSocket::Connection::Send(std::string text) {
  if (state_ != State::Open || ended_) return;
  if (server_ && server_->Away("socket")) return end(asio::error::network_unreachable);
  ++sent_;
  out_.push_back(std::move(text));
  if (out_.size() == 1) write();
}

void WebSocket::Connection::write() {
  stream_.async_write(asio::buffer(out_.front()), [this](Error error, size_t) {
    if (error) return end(error);
    out_.pop_front();
    if (!out_.empty()) write();
  });
}

void WebSocket::Connection::Close() {
  if (state_ >= State::Closing) return;
  state_ = State::Closing;
  since_ = host().Clock.Now();
  if (!open_) return end(websocket::error::closed);
  if (!ended_) stream_.async_close(websocket::close_code::normal, [this](Error error) { end(error); });
}

// The first operation that fails tells how the connection ended.
void WebSocket::Connection::end(Error error) {
  if (std::exchange(ended_, true)) return;
  bool farewell = error == websocket::error::closed || state_ == State::Closing;
  news_.push_back([this, farewell, error, reason = stream_.reason()](WebSocket& socket) {
    state_ = State::Closed;
    if (farewell)
      socket.Closed(reason.code, std::string(reason.reason.data(), reason.reason.size()));
    else
      socket.Failed(error.message());
  });
  Error ignored;
  resolver_.cancel();
  stream_.next_layer().close(ignored);
}

bool WebSocket::Connection::underWay() const {
  if (ended_) return false;
  if (!open_ || state_ == State::Closing) return true;
  return server_ && server_->Seen(number_) != InnerServer::Traffic{sent_, received_, true};
}

bool WebSocket::Connection::Poll() {
  io_.restart();
  return io_.poll() > 0 || underWay();
}

void WebSocket::Connection::Deliver() {
  auto self = shared_from_this();
  bool waits = state_ == State::Connecting || state_ == State::Closing;
  if (waits && host().Clock.Now() - since_ >= kTimeout - 1e-6) end(asio::error::timed_out);
  for (auto& news : std::exchange(news_, {}))
    if (owner_) news(*owner_);
}

WebSocket::WebSocket(std::string address) : connection_(std::make_shared<Connection>(*this, address)) {
  host().Arrivals.Add(*connection_);
}
WebSocket::~WebSocket() { connection_->LeaveOwner(); }

enum WebSocket::State WebSocket::State() const { return connection_->State(); }
void WebSocket::Send(std::string text) { connection_->Send(std::move(text)); }
void WebSocket::Close() { connection_->Close(); }

void WebSocket::Detach() {
  Opened = {};
  Received = {};
  Closed = {};
  Failed = {};
}

}  // namespace citywalk
