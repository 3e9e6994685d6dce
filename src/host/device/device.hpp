#pragma once
#include <filesystem>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <map>
#include <string>

#include "host/base/event.hpp"
#include "host/data/fields.hpp"
#include "host/tasks/arrivals.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// What a phone can do beside drawing and sound. Here stands the desktop's version: whatever a phone or its
// owner would decide comes from DeviceAnswers, so that refusal and failure can be tried.

enum class Permission { Camera, Gallery, Location, Bluetooth, Storage };
BOOST_DESCRIBE_ENUM(Permission, Camera, Gallery, Location, Bluetooth, Storage)
enum class Outcome { Success = 1, Fail, Cancel };
BOOST_DESCRIBE_ENUM(Outcome, Success, Fail, Cancel)

// A place on the phone's way, reached in a straight line from the one before.
struct TrackPoint {
  double Longitude = 0, Latitude = 0;
  double Heading = -1;  // degrees from north, clockwise; below 0 it stays
  double Seconds = 1;
};
BOOST_DESCRIBE_STRUCT(TrackPoint, (), (Longitude, Latitude, Heading, Seconds))

struct DeviceAnswers {
  std::vector<Permission> Refuses;  // when the app asks
  bool LocationOn = true;           // the phone's own switch
  bool GallerySaves = true;
  std::string Desktop;  // a folder in place of the user's own
  Outcome Share = Outcome::Success, Login = Outcome::Success, Payment = Outcome::Success;
  std::string OpenId = "desktop-visitor";  // who logs in with a social app
  std::string Model = "Desktop";
  std::vector<TrackPoint> Track;  // walked from the start on
  std::string Camera;             // a picture that the camera sees, in place of the street
};
BOOST_DESCRIBE_STRUCT(DeviceAnswers, (),
                      (Refuses, LocationOn, GallerySaves, Desktop, Share, Login, Payment, OpenId, Model,
                       Track, Camera))

class LocationSensor {
 public:
  struct Fix {
    double Longitude = 0, Latitude = 0;
  };
  explicit LocationSensor(DeviceAnswers& answers) : answers_(answers) {}
  void Start();  // tells the last fix at once, when there is one
  void Stop() { running_ = false; }
  const std::optional<Fix>& Last() const { return last_; }  // that was told
  double Heading() const { return heading_; }               // degrees from north, clockwise

  Event<const Fix&> onFix;
  Event<double> onHeading;

  void Report(double longitude, double latitude, double heading = -1);  // where the phone is now
  void Step(glm::vec2 metres);                                          // to the east and north
  Task<> Walk(TrackPoint to);                                           // with a fix a second
  Task<> Walk(std::vector<TrackPoint> track);

 private:
  void tell();
  DeviceAnswers& answers_;
  std::optional<Fix> here_, last_;
  double heading_ = 0, told_ = 0;
  glm::vec2 way_{0};  // since then
  bool running_ = false;
};

// How the phone is held. It stands upright and faces where the compass points, until somebody turns it: on
// the desktop the right mouse button or the arrow keys.
class AttitudeSensor {
 public:
  explicit AttitudeSensor(const LocationSensor& location) : location_(location) {}
  void Start();
  void Stop() { running_ = false; }
  bool Running() const { return running_; }

  void Turn(glm::vec2 by);                            // degrees to the right and up
  glm::vec2 Direction() const { return direction_; }  // from north, clockwise, and above the horizon
  // Of the phone's axes, which point right, to its upper edge and to its owner, among east, north and up.
  glm::quat Attitude() const;

 private:
  const LocationSensor& location_;
  glm::vec2 direction_{0};
  bool running_ = false;
};

// The one on the back. What it sees is drawn by the app.
class CameraSensor {
 public:
  void Start() { running_ = true; }
  void Stop() { running_ = false; }
  bool Running() const { return running_; }

 private:
  bool running_ = false;
};

// Kept over restarts. After two refusals only the system's settings can grant.
class Permissions {
 public:
  explicit Permissions(DeviceAnswers& answers) : answers_(answers) {}
  bool Granted(Permission permission) const;
  bool MayAsk(Permission permission) const;
  Task<bool> Ask(Permission permission);
  void OpenSettings();

  void Answer(std::string permission, bool granted);  // "location", "camera", …

 private:
  DeviceAnswers& answers_;
};

// Social apps, which log in and share, and pay.
class SocialApps {
 public:
  enum class App { SinaWeibo = 1, QZone = 6, WeChat = 22, WeChatMoments, QQ };
  struct Reply {
    Outcome Result = Outcome::Fail;
    std::string OpenId, AccessToken, Error;  // the token proves the id
  };
  explicit SocialApps(DeviceAnswers& answers) : answers_(answers) {}
  Task<Reply> Login(App app);
  Task<Reply> Share(App app, std::string text);  // kept in the file "shared.txt"
  Task<Reply> Pay(std::string order);

 private:
  DeviceAnswers& answers_;
};

// A web page over part of the screen. The shell draws a frame with the address in its place.
class WebPage {
 public:
  void Open(std::string address, glm::vec4 margins);  // left, top, right, bottom; pixels of the screen
  void Close();
  void SetShown(bool shown);  // hidden it stays as it is
  bool Shown() const { return shown_ && !address_.empty(); }
  const std::string& Address() const { return address_; }  // empty while it is closed
  glm::vec4 Margins() const { return margins_; }
  Event<> onChange, onShown;

 private:
  std::string address_;
  glm::vec4 margins_{0};
  bool shown_ = true;
};

// One text from the system to a method of a node: "AudioManager", "MobileAudioEnd".
class NativeMessages : public Outside {
 public:
  void Receive(const std::string& node, const std::string& method, Callback<const std::string&> receiver);
  void Send(std::string node, std::string method, std::string text = "");  // arrives in the next frame

  bool Poll() override { return false; }
  void Deliver() override;

 private:
  struct Message {
    std::string Place, Text;
  };
  std::map<std::string, Callback<const std::string&>> receivers_;
  std::vector<Message> messages_;
};

class Device {
 public:
  DeviceAnswers Answers;
  LocationSensor Location{Answers};
  AttitudeSensor Attitude{Location};
  CameraSensor Camera;
  citywalk::Permissions Permissions{Answers};
  citywalk::SocialApps SocialApps{Answers};
  citywalk::WebPage WebPage;
  NativeMessages Messages;

  // Identity
  std::string Platform() const { return "Android"; }
  std::string Id() const;  // random, made once and kept

  // Small things. The desktop can only tell of them, so the shell shows onNotice as a toast.
  void Dial(const std::string& number);
  void Browse(const std::string& address);  // in the system's browser
  void Vibrate();
  void MoveToBackground();  // the app goes on when it is called back
  void ShowStatusBar(bool shown) { status_bar_ = shown; }
  // Into an album of the data folder; "{0}" in the name becomes a number. False when it could not be kept.
  bool SaveToGallery(std::string_view png, const std::string& album, const std::string& name);
  std::filesystem::path Desktop() const;  // the folder whose files the user sees there; made if need be
  Event<const std::string&> onNotice;

 private:
  bool status_bar_ = true;
};

}  // namespace citywalk
