#pragma once
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/write.hpp>

#include "host/tasks/arrivals.hpp"

namespace citywalk {

// Some other server: keeps what it is told and says little.
class Listener : public Outside {
 public:
  explicit Listener(std::string answer) : answer_(std::move(answer)) { accept(); }
  std::string Address() const {
    return fmt::format("http://127.0.0.1:{}/", acceptor_.local_endpoint().port());
  }
  bool Poll() override { return io_.poll() > 0; }
  std::string Heard;

 private:
  void accept() {
    acceptor_.async_accept(socket_, [this](auto) { read(); });
  }
  void read() {
    socket_.async_read_some(boost::asio::buffer(buffer_), [this](auto error, size_t count) {
      if (error) return socket_.close(), accept();
      Heard.append(buffer_, count);
      if (!answer_.empty()) boost::asio::write(socket_, boost::asio::buffer(answer_));
      read();
    });
  }
  std::string answer_;
  boost::asio::io_context io_;
  boost::asio::ip::tcp::acceptor acceptor_{io_, {boost::asio::ip::address_v4::loopback(), 0}};
  boost::asio::ip::tcp::socket socket_{io_};
  char buffer_[65536];
};

}  // namespace citywalk
