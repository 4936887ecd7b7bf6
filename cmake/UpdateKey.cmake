# The key that signs the list of content updates. Builds for players need a key of their own. All other builds in a
# checkout share a generated one.
set(update_key_file "${UPDATE_KEY_FILE}")
if(NOT FOR_PLAYERS AND NOT update_key_file)
  set(update_key_file ${CMAKE_SOURCE_DIR}/build/keys/updates.pem)
  make_key(${update_key_file} -algorithm ed25519)
endif()
if(update_key_file)
  cmake_path(ABSOLUTE_PATH update_key_file BASE_DIRECTORY ${CMAKE_SOURCE_DIR})  # the content is packed from another folder
endif()
public_half(public "${update_key_file}" "od -An -v -tx1 | tr -d ' \\n'")
if(NOT public MATCHES "^302a300506032b6570032100(.+)$")  # the DER header of every Ed25519 public key
  list(APPEND refused "  UPDATE_KEY_FILE: the file with the key that signs updates (Ed25519, PEM). Now it is \"${update_key_file}\"")
endif()
set(update_public_key "${CMAKE_MATCH_1}")
configure_file(cmake/UpdateKey.h.in generated/UpdateKey.h @ONLY)
