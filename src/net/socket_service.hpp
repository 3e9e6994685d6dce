#pragma once
#include <memory>

#include "framework/kernel/service_manager.hpp"
#include "framework/kernel/timer.hpp"
#include "host/net/web_socket.hpp"
#include "net/socket_data_dto.hpp"

namespace citywalk {

// The app's one WebSocket connection: opens it with the user's token, sends frames while it is open, hands on
// what arrives and tries again after an error. What the frames mean is the SocketHelper's business.
class SocketService : public ServiceBase {
 public:
  inline static Ref<SocketService> Instance;

  void Connect();  // to the address of the settings
  void Connect(const std::string& ipString, int port);
  void ReConnectWebSocket(int joinRoom);  // 1: the server shall put the user back into the story room
  void Close();
  bool IsOpen() const;
  bool HasEnded() const;  // and nothing is under way

  void Send(const SocketDataDto& frame);  // dropped unless the connection is open
  void Send(const std::string& text);

  void SetNeedTryConnectOnError(bool needTry) { needTry_ = needTry; }
  bool bConnected() const { return bConnected_; }  // has been open at some time

  Callback<const std::string&> onReceive;
  const std::string& ipString() const { return ipString_; }
  int port() const { return port_; }

  void OnQuit() override { end(); }
  void OnDestroy() override { end(); }

 private:
  void tryWebSocket();
  void open(const std::string& room);
  void onOpen();
  void onMessage(std::string text);
  void onError(std::string reason);
  void reConnect();
  void removeTimer();
  void end();

  std::string ipString_ = "127.0.0.1";
  int port_ = 2346;
  std::unique_ptr<WebSocket> ws_;
  Ref<Timer> timer_;
  bool needTry_ = true, bConnected_ = false;
};

}  // namespace citywalk
