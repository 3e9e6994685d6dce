#include "app/start/launch.hpp"

#include <spawn.h>
#include <sys/prctl.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "app/start/launch_options.hpp"
#include "app/start/start.hpp"
#include "app/town/area/map_pos_service.hpp"
#include "backend/backend.hpp"
#include "framework/feedback/http_busyness.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/app_config.hpp"
#include "framework/text/general_text.hpp"
#include "host/base/files.hpp"
#include "host/base/log.hpp"
#include "host/data/json.hpp"
#include "host/device/device.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/journey/common_time.hpp"
#include "host/journey/journey.hpp"
#include "host/media/speakers.hpp"
#include "host/net/http.hpp"
#include "host/run_loop.hpp"

namespace citywalk {
namespace {

namespace fs = std::filesystem;

// A journey's own data folder goes with it.
class DataFolder {
 public:
  explicit DataFolder(const LaunchOptions& options) : path_(options.Data), passing_(options.ForgetData) {
    if (!path_.empty()) return;
    if (!options.Journey.empty()) {
      passing_ = true;
      std::string name = (fs::temp_directory_path() / "citywalk-XXXXXX").string();
      if (!mkdtemp(name.data())) throw std::runtime_error("no folder could be made for the journey's data");
      path_ = name;
      return;
    }
    const char* data = getenv("XDG_DATA_HOME");
    const char* home = getenv("HOME");
    path_ = data && *data ? fs::path(data) : fs::path(home ? home : ".") / ".local/share";
    path_ /= "citywalk";
  }
  ~DataFolder() {
    std::error_code ignored;
    if (passing_) fs::remove_all(path_, ignored);
  }
  const fs::path& Path() const { return path_; }
  bool Passing() const { return passing_; }

 private:
  fs::path path_;
  bool passing_;
};

fs::path ProgramFolder() { return fs::read_symlink("/proc/self/exe").parent_path(); }

BackendOptions SampleBackend(const fs::path& data, unsigned seed) {
  fs::path packed = ProgramFolder() / "packed";
  return {.Data = packed / "backend",
          .State = data / "backend",
          .Files = {packed / "server/resources", packed / "server"},
          .Seed = seed};
}

std::vector<char*> Pointers(std::vector<std::string>& words) {
  std::vector<char*> pointers;
  for (auto& word : words) pointers.push_back(word.data());
  pointers.push_back(nullptr);
  return pointers;
}

// Other apps at this one's back end, which play journeys of their own. None outlives it.
class Friends {
 public:
  ~Friends() {
    for (pid_t app : running_) {
      kill(app, SIGTERM);
      waitpid(app, nullptr, 0);
    }
  }
  void Start(std::vector<std::string> words) {
    pid_t app;
    if (posix_spawn(&app, "/proc/self/exe", nullptr, nullptr, Pointers(words).data(), environ))
      throw std::runtime_error("a friend's app could not be started");
    running_.push_back(app);
    ++count_;
  }
  // The first one who fails ends it for all.
  bool Playing() {
    std::erase_if(running_, [this](pid_t app) {
      int status = 0;
      if (waitpid(app, &status, WNOHANG) == 0) return false;
      failed_ |= status != 0;
      return true;
    });
    return !running_.empty() && !failed_;
  }
  bool Failed() const { return failed_; }
  int Count() const { return count_; }

