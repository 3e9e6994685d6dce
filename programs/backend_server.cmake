# The sample back end by itself, for an app started with --server.
add_program(backend_server programs/backend_server.cpp)
target_link_libraries(backend_server host backend)
target_compile_definitions(backend_server PRIVATE
  SAMPLE_DATA="${CMAKE_SOURCE_DIR}/backend/data" PACKED_FILES="${CMAKE_BINARY_DIR}/packed/server")
