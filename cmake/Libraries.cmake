# External libraries. Each of them is only included by the few sources that wrap it.
find_package(PkgConfig REQUIRED)
pkg_check_modules(LIBRARIES REQUIRED sdl2 SDL2_image freetype2 raqm glesv2 egl protobuf libcurl libzip pugixml openssl
                  icu-uc icu-i18n sndfile fmt zlib)
find_path(LUA_INCLUDE lua.h PATH_SUFFIXES lua5.4 REQUIRED)
find_library(LUA_LIBRARY lua5.4-c++ REQUIRED)  # the C++ build, which throws exceptions for errors
find_library(RECAST_LIBRARY Recast REQUIRED)
find_library(DETOUR_LIBRARY Detour REQUIRED)
include_directories(SYSTEM ${LIBRARIES_INCLUDE_DIRS} ${LUA_INCLUDE})
link_libraries(${LIBRARIES_LINK_LIBRARIES} ${LUA_LIBRARY} ${RECAST_LIBRARY} ${DETOUR_LIBRARY} Threads::Threads)
find_package(Threads REQUIRED)
