# The pair that signs the list of updates. A release names its own; all other builds of a checkout share a made one.
option(RELEASE "a build for players" OFF)
set(UPDATE_PUBLIC_KEY "" CACHE STRING "the Ed25519 key that updates must fit: 64 hexadecimal digits")
set(UPDATE_KEY_FILE "" CACHE FILEPATH "its private half, as PEM")

# The public half is what the last command makes of its DER form.
function(make_key_pair private public kind write)
  file(LOCK ${private}.lock GUARD FUNCTION)  # another build folder may be at it
  if(EXISTS ${private} AND EXISTS ${public})
    return()
  endif()
  file(REMOVE ${private} ${public})
  execute_process(COMMAND_ERROR_IS_FATAL ANY ERROR_QUIET COMMAND sh -ec [[
    umask 077
    openssl genpkey $2 -out "$0"
    openssl pkey -in "$0" -pubout -outform DER | eval "$3" > "$1"]] ${private} ${public} ${kind} ${write})
endfunction()

if(RELEASE OR UPDATE_PUBLIC_KEY OR UPDATE_KEY_FILE)
  if(NOT UPDATE_PUBLIC_KEY OR NOT EXISTS "${UPDATE_KEY_FILE}")
    message(FATAL_ERROR "A release names both UPDATE_PUBLIC_KEY and UPDATE_KEY_FILE.")
  endif()
  set(update_key_file ${UPDATE_KEY_FILE})
  set(update_public_key ${UPDATE_PUBLIC_KEY})
else()
  set(update_key_file ${CMAKE_SOURCE_DIR}/build/keys/updates.pem)
  set(update_public_file ${CMAKE_SOURCE_DIR}/build/keys/updates.pub)
  make_key_pair(${update_key_file} ${update_public_file} "-algorithm ed25519" "tail -c 32 | od -An -v -tx1 | tr -d ' \\n'")
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${update_key_file} ${update_public_file})
  file(READ ${update_public_file} update_public_key)
endif()
string(TOLOWER "${update_public_key}" update_public_key)
configure_file(cmake/UpdateKey.h.in generated/UpdateKey.h @ONLY)
