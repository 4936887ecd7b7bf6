# What the store signs purchases with. Players' builds name their store's key; in all others the stand-in of the store signs
# with a made one, which they share. "none" takes every purchase, for a store that signs nothing.
set(store_public_key "${STORE_PUBLIC_KEY}")
set(stand_in_store_key "")
if(STORE_PUBLIC_KEY STREQUAL "none")
  set(store_public_key "")
elseif(STORE_PUBLIC_KEY OR FOR_PLAYERS)
  execute_process(RESULT_VARIABLE fault OUTPUT_QUIET ERROR_QUIET COMMAND sh -ec [[
    printf %s "$0" | base64 -d | openssl rsa -pubin -inform DER -noout]] "${STORE_PUBLIC_KEY}")
  if(fault)
    list(APPEND refused "  STORE_PUBLIC_KEY: what receipts must fit: RSA in Base64, as the store's console shows it")
  endif()
else()
  set(store_key_file ${CMAKE_SOURCE_DIR}/build/keys/store.pem)
  make_key(${store_key_file} -algorithm RSA -pkeyopt rsa_keygen_bits:2048)
  public_half(store_public_key ${store_key_file} "base64 -w0")
  file(READ ${store_key_file} stand_in_store_key)
endif()
configure_file(cmake/StoreKey.h.in generated/StoreKey.h @ONLY)
