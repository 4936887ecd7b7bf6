# The content builder is made of the program's own rooms, so that it knows every type. It brings the assets up to date
# in the folder "content" beside the game. Who plays builds the game and this package; one does not wait for the other.
file(GLOB content_sources CONFIGURE_DEPENDS tools/content/*.cpp)
list(FILTER content_sources EXCLUDE REGEX "/main.cpp$")
add_library(content_builder OBJECT ${content_sources})
precompile(content_builder written)
target_include_directories(content_builder PUBLIC ${CMAKE_SOURCE_DIR})
set_source_files_properties(tools/content/ProgramNames.cpp PROPERTIES COMPILE_DEFINITIONS PROGRAM_SOURCES="${CMAKE_SOURCE_DIR}/src")

add_executable(make_content tools/content/main.cpp ${CMAKE_BINARY_DIR}/types/tessel.cpp)
precompile(make_content written)
target_link_libraries(make_content PRIVATE content_builder ${rooms} types_src)
# It waits before the game is linked, and nobody minds its size.
target_link_options(make_content PRIVATE -fuse-ld=mold -Wl,--no-gc-sections,--icf=none,-z,nopack-relative-relocs)

# Every tools/NAME/bake.py makes assets in a folder of its own; fonts come with the system's packages.
set(assets ${CMAKE_SOURCE_DIR}/assets)
if(NOT TRIALS)
  set(made ${CMAKE_BINARY_DIR}/baked-release)  # apart, for the tools make less for it of the same inputs
  set(baking TESSEL_RELEASE=1)
else()
  list(APPEND assets ${CMAKE_SOURCE_DIR}/tests/assets)
  set(made ${CMAKE_BINARY_DIR}/baked)
  set(baking --unset=TESSEL_RELEASE)
endif()
file(GLOB baked CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/tools tools/*/bake.py)
list(TRANSFORM baked REPLACE "(.*)/bake.py" "${made}/\\1")
add_custom_target(bake COMMAND ${CMAKE_COMMAND} -E env ${baking} ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/baking/run.py ${made}
                  VERBATIM USES_TERMINAL COMMENT "Making pictures and sounds")  # it tells how far it is
foreach(font NotoSansArabic-Bold NotoSans-Bold)
  configure_file(/usr/share/fonts/truetype/noto/${font}.ttf ${made}/fonts/Streaming/fonts/${font}.ttf COPYONLY)
endforeach()

if(TRIALS)  # the testers' tools have Chinese captions, and ticks
  configure_file(/usr/share/fonts/truetype/noto/NotoSansSymbols2-Regular.ttf ${made}/fonts/Streaming/fonts/NotoSansSymbols2-Regular.ttf COPYONLY)
  configure_file(/usr/share/fonts-droid-fallback/truetype/DroidSansFallback.ttf ${made}/fonts/Streaming/fonts/DroidSansFallback.ttf COPYONLY)
endif()

# The licences of fonts and libraries ask to go along.
file(STRINGS tools/packages.txt shipped REGEX "^fonts-|-dev$")
list(FILTER shipped EXCLUDE REGEX "clang|gtest|gmock|benchmark")
set(notice "")
foreach(package ${shipped})
  file(READ /usr/share/doc/${package}/copyright licence)
  string(APPEND notice "==== ${package}\n${licence}\n")
endforeach()
file(CONFIGURE OUTPUT ${made}/fonts/Streaming/NOTICE CONTENT "${notice}" @ONLY)

# What players have stands in the repository. A rehearsal has players of its own, who begin with what the others have,
# whenever somebody has deleted their records.
set(released ${CMAKE_SOURCE_DIR}/released)
set(purpose Developers)
if(FOR_PLAYERS)
  set(purpose Players)
elseif(RELEASE)
  set(purpose Rehearsal)
  set(begin COMMAND sh -c "[ -e \"$1\" ] || ! [ -e \"$0\" ] || (rm -rf \"$1.new\" && cp -r \"$0\" \"$1.new\" && mv \"$1.new\" \"$1\")" ${released} ${CMAKE_BINARY_DIR}/released)
  set(released ${CMAKE_BINARY_DIR}/released)
endif()
# In a file, for a build that stops tells its command before the fault.
list(JOIN assets "\n" folders)
list(JOIN baked "\n" baked)
file(CONFIGURE OUTPUT packing.txt CONTENT "${released}\n${update_key_file}\n${CMAKE_BINARY_DIR}/content\n${folders}\n${servers}\n${made}/fonts\n${baked}" @ONLY)
add_custom_target(package ${begin} COMMAND make_content ${purpose} packing.txt VERBATIM COMMENT "Packing the content")
add_dependencies(package bake)
if(RELEASE)
  add_custom_target(update ${begin} COMMAND make_content Update packing.txt VERBATIM COMMENT "Packing what players do not have yet")
  add_dependencies(update bake)
endif()
if(TARGET benchmarks)
  add_dependencies(benchmarks package)  # they draw what the game draws
endif()
if(TARGET fuzz)
  add_dependencies(fuzz package)  # levels and saves meet the game's own settings and story
endif()
target_link_libraries(tests PRIVATE content_builder)

# On all cores, and first: what has not changed is not played again.
cmake_host_system_information(RESULT cores QUERY NUMBER_OF_LOGICAL_CORES)
add_test(NAME FairLevels COMMAND ${CMAKE_SOURCE_DIR}/tools/levels/fair $<TARGET_FILE:tessel>)
set_tests_properties(FairLevels PROPERTIES COST 2000 PROCESSORS ${cores})
