# The version is only defined in assets/build.json, so that the program and its content always have the same one.
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS assets/build.json)
file(READ assets/build.json build_settings)
if(NOT build_settings MATCHES "\"version\": *\"([0-9]+\\.[0-9]+\\.[0-9]+)\"")
  message(FATAL_ERROR "assets/build.json: the version is missing, or is not a version such as \"1.0.0\"")
endif()
set(VERSION "${CMAKE_MATCH_1}")
