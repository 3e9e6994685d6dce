#pragma once
#include <string>
#include <string_view>

#include "host/base/chain.hpp"
#include "host/base/object.hpp"

namespace citywalk {

// One kind of work that goes on beside the frames and answers later: requests, a socket, workers' jobs.
class Outside : public Link {
 public:
  virtual ~Outside() = default;
  // Moves things along and never waits. True while an answer is on its way.
  virtual bool Poll() = 0;
  // Hands over what has arrived, in the order in which it was asked for.
  virtual void Deliver() {}

 private:
  friend class Arrivals;
  int told_ = 0;  // in which round it delivered last
};

// A server inside the app's own process. It tells the clients what no connection can.
class InnerServer : public Outside, public Object {
 public:
  virtual std::string Authority() const = 0;  // "127.0.0.1:40123"
  // Nobody is there for this path, so the request must never arrive.
  virtual bool Away(std::string_view path) = 0;
  // A request is about to set out. Requests are answered in the order of their numbers.
  virtual void Expect(long request) = 0;
  virtual void Forget(long request) = 0;

  // What the server's end of a request or socket has seen: requests or frames in, bytes or frames out.
  struct Traffic {
    long In = 0, Out = 0;
    bool Open = false;
    bool operator==(const Traffic&) const = default;
  };
  virtual Traffic Seen(long request) const = 0;
};

// Where answers from outside enter the frame.
class Arrivals {
 public:
  void Add(Outside& outside) { outside.Join(all_); }
  void Serve(InnerServer& server);
  InnerServer* ServerAt(std::string_view address) const;  // none when the address leads out of the process
  long NextNumber() { return ++numbers_; }                // of a request or a socket

  void Wait();     // moves everything along; when time stands still, until nothing is under way
  void Receive();  // waits and delivers, at the start of a frame

  // For journeys: time stands still until all that is under way has arrived, so that the same steps give the
  // same frames every time.
  bool StandStill = false;

 private:
  bool poll();

  Link all_;
  int round_ = 0;
  Ref<InnerServer> server_;
  long numbers_ = 0;
};

}  // namespace citywalk
