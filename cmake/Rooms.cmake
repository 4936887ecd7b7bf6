# Every folder below src/ that holds sources is a room; adding a file edits no list.
file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/src src/*.cpp)
list(FILTER sources EXCLUDE REGEX "^app/main.cpp$")
foreach(source ${sources})
  cmake_path(GET source PARENT_PATH room)
  string(REPLACE "/" "_" room ${room})
  list(APPEND rooms ${room})
  list(APPEND ${room}_sources src/${source})
endforeach()
list(REMOVE_DUPLICATES rooms)
foreach(room ${rooms})
  add_library(${room} OBJECT ${${room}_sources})
  precompile(${room} written)
endforeach()

add_executable(tessel src/app/main.cpp)
precompile(tessel written)
target_link_libraries(tessel PRIVATE ${rooms})

file(GLOB_RECURSE test_sources CONFIGURE_DEPENDS tests/*.cpp)
add_executable(tests EXCLUDE_FROM_ALL ${test_sources})
precompile(tests written)
target_include_directories(tests PRIVATE tests)
target_link_libraries(tests PRIVATE ${rooms} test_messages gtest gmock)

file(GLOB_RECURSE bench_sources CONFIGURE_DEPENDS bench/*.cpp)
if(bench_sources)
  add_executable(benchmarks EXCLUDE_FROM_ALL ${bench_sources})
  precompile(benchmarks written)
  target_link_libraries(benchmarks PRIVATE ${rooms} benchmark)
endif()

# One ctest entry a suite, asked of the program itself, so that none can be forgotten.
add_custom_command(TARGET tests POST_BUILD VERBATIM
  COMMAND ${CMAKE_COMMAND} -DPROGRAM=$<TARGET_FILE:tests> -DOUT=${CMAKE_BINARY_DIR}/suites.cmake -P ${CMAKE_SOURCE_DIR}/cmake/Suites.cmake)
enable_testing()
set_property(DIRECTORY APPEND PROPERTY TEST_INCLUDE_FILES ${CMAKE_BINARY_DIR}/suites.cmake)
