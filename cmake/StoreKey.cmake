# The public key for checking the store's signature of a purchase. Builds for players need the key of their store. All
# other builds share a generated key, which the local stub of the store signs with. "none" accepts all purchases, for
# stores without signatures.
set(store_public_key "${STORE_PUBLIC_KEY}")
set(stand_in_store_key "")
if(STORE_PUBLIC_KEY STREQUAL "none")
  set(store_public_key "")
elseif(STORE_PUBLIC_KEY OR FOR_PLAYERS)
  execute_process(RESULT_VARIABLE fault OUTPUT_QUIET ERROR_QUIET COMMAND sh -ec [[
    printf %s "$0" | base64 -d | openssl rsa -pubin -inform DER -noout]] "${STORE_PUBLIC_KEY}")
  if(fault)
    list(APPEND refused "  STORE_PUBLIC_KEY: the key that checks the store's receipts: RSA in Base64, as the store's console shows it")
  endif()
else()
  set(store_key_file ${CMAKE_SOURCE_DIR}/build/keys/store.pem)
  make_key(${store_key_file} -algorithm RSA -pkeyopt rsa_keygen_bits:2048)
  public_half(store_public_key ${store_key_file} "base64 -w0")
  file(READ ${store_key_file} stand_in_store_key)
endif()
configure_file(cmake/StoreKey.h.in generated/StoreKey.h @ONLY)
