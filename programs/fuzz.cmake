# Fuzzers of the loaders that read bytes from outside: one for each file in programs/fuzz, built on demand with
#   cmake --build --preset sanitize --target fuzz_bundle
# What they find is kept under tests/data and replayed by the unit tests.
if(SANITIZE)
  file(GLOB host_sources CONFIGURE_DEPENDS src/host/*.cpp src/framework/*.cpp src/net/*.cpp
    backend/*.cpp backend/topics/*.cpp)
  add_library(host_for_fuzzing OBJECT EXCLUDE_FROM_ALL ${host_sources})
  target_include_directories(host_for_fuzzing PUBLIC src .)
  target_link_libraries(host_for_fuzzing PUBLIC PkgConfig::LIBRARIES Boost::json)
  target_compile_options(host_for_fuzzing PUBLIC -fsanitize=fuzzer-no-link)
  target_precompile_headers(host_for_fuzzing PRIVATE src/host/precompiled.hpp)

  file(GLOB fuzzers CONFIGURE_DEPENDS programs/fuzz/*.cpp)
  foreach(fuzzer ${fuzzers})
    cmake_path(GET fuzzer STEM name)
    add_executable(fuzz_${name} EXCLUDE_FROM_ALL ${fuzzer})
    target_link_libraries(fuzz_${name} host_for_fuzzing)
    target_link_options(fuzz_${name} PRIVATE -fsanitize=fuzzer)
    target_precompile_headers(fuzz_${name} REUSE_FROM host_for_fuzzing)
  endforeach()
endif()
