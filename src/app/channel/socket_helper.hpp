#pragma once
#include <array>
#include <memory>

#include "framework/feedback/http_busyness.hpp"
#include "framework/kernel/timer.hpp"
#include "framework/screens/base_component.hpp"
#include "net/socket_service.hpp"

namespace citywalk {

class SocketModuleHelper;
class SocketReConnectHelper;

// The app's side of the WebSocket channel: connects for the account, keeps a heartbeat going, notices a lost
// connection, answers what the server pushes and sends for the story's screens.
//
//   SocketHelper::Instance->ConnectAction.Add(this, &UIStarter::OnConnectAction);
//   SocketHelper::Instance->Connect();
class SocketHelper : public BaseComponent {
 public:
  SocketHelper();
  ~SocketHelper() override;
  inline static Ref<SocketHelper> Instance;

  // Told once the server has let the user in and has checked the story room, or the app begins without its
  // channel. Whoever wants one answer only removes itself.
  Event<bool> ConnectAction;
  void Connect();
  void Close();
  bool Connected() const;  // the server was heard a moment ago

  bool IsClient = false;  // the server has accepted the user
  int UnReadMailNum = 0;

  // To the story room and to the partner of a trade
  void SendPlace();
  void SendETrigger(int eid);  // a point was found
  void SendVoice(JsonValue data);
  void SendThrow();
  void SendRoomRoomCheck();
  void SendRoomLeaveRoom(int tlineId);
  void SendRoomDismissRoom();
  void SendRoomReRoleSelect();
  void SendRoomTmpLeaveRoom();
  void SendTradeCipher(int cipher, int tlineId);
  void SendTradeCancel();
  void SendTradeSelectItem(int eid, int mid, int num);
  void SendTradeReSelectItem();
  void SendTradeConfirmItem(int eid, int num, int mid);

  // Where the user is: longitude, latitude and the marker's rotation; as text without the last
  const std::array<double, 3>& GetUserLocationList();
  std::string GetUserLocation() const;

  void GetRecvStr(const std::string& text);
  // After the connection was given up
  void Reconnect();  // the visitor stays where he is
  void ReLogin();    // everything begins anew

  void OnCreate() override;
  void OnUpdate() override;
  void OnPause(bool paused) override;

 private:
  static constexpr int kLoginEnded = 10401;

  // Connecting
  Task<> limitConnecting();
  void onConnected(const SocketDataDto& frame);
  void tellConnected();
  void loseConnection();
  void enter();
  Task<> askServer();
  Task<bool> serverAnswers(bool asksAgain);

  // Heartbeat
  enum class Heart { Answered, Waiting, Stopped };
  void startSendHeart();
  void sendHeart();
  void removeTimer();
  void updateOld();

  // What the server pushes
  void onPush(const SocketDataDto& frame);
  void onHeart(const SocketDataDto& frame);
  void onNothing(const SocketDataDto& frame) {}
  void onMail(const SocketDataDto& frame);
  void onTravelReport(const SocketDataDto& frame);
  void onStoreWriteOff(const SocketDataDto& frame);
  void onActivities(const SocketDataDto& frame);
  void onPackageReserve(const SocketDataDto& frame);
  void onForcedLogout(const SocketDataDto& frame);
  void onTicketFail(const SocketDataDto& frame);
  void onLoginEnded(const std::string& why = "");

  Ref<SocketService> socketService_;
  std::unique_ptr<SocketModuleHelper> socketModuleHelper_;
  std::unique_ptr<SocketReConnectHelper> reConnectHelper_;
  Ref<Timer> timer_;
  Heart bHeart_ = Heart::Answered;
  float fHeartTime_ = 0;  // since the oldest heart without an answer
  double heardAt_ = 0;    // by the app's clock
  Task<> connecting_;
  bool reLogin_ = false;  // until the new login is connected
  std::array<double, 3> upos_{};
};

}  // namespace citywalk
