# Pictures are drawn and bundles packed whenever something in content/ changes.
file(GLOB pack_sources CONFIGURE_DEPENDS tools/pack/*.cpp)
add_program(pack ${pack_sources} src/host/base/files.cpp)
target_include_directories(pack PRIVATE src)
pkg_check_modules(PNG REQUIRED IMPORTED_TARGET libpng)
target_link_libraries(pack PkgConfig::LIBRARIES PkgConfig::PNG Boost::json)

file(GLOB_RECURSE content_files CONFIGURE_DEPENDS content/*)
set(packed ${CMAKE_BINARY_DIR}/packed)
add_custom_command(OUTPUT ${packed}.stamp
  COMMAND pack ${CMAKE_SOURCE_DIR}/content ${packed} ${CMAKE_SOURCE_DIR}/build/drawn
  COMMAND ${CMAKE_COMMAND} -E create_symlink ${CMAKE_SOURCE_DIR}/backend/data ${packed}/backend
  COMMAND ${CMAKE_COMMAND} -E touch ${packed}.stamp
  DEPENDS pack ${content_files}
  COMMENT "Packing the content" VERBATIM)
add_custom_target(content ALL DEPENDS ${packed}.stamp)
add_dependencies(citywalk content)
add_dependencies(unit_tests content)
file(RELATIVE_PATH packed_from_root ${CMAKE_SOURCE_DIR} ${packed})
target_compile_definitions(unit_tests PRIVATE PACKED_FILES="${packed_from_root}")
