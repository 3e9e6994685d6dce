#include "host/space/mesh.hpp"

using namespace citywalk;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  try {
    Mesh mesh = Mesh::Read({reinterpret_cast<const char*>(data), size});
    if (mesh.Corners.size() % 3 != 0) std::abort();
  } catch (const std::runtime_error&) {
  }
  return 0;
}
