#include <sys/resource.h>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/write.hpp>

#include "fixture.hpp"

namespace citywalk {
namespace {

namespace asio = boost::asio;

// Others than the app: bare connections to the server.
class ConnectionsTest : public BackendTest {
 protected:
  using Line = asio::ip::tcp::socket;
  Line Connect() {
    std::string authority = Server->Authority();
    auto port = static_cast<unsigned short>(std::stoi(authority.substr(authority.find(':') + 1)));
    Line line(Io);
    line.connect({asio::ip::address_v4::loopback(), port});
    line.non_blocking(true);
    return line;
  }
  static void Say(Line& line, std::string_view text) {
    boost::system::error_code ignored;
    asio::write(line, asio::buffer(text), ignored);
  }
  static bool Ended(Line& line) {
    std::array<char, 1> next{};
    boost::system::error_code error;
    line.receive(asio::buffer(next), Line::message_peek, error);
    return error && error != asio::error::would_block;
  }
  static constexpr std::string_view kRequest = "GET /index/service-tel HTTP/1.1\r\nHost: x\r\n\r\n";
  asio::io_context Io;
};

TEST_F(ConnectionsTest, WhoeverAsksForNothingIsKeptForAMinute) {
  AddFile("large.bin", std::string(20 << 20, 'x'));
  Line silent = Connect(), slow = Connect(), deaf = Connect(), calm = Connect(), live = Connect();
  Say(deaf, "GET /large.bin HTTP/1.1\r\nHost: x\r\n\r\n");
  Say(live,
      "GET /ws HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
      "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n");
  auto ended = [&] { return std::vector{Ended(silent), Ended(slow), Ended(calm), Ended(live)}; };
  for (int second = 0; second < 58; ++second, RunFor(1)) Say(slow, kRequest.substr(size_t(second) % 9, 1));
  EXPECT_EQ(ended(), std::vector(4, false));
  Say(calm, kRequest);
  RunFor(4);
  EXPECT_EQ(ended(), (std::vector{true, true, false, false}));
  std::string heard(30 << 20, ' ');
  boost::system::error_code error;
  size_t size = 0;
  while (!error) size += deaf.receive(asio::buffer(heard), 0, error);
  EXPECT_NE(error, asio::error::would_block) << "nobody waits for whoever doesn't listen";
  EXPECT_LT(size, 20u << 20);
}

TEST_F(ConnectionsTest, SilentOnesKeepNobodyOut) {
  LogIn("first");
  Data("/user/set-nickname?nickname=0123456789ab");
  Start();  // it must read again what was stored
  rlimit most{};
  getrlimit(RLIMIT_NOFILE, &most);
  std::vector<Line> silent;
  silent.push_back(Connect());
  rlimit few{rlim_t(silent[0].native_handle()) + 180, most.rlim_max};
  setrlimit(RLIMIT_NOFILE, &few);
  while (silent.size() < 90) silent.push_back(Connect());
  RunFor(0.1);
  Stage.Arrivals.StandStill = false;  // the server waits a second
  EXPECT_THAT(Data("/user/info"), testing::HasSubstr("0123456789ab"));
  EXPECT_LT(Took, 10 * 60);
  setrlimit(RLIMIT_NOFILE, &most);
}

}  // namespace
}  // namespace citywalk
