# Draws one layout into a picture, from the project's root:  build/release/show_layout LoginGui login.png
add_program(show_layout programs/show_layout.cpp)
target_link_libraries(show_layout host core app backend)
target_compile_definitions(show_layout PRIVATE PACKED_FILES="${packed_from_root}")
add_dependencies(show_layout content)