 private:
  std::vector<pid_t> running_;
  int count_ = 0;
  bool failed_ = false;
};

// "RoleDialogGui 4" opens it with a number.
void OpenScreen(const std::string& what) {
  size_t space = what.find(' ');
  Args args;
  if (space != what.npos) args.Add(std::atoi(what.c_str() + space));
  GuiManager::Instance->Open(what.substr(0, space), args);
}

std::string OpenScreens() {
  std::string names;
  if (GuiManager::Instance)
    for (BaseGui* screen : GuiManager::Instance->GetAllLoadedGui())
      if (screen->IsOpened) names += " " + screen->node().Name();
  return "open screens:" + (names.empty() ? " none" : names);
}

// One run of the app: the host, the sample back end beside it, and perhaps a journey.
class Run {
 public:
  explicit Run(const LaunchOptions& options)
      : options_(options), data_(options), playing_(!options.Journey.empty()) {
    fs::create_directories(data_.Path());
    host_.DataFolder = data_.Path();
    host_.AssetsFolder = ProgramFolder() / "packed/app";
    host_.Random.Seed(options.Seed);
    if (options.Server.empty()) startBackend();
    if (playing_) {
      host_.Arrivals.StandStill = true;
      host_.Clock.SetDate(std::chrono::sys_days(std::chrono::year(2026) / 5 / 1) + std::chrono::hours(2) +
                          std::chrono::milliseconds(std::llround(options.SecondsBefore * 1000)));
    }
    // What a phone or its owner would decide, so that refusals can be tried.
    if (auto file = data_.Path() / "device.json"; fs::exists(file))
      if (auto answers = FromJson<DeviceAnswers>(ReadFile(file))) host_.Device.Answers = *answers;
    host_.Device.Location.Walk(host_.Device.Answers.Track);
    bool window = !playing_ || options.Window;
    host_.Screen.PaintsEach = options.PaintsEach;
    host_.Screen.Open(
        {.Width = options.Width, .Height = options.Height, .Title = window ? APP_NAME : "", .Card = window});
  }

  int Go() {
    StartApp(server(), options_.Lines ? "MapLine" : "Start");
    return playing_ ? play() : use();
  }

 private:
  void startBackend() {
    backend_ = std::make_unique<Backend>(SampleBackend(data_.Path(), options_.Seed), host_.Clock);
    for (auto& order : options_.Orders) backend_->Faults.Order(order);
    host_.Arrivals.Serve(*backend_);
  }

  int use() {
    if (auto home = TwoNumbers(Config().Home.Position); home && host_.Device.Answers.Track.empty())
      host_.Device.Location.Report(home->x, home->y);
    Speakers speakers;
    RunLoop loop(options_.Speed.value_or(1));
    loop.Run([] { return false; });
    return 0;
  }

  int play() {
    RunLoop loop(options_.Speed.value_or(0));
    fs::path costs_before = data_.Path() / "frame_costs";
    if (options_.FirstStep > 0 && fs::exists(costs_before)) loop.AddCosts(costs_before);
    Friends friends;
    fs::path signs = options_.Server.empty() ? options_.Out / "friends" : options_.Out.parent_path();
    if (options_.Server.empty() && options_.FirstStep == 0) fs::remove_all(signs);
    std::optional<CommonTime> time;
    if (fs::exists(signs / "time")) {
      time.emplace(signs / "time", options_.Seed);
      if (!options_.Server.empty()) prctl(PR_SET_PDEATHSIG, SIGTERM);  // nobody waits for one who is gone
    }
    loop.Ahead = [&] { return time && time->Ahead(options_.SecondsBefore + host_.Clock.Now()); };
    Journey journey({.File = options_.Journey,
                     .Out = options_.Out,
                     .FirstStep = options_.FirstStep,
                     .Server = [this](const std::string& order) { sample().Faults.Order(order); },
                     .Push = [this](const std::string& frame) { sample().Push(frame); },
                     .Open = OpenScreen,
                     .Busy = [] { return HttpBusyness::GetInstance().BusynessCount() > 0; },
                     .Describe = OpenScreens,
                     .Measure = [&loop] { loop.ForgetCosts(); },
                     .Restart =
                         [&](int next) {
                           loop.SaveCosts(costs_before);
                           restart(next);
                         },
                     .Friend =
                         [&](const fs::path& file) {
                           unsigned seed = options_.Seed + friends.Count() + 1;
                           if (!time) time.emplace(signs / "time", options_.Seed);
                           time->Expect(seed);
                           friends.Start({"citywalk", "--journey", file.string(), "--out",
                                          (signs / file.stem()).string(), "--server", server(), "--seed",
                                          std::to_string(seed), "--paints-each",
                                          std::to_string(options_.PaintsEach), "--size", size()});
                         },
                     .Signs = signs});
    double usable = 0;
    Task<bool> held = journey.Play(scope_);
    loop.Run([&] {
      if (usable == 0 && AppUsable()) usable = MillisecondsSinceStart();
      bool playing = friends.Playing();
      return friends.Failed() || (!held.Running() && (!playing || !journey.Failure().empty()));
    });
    bool ok = held.Done() && journey.Failure().empty() && !friends.Failed();
    auto cost = loop.FrameCosts();
    std::string report = fmt::format(
        "journey {}: {}, steps {}, app seconds {:.1f}, frames {}, frame ms p50 {:.1f} p99 {:.1f} max {:.1f}, "
        "start ms {:.0f}, memory MB {}, requests {}, errors logged {}\n",
        options_.Journey.stem().string(), ok ? "ok" : "failed", journey.StepsDone(),
        options_.SecondsBefore + host_.Clock.Now(), host_.Clock.Frame(), cost.Median, cost.Slowest1Percent,
        cost.Slowest, usable, PeakMemoryMB(), host_.Http.Sent(), ErrorsLogged());
    if (!ok)
      fmt::print("{}\n", !journey.Failure().empty() ? journey.Failure()
                         : friends.Failed()         ? "a friend's journey failed"
                                                    : "the app ended before the journey");
    fmt::print("{}", report);
    fs::create_directories(options_.Out);
    WriteFile(options_.Out / "report.txt", report);
    return ok ? 0 : 1;
  }

