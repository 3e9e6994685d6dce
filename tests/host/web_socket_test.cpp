#include "host/net/web_socket.hpp"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <thread>

#include "../backend/fixture.hpp"

namespace citywalk {
namespace {

namespace asio = boost::asio;
using Words = std::vector<std::string>;
const std::string kHeart =
    R"({"status":false,"message":null,"mode":"heart","module":null,"data":null,"code":0})";

class WebSocketTest : public BackendTest {
 protected:
  WebSocketTest() {
    LogIn("device");
    auto first = Open();
    Next();  // a poster comes too, but only once
  }
  // Everything that it tells goes into `Heard`.
  std::unique_ptr<WebSocket> Open(std::string query = "") {
    if (query.empty()) query = "?token=" + OldToken();
    auto socket = std::make_unique<WebSocket>("ws://" + Server->Authority() + query);
    Listen(*socket);
    return socket;
  }
  void Listen(WebSocket& socket) {
    socket.Opened = Callback<>([this] { Heard.push_back("opened"); });
    socket.Received = Callback<std::string>([this](std::string text) { Heard.push_back(text); });
    socket.Closed = Callback<int, std::string>(
        [this](int code, std::string) { Heard.push_back(fmt::format("closed {}", code)); });
    socket.Failed = Callback<std::string>([this](std::string) { Heard.push_back("failed"); });
  }
  std::string OldToken() {
    auto reply = boost::json::parse(Data("/api/sms/login", R"({"source": 2, "mobile": "device"})"));
    return reply.at("access_token").as_string().c_str();
  }
  Words Next() {
    Frames();
    return std::exchange(Heard, {});
  }
  Words Heard;
};

std::string Frame(const std::string& mode, const std::string& module = "null") {
  return fmt::format(
      R"({{"status":true,"message":"SUCCESS","mode":"{}","module":{},"data":null,"code":200}})", mode,
      module);
}

TEST_F(WebSocketTest, GreetsAnswersAndSaysFarewell) {
  auto socket = Open();
  socket->Send("too early");
  EXPECT_EQ(socket->State(), WebSocket::State::Connecting);
  EXPECT_EQ(Next(), (Words{"opened", Frame("connect")}));
  EXPECT_EQ(socket->State(), WebSocket::State::Open);
  socket->Send(kHeart);
  socket->Send(R"({"module":"room","mode":"room_check","data":{}})");
  EXPECT_EQ(Next(), (Words{Frame("heart"), Frame("b_room_check", "\"room\"")}));
  Server->Push(R"({"mode":"mail","data":3})");
  EXPECT_EQ(Next(), Words{R"({"mode":"mail","data":3})"});
  socket->Close();
  EXPECT_EQ(Next(), Words{"closed 1000"});
  EXPECT_EQ(socket->State(), WebSocket::State::Closed);
}

TEST_F(WebSocketTest, AWrongTokenIsNotWelcome) {
  auto socket = Open("?token=1001-guess");
  EXPECT_THAT(Next().back(), testing::HasSubstr(R"("status":false)"));
}

TEST_F(WebSocketTest, MeetsEveryFault) {
  struct Case {
    const char* fault;
    Words opening;    // when it meets the opening
    Words heartbeat;  // when it meets a frame
  };
  const Words refused{
      R"({"status":false,"message":"服务器繁忙，请稍后再试","mode":"heart","module":null,"data":null,"code":500})"};
  const std::string junk = "<html><body><h1>It works!</h1></body></html>";
  const Case cases[] = {
      {"error", {"failed"}, {"closed 1011"}},
      {"drop", {"failed"}, {"failed"}},
      {"away", {"failed"}, {"failed"}},
      {"junk", {"opened", junk}, {junk}},
      {"null", {"opened", Frame("connect")}, {Frame("heart")}},
      {"slow 0.5", {"opened"}, {}},
      {"cut",
       {"opened", Frame("connect").substr(0, Frame("connect").size() / 2)},
       {Frame("heart").substr(0, Frame("heart").size() / 2)}},
  };
  for (auto& each : cases) {
    SCOPED_TRACE(each.fault);
    std::string order = fmt::format("socket {} 1", each.fault);
    Server->Faults.Order(order);
    auto broken = Open();
    EXPECT_EQ(Next(), each.opening);
    broken.reset();
    auto socket = Open();
    EXPECT_EQ(Next(), (Words{"opened", Frame("connect")}));
    Server->Faults.Order(order);
    socket->Send(kHeart);
    EXPECT_EQ(Next(), each.heartbeat);
    if (each.heartbeat.empty()) {
      RunFor(0.5);
      EXPECT_EQ(std::exchange(Heard, {}), Words{Frame("heart")});
    }
  }
  auto socket = Open();
  Next();
  Server->Faults.Order("socket refuse 1");
  socket->Send(kHeart);
  EXPECT_EQ(Next(), refused);
}

TEST_F(WebSocketTest, AServerThatNeverPausesDoesntHoldUpTheFrame) {
  auto socket = Open();
  Next();
  for (int i = 0; i < 2000; ++i) Server->Push(std::to_string(i));
  EXPECT_LE(Next().size(), 200u);
  Words rest;
  for (int i = 0; i < 20; ++i) std::ranges::copy(Next(), std::back_inserter(rest));
  ASSERT_FALSE(rest.empty());
  EXPECT_EQ(rest.back(), "1999");
}

TEST_F(WebSocketTest, TellsNothingAfterItsEnd) {
  std::string query = "?token=" + OldToken();
  auto first = Open(query), second = Open(query), third = Open(query);
  first->Opened = Callback<>([&] { first.reset(); });  // ends itself
  second->Opened = Callback<>([&] { third.reset(); });
  EXPECT_EQ(Next(), Words{Frame("connect")});
  second.reset();
  Server->Push("news");
  EXPECT_EQ(Next(), Words{});
  Server.reset();
  EXPECT_EQ(Next(), Words{});
}

// A server on this machine that says a word to whoever accepts its certificate, which it made itself.
class SecretServer {
 public:
  explicit SecretServer(const std::filesystem::path& certificate) {
    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    std::unique_ptr<X509, decltype(&X509_free)> own(X509_new(), X509_free);
    X509_set_version(own.get(), 2);
    X509_gmtime_adj(X509_getm_notBefore(own.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(own.get()), 3600);
    auto* name = X509_get_subject_name(own.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"),
                               -1, -1, 0);
    X509_set_issuer_name(own.get(), name);
    X509_set_pubkey(own.get(), key.get());
    X509_sign(own.get(), key.get(), EVP_sha256());
    std::unique_ptr<FILE, decltype(&fclose)> file(fopen(certificate.c_str(), "w"), fclose);
    PEM_write_X509(file.get(), own.get());
    SSL_CTX_use_certificate(context_.native_handle(), own.get());
    SSL_CTX_use_PrivateKey(context_.native_handle(), key.get());
  }
  std::string Port() const { return std::to_string(acceptor_.local_endpoint().port()); }
  std::jthread Serve() {
    return std::jthread([this] {
      boost::system::error_code error;
      boost::beast::websocket::stream<asio::ssl::stream<asio::ip::tcp::socket>> client(io_, context_);
      acceptor_.accept(client.next_layer().next_layer(), error);
      client.next_layer().handshake(asio::ssl::stream_base::server, error);
      if (!error) client.accept(error);
      if (!error) client.write(asio::buffer(std::string("secret")), error);
    });
  }

 private:
  asio::io_context io_;
  asio::ssl::context context_{asio::ssl::context::tls_server};
  asio::ip::tcp::acceptor acceptor_{io_, {asio::ip::address_v4::loopback(), 0}};
};

TEST_F(WebSocketTest, AnEncipheredOneTrustsTheRightServerAlone) {
  Stage.Arrivals.StandStill = false;
  SecretServer server(Folder / "own.pem");
  struct Case {
    const char *host, *trusted;
    Words heard;
  };
  for (auto& [host, trusted, heard] :
       {Case{"localhost", "own.pem", {"opened", "secret"}}, Case{"127.0.0.1", "own.pem", {"failed"}},
        Case{"localhost", "none.pem", {"failed"}}}) {
    setenv("SSL_CERT_FILE", (Folder / trusted).c_str(), 1);
    auto serving = server.Serve();
    WebSocket socket(fmt::format("wss://{}:{}/channel?token=1", host, server.Port()));
    Listen(socket);
    for (int i = 0; i < 2000 && Heard.size() < heard.size(); ++i) {
      Frames();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    Heard.resize(std::min(Heard.size(), heard.size()));  // the server goes without a farewell
    EXPECT_EQ(std::exchange(Heard, {}), heard) << host << " " << trusted;
  }
  unsetenv("SSL_CERT_FILE");
}

TEST_F(WebSocketTest, GivesUpOnASilentServer) {
  boost::asio::io_context io;
  boost::asio::ip::tcp::acceptor silent(io, {boost::asio::ip::address_v4::loopback(), 0});
  Stage.Arrivals.StandStill = false;
  WebSocket socket(fmt::format("ws://127.0.0.1:{}", silent.local_endpoint().port()));
  socket.Failed = Callback<std::string>([this](std::string) { Heard.push_back("failed"); });
  RunFor(29);
  EXPECT_EQ(Heard, Words{});
  RunFor(1.1);
  EXPECT_EQ(Heard, Words{"failed"});
}

}  // namespace
}  // namespace citywalk
