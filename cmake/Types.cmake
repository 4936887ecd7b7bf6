# Descriptions of all classes, written by tools/types from the headers. TYPES_ROOT_sources and TYPES_PROGRAM_source name
# the generated sources: one list a folder of headers, one source a program that lists all its classes.
find_program(PYTHON python3 PATHS /usr/bin NO_DEFAULT_PATH REQUIRED)  # not a slow front end of it
set(types ${PYTHON} ${CMAKE_SOURCE_DIR}/tools/types/describe.py)
file(GLOB_RECURSE written CONFIGURE_DEPENDS src/*.h src/*.cpp tests/*.h tests/*.cpp bench/*.h bench/*.cpp)
file(GLOB scanner CONFIGURE_DEPENDS tools/types/*)
execute_process(COMMAND ${types} --list ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR}/types
                OUTPUT_VARIABLE TYPES COMMAND_ERROR_IS_FATAL ANY)
add_custom_command(OUTPUT ${TYPES} DEPENDS ${written} ${scanner} VERBATIM COMMENT "Describing types"
  COMMAND ${types} ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR}/types)

# add_types(ROOT) makes the object library types_ROOT of the classes in the headers below that folder.
function(add_types root)
  set(sources ${TYPES})
  list(FILTER sources INCLUDE REGEX "/types/${root}/")
  add_library(types_${root} OBJECT ${sources})
  precompile(types_${root} generated)
  target_include_directories(types_${root} PRIVATE ${root})
endfunction()
