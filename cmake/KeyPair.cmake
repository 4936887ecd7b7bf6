# make_key(FILE OPTION…) creates a private key, if FILE doesn't exist yet. Such keys are never used in builds for
# players. The options are those of "openssl genpkey".
function(make_key file)
  file(LOCK ${file}.lock GUARD FUNCTION)  # another build folder may do the same at this moment
  if(NOT EXISTS ${file})
    execute_process(COMMAND_ERROR_IS_FATAL ANY ERROR_QUIET COMMAND sh -ec [[
      umask 077
      openssl genpkey "$@" -out "$0.new"
      mv "$0.new" "$0"]] ${file} ${ARGN})
  endif()
endfunction()

# public_half(VARIABLE FILE COMMAND) reads the public key that belongs to the private key in FILE. COMMAND converts it
# from DER to text. VARIABLE is empty if FILE contains no key.
function(public_half variable file write)
  execute_process(OUTPUT_VARIABLE half ERROR_QUIET
                  COMMAND sh -c [[openssl pkey -in "$0" -pubout -outform DER | eval "$1"]] "${file}" ${write})
  if(half)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${file})
  endif()
  set(${variable} "${half}" PARENT_SCOPE)
endfunction()
