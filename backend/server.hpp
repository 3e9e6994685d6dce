#pragma once
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/thread_pool.hpp>
#include <boost/beast/http.hpp>
#include <functional>
#include <set>

#include "backend/backend.hpp"
#include "backend/desk.hpp"
#include "backend/files.hpp"

namespace citywalk::backend {
namespace asio = boost::asio;
namespace beast = boost::beast;
using HttpRequest = beast::http::request<beast::http::string_body>;

class Connection;
class Socket;

// What all connections share.
class Server {
 public:
  Server(BackendOptions options, const Clock& clock, Backend& backend);

  // From outside
  unsigned short Port() const { return port_; }
  bool Poll();  // true when something moved
  void Run(double seconds);
  void Push(const std::string& text);
  void Tell(int user, const std::string& text);  // on each of their connections

  // For the connections
  void Arrived(std::shared_ptr<Connection> connection, long number);  // with a request
  void Join(const std::shared_ptr<Socket>& socket);
  Reply Answer(const HttpRequest& request, long number);
  double Now() const { return clock_.Now(); }
  std::optional<Fault> TakeSocketFault() { return backend_.Faults.Take("socket"); }
  void Later(double seconds, std::function<void()> action);  // by the app's clock
  size_t Allow(size_t bytes);                                // of them may go out now
  void Finish(Reply reply, std::function<void(Reply)> done);

  // For the clients in this process, by the number of the request or socket
  void Note(long number, InnerServer::Traffic traffic);
  std::map<long, InnerServer::Traffic> Traffic;
  std::set<long> Expected;  // requests on their way
  std::set<long> Dropped;
  citywalk::backend::Files Files;
  citywalk::backend::Desk Desk;

 private:
  void accept();
  void watch();
  bool answerInOrder();
  void endReplaced();
  Reply carryOut(const HttpRequest& request, Target target);

  asio::io_context io_;
  asio::ip::tcp::acceptor acceptor_{io_};
  Backend& backend_;
  const Clock& clock_;
  unsigned short port_ = 0;
  std::multimap<long, std::shared_ptr<Connection>> arrived_;
  std::multimap<double, std::function<void()>> later_;
  std::vector<std::weak_ptr<Connection>> connections_;
  std::vector<std::weak_ptr<Socket>> sockets_;
  double allowed_ = 0, allowed_at_ = clock_.Now();
  asio::thread_pool finishing_{1};
};

}  // namespace citywalk::backend
