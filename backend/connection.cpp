#include "backend/connection.hpp"

#include <boost/asio/write.hpp>
#include <boost/beast/websocket/rfc6455.hpp>
#include <charconv>

#include "backend/socket.hpp"

namespace citywalk::backend {
namespace http = beast::http;
namespace {

constexpr std::uint64_t kLargestBody = 1 << 20;  // nobody sends more than texts

long NumberOf(const HttpRequest& request) {
  std::string_view text = request["Request-Number"];
  long number = 0;
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number;
}

}  // namespace

void Connection::Read() {
  parser_.emplace();
  parser_->body_limit(kLargestBody);
  waits_since_ = server_.Now();
  http::async_read(socket_, buffer_, *parser_, [self = shared_from_this()](auto error, size_t) {
    if (error) return;
    self->waits_since_ = kWorks;
    self->number_ = NumberOf(self->parser_->get());
    if (beast::websocket::is_upgrade(self->parser_->get()))
      std::make_shared<Socket>(self->server_, std::move(self->socket_), self->parser_->release(),
                               self->number_)
          ->Open();
    else
      self->server_.Arrived(self, self->number_);
  });
}

void Connection::Answer() {
  Reply reply = server_.Answer(parser_->get(), number_);
  if (reply.Finish && !reply.Dropped)
    return server_.Finish(std::move(reply),
                          [self = shared_from_this()](Reply reply) { self->answer(reply); });
  answer(reply);
}

void Connection::answer(const Reply& reply) {
  server_.Note(number_, {1, 0, !reply.Dropped});
  if (reply.Dropped) return close();
  if (reply.Delay == 0) return send(reply);
  server_.Later(reply.Delay, [self = shared_from_this(), reply] { self->send(reply); });
}

void Connection::send(const Reply& reply) {
  ends_ = reply.Cut || !parser_->keep_alive();
  out_ = fmt::format("HTTP/1.1 {} {}\r\nContent-Type: {}\r\nContent-Length: {}\r\nAccept-Ranges: bytes\r\n",
                     reply.Status, std::string_view(http::obsolete_reason(http::status(reply.Status))),
                     reply.Type, reply.Body.size());
  if (!reply.Range.empty()) out_ += "Content-Range: " + reply.Range + "\r\n";
  out_ += ends_ ? "Connection: close\r\n\r\n" : "\r\n";
  head_ = out_.size();
  sent_ = 0;
  if (parser_->get().method() != http::verb::head) out_ += reply.Body;
  if (reply.Cut) out_.resize(head_ + (out_.size() - head_) / 2);
  sendMore();
}

void Connection::sendMore() {
  size_t part = server_.Allow(out_.size() - sent_);
  auto self = shared_from_this();
  if (part == 0) return server_.Later(0, [self] { self->sendMore(); });
  auto goes_on = [self](auto error, size_t) {
    self->waits_since_ = self->server_.Now();
    return asio::transfer_all()(error, 0);
  };
  auto then = [self](auto error, size_t written) {
    if (error) return;
    self->waits_since_ = kWorks;
    self->sent_ += written;
    bool all = self->sent_ == self->out_.size();
    self->server_.Note(self->number_, {1, std::max(long(self->sent_) - long(self->head_), 0L), !all});
    if (!all) return self->sendMore();
    if (self->ends_)
      self->close();
    else
      self->Read();
  };
  asio::async_write(socket_, asio::buffer(out_.data() + sent_, part), goes_on, then);
}

void Connection::close() {
  beast::error_code ignored;
  socket_.close(ignored);
}

}  // namespace citywalk::backend
