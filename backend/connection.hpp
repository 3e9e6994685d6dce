#pragma once
#include <boost/beast/core/flat_buffer.hpp>
#include <limits>

#include "backend/server.hpp"

namespace citywalk::backend {

// One HTTP connection: reads a request, sends its reply, and so on.
class Connection : public std::enable_shared_from_this<Connection> {
 public:
  Connection(Server& server, asio::ip::tcp::socket socket) : server_(server), socket_(std::move(socket)) {}

  void Read();
  void Answer();  // now it's this request's turn
  // Makes room for others when the other side has kept it waiting since before that time.
  void EndIfSilent(double before) {
    if (waits_since_ < before) close();
  }

 private:
  void answer(const Reply& reply);
  void send(const Reply& reply);
  void sendMore();
  void close();

  Server& server_;
  asio::ip::tcp::socket socket_;
  beast::flat_buffer buffer_;
  std::optional<beast::http::request_parser<beast::http::string_body>> parser_;
  long number_ = 0;  // of the request, when it comes from this process
  std::string out_;
  size_t head_ = 0, sent_ = 0;
  static constexpr double kWorks = std::numeric_limits<double>::infinity();
  double waits_since_ = kWorks;  // for a whole request, or for room for the next part of an answer
  bool ends_ = false;
};

}  // namespace citywalk::backend
