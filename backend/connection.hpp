#pragma once
#include <boost/beast/core/flat_buffer.hpp>

#include "backend/server.hpp"

namespace citywalk::backend {

// One HTTP connection: reads a request, sends its reply, and so on.
class Connection : public std::enable_shared_from_this<Connection> {
 public:
  Connection(Server& server, asio::ip::tcp::socket socket) : server_(server), socket_(std::move(socket)) {}

  void Read();
  void Answer();  // now it's this request's turn

 private:
  void answer(const Reply& reply);
  void send(const Reply& reply);
  void sendMore();

  Server& server_;
  asio::ip::tcp::socket socket_;
  beast::flat_buffer buffer_;
  std::optional<beast::http::request_parser<beast::http::string_body>> parser_;
  long number_ = 0;  // of the request, when it comes from this process
  std::string out_;
  size_t head_ = 0, sent_ = 0;
  bool ends_ = false;
};

}  // namespace citywalk::backend
