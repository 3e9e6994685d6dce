#pragma once
// What nearly every file includes. Heavy library headers stay out of it.
#include <fmt/format.h>

#include <algorithm>
#include <any>
#include <array>
#include <boost/describe.hpp>
#include <chrono>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <exception>
#include <filesystem>
#include <functional>
#include <glm/glm.hpp>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>
