#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include "host/base/event.hpp"
#include "host/tasks/arrivals.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

constexpr std::int64_t kLargestFilm = 1 << 30;  // bytes

struct HttpRequest {
  std::string Method = "GET";
  std::string Address;
  std::vector<std::pair<std::string, std::string>> Headers;  // sent in this order
  std::string Body;

  // Something changes on the server, so that the request must never be repeated behind our back. Unless told,
  // so for other methods than GET and HEAD.
  std::optional<bool> Changes;
  bool MayRepeat() const { return !Changes.value_or(Method != "GET" && Method != "HEAD"); }

  // Nobody can hold up or fill the phone: what takes longer or grows larger is given up.
  double Timeout = 30;              // app seconds without a sign of the server
  double Longest = 60;              // app seconds for the whole of it, unless it goes to a file
  std::int64_t Largest = 64 << 20;  // bytes of the reply's body

  // Where the reply's body goes instead of memory; the file is there only when it is whole. With Resume,
  // what an interrupted download has left is kept and continued: for files whose sum is checked later.
  std::filesystem::path File;
  bool Resume = false;
  Callback<double> Progress;  // the share that has arrived, at most once a frame
};

struct HttpReply {
  enum class End {
    Done,
    HttpError,  // the server answered with a status from 300 up
    NeverSent,  // nothing of the request has left, so it may be repeated
    Silent,     // the server took it and gave no sign for too long
    Lost,       // the connection broke
    NotStored,  // the file can't be written: most often the storage is full
    TooMuch,    // the reply was larger, or took longer, than the request allows
  };
  End Result = End::NeverSent;
  int Status = 0;
  std::string Body;
  std::int64_t Size = -1;  // of the body as the server announced it, for HEAD too; -1 when it didn't
  std::string Error;       // for the log

  bool Ok() const { return Result == End::Done; }
};

// Requests to servers, many at once. Replies come at the start of a frame.
class Http final : public Outside {
 public:
  Http();
  ~Http() override;

  // Sets out at once. Dropped when nobody can receive the reply any more.
  [[nodiscard]] Task<HttpReply> Send(HttpRequest request);
  // Holds up the caller while the network goes on; meanwhile nothing is delivered to others.
  HttpReply SendAndWait(HttpRequest request);

  void ClearCookies();
  bool Idle() const { return transfers_.empty(); }
  int Sent() const { return sent_; }  // since the start

  bool Poll() override;
  void Deliver() override;

 private:
  struct Connections;
  struct Transfer;
  Transfer& start(HttpRequest request);

  std::unique_ptr<Connections> connections_;
  std::map<long, std::unique_ptr<Transfer>> transfers_;  // in the order of their start
  int sent_ = 0;
};

}  // namespace citywalk
