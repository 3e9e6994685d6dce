#include "host/layout/layout.hpp"

#include "host/base/log.hpp"
#include "host/host.hpp"
#include "host/stage/node_copy.hpp"

using namespace citywalk;

namespace {

struct FuzzTab {
  std::string Text;
  Ref<Node> Page;
  std::vector<FuzzTab> Tabs;
};
BOOST_DESCRIBE_STRUCT(FuzzTab, (), (Text, Page, Tabs))

class FuzzBar : public Component {
 public:
  std::vector<FuzzTab> tabs;
  std::vector<Ref<FuzzBar>> others;
  std::optional<float> width;
  glm::vec4 padding{0};
  std::map<int, std::string> map;
  std::shared_ptr<FuzzTab> shared;
  FIELDS(FuzzBar, Component, tabs, others, width, padding, map, shared)
};
HOST_COMPONENT(FuzzBar);

}  // namespace

// The first half is the style, the second a layout. It may hold others, but not itself: that would take long.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  SetLogWritten(false);
  static Host host;
  std::string_view text(reinterpret_cast<const char*>(data), size);
  std::size_t end = std::min(text.find("</style>"), text.size());
  end = std::min(end + 8, text.size());
  std::map<std::string, std::string_view> files{{"style", text.substr(0, end)},
                                                {"Screen", text.substr(end)},
                                                {"Part", "<FuzzBar><Node key='a'/></FuzzBar>"}};
  Layouts layouts([&](const std::string& name) -> std::optional<std::string> {
    auto file = files.extract(name);
    return file ? std::optional(std::string(file.mapped())) : std::nullopt;
  });
  if (auto node = layouts.Load("Screen")) host.Root.Add(Copy(*node)).DestroyNow();
  host.Frame(1 / 60.0);
  return 0;
}
