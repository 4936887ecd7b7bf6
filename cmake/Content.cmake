# The content builder is made of the program's own rooms, so that it knows every type. It brings the assets up to date
# whenever the game is built, into the folder "content" beside it.
file(GLOB content_sources CONFIGURE_DEPENDS tools/content/*.cpp)
list(FILTER content_sources EXCLUDE REGEX "/main.cpp$")
add_library(content_builder OBJECT ${content_sources})
precompile(content_builder written)
target_include_directories(content_builder PUBLIC ${CMAKE_SOURCE_DIR})

add_executable(make_content tools/content/main.cpp ${CMAKE_BINARY_DIR}/types/tessel.cpp)
precompile(make_content written)
target_link_libraries(make_content PRIVATE content_builder ${rooms} types_src)

# Pictures and sounds are made by code, and fonts come with the system's packages.
set(made ${CMAKE_BINARY_DIR}/made)
file(GLOB drawers CONFIGURE_DEPENDS tools/pictures/*.py)
add_custom_command(OUTPUT ${made}/pictures DEPENDS ${drawers} VERBATIM COMMENT "Drawing pictures"
  COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/pictures/bake.py ${made}/Resources
  COMMAND ${CMAKE_COMMAND} -E touch ${made}/pictures)
set(sounds ${CMAKE_SOURCE_DIR}/assets/Streaming/Sounds/sounds.json)
file(GLOB instruments CONFIGURE_DEPENDS tools/sounds/*.py)
add_custom_command(OUTPUT ${made}/sounds DEPENDS ${instruments} ${sounds} VERBATIM COMMENT "Making sounds"
  COMMAND ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/sounds/bake.py ${sounds} ${made}
  COMMAND ${CMAKE_COMMAND} -E touch ${made}/sounds)
foreach(font NotoSansArabic-Bold NotoSans-Bold)
  configure_file(/usr/share/fonts/truetype/noto/${font}.ttf ${made}/Streaming/fonts/${font}.ttf COPYONLY)
endforeach()

add_custom_target(package COMMAND make_content ${CMAKE_BINARY_DIR}/content ${CMAKE_SOURCE_DIR}/assets ${made}
                  DEPENDS ${made}/pictures ${made}/sounds VERBATIM)
add_dependencies(tessel package)
if(TARGET benchmarks)
  add_dependencies(benchmarks package)  # they draw what the game draws
endif()
target_link_libraries(tests PRIVATE content_builder)