  std::string size() const { return fmt::format("{}x{}", options_.Width, options_.Height); }
  std::string server() const { return backend_ ? "http://" + backend_->Authority() : options_.Server; }
  Backend& sample() {
    if (!backend_) throw std::runtime_error("the server isn't the sample back end");
    return *backend_;
  }

  // As if the system had ended the app: nobody is told, and a new process goes on with the same data.
  void restart(int next_step) {
    std::vector<std::string> words = {"citywalk",
                                      "--journey",
                                      options_.Journey.string(),
                                      "--out",
                                      options_.Out.string(),
                                      "--speed",
                                      options_.Speed ? std::to_string(*options_.Speed) : "max",
                                      "--data",
                                      data_.Path().string(),
                                      "--seed",
                                      std::to_string(options_.Seed),
                                      "--paints-each",
                                      std::to_string(options_.PaintsEach),
                                      "--size",
                                      size(),
                                      "--first-step",
                                      std::to_string(next_step),
                                      "--seconds-before",
                                      std::to_string(options_.SecondsBefore + host_.Clock.Now())};
    if (options_.Window) words.push_back("--window");
    if (data_.Passing()) words.push_back("--forget-data");
    if (!options_.Server.empty()) words.insert(words.end(), {"--server", options_.Server});
    if (backend_)
      for (auto& order : backend_->Faults.Orders()) words.insert(words.end(), {"--order", order});
    close_range(STDERR_FILENO + 1, ~0U, CLOSE_RANGE_CLOEXEC);  // the system ends its connections, too
    execv("/proc/self/exe", Pointers(words).data());
    throw std::runtime_error("the app could not be started again");
  }

  const LaunchOptions& options_;
  class DataFolder data_;
  bool playing_;
  Host host_;
  std::unique_ptr<Backend> backend_;
  Scope scope_;
};

}  // namespace

int Launch(std::vector<std::string> words) {
  umask(077);  // logins and phone numbers are nobody else's
  try {
    auto options = LaunchOptions::Read(words);
    if (options.Help) {
      fmt::print("{}", LaunchOptions::Usage);
      return 0;
    }
    return Run(options).Go();
  } catch (const std::invalid_argument& error) {
    fmt::print(stderr, "{}\n{}", error.what(), LaunchOptions::Usage);
    return 2;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}

}  // namespace citywalk
