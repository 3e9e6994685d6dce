#pragma once
#include <string>

namespace citywalk::backend {

// What a broken or hostile server may send in the place of this reply or frame: some values of its data are
// others, and so are some bytes of a file. The same for the same seed.
std::string Wild(std::string reply, unsigned seed);

}  // namespace citywalk::backend
