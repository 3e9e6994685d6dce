# The sample back end by itself, for an app started with --server.
add_program(backend_server programs/backend_server.cpp)
target_link_libraries(backend_server host backend)
add_dependencies(backend_server content)
