# messages(TARGET FOLDER) generates the C++ classes of all protobuf schemas in a folder. They are compiled with other
# options than our own code. Sources include them as "NAME.pb.h".
find_program(PROTOC protoc REQUIRED)
function(messages target folder)
  file(GLOB schemas CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.proto)
  set(out ${CMAKE_BINARY_DIR}/${target})
  foreach(schema ${schemas})
    cmake_path(GET schema STEM name)
    list(APPEND sources ${out}/${name}.pb.cc)
    list(APPEND headers ${out}/${name}.pb.h)
  endforeach()
  add_custom_command(OUTPUT ${sources} ${headers} DEPENDS ${schemas} VERBATIM COMMENT "Generating ${target}"
    COMMAND ${CMAKE_COMMAND} -E make_directory ${out}
    COMMAND ${PROTOC} --proto_path=${CMAKE_SOURCE_DIR}/${folder} --cpp_out=${out} ${schemas})
  add_library(${target} OBJECT ${sources})
  target_include_directories(${target} SYSTEM PUBLIC ${out})
  target_compile_options(${target} PRIVATE -w ${GENERATED})
endfunction()

messages(test_messages tests/engine/files)
messages(messages proto)
link_libraries(messages)
