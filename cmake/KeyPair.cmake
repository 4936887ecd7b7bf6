# make_key(FILE OPTION…): a key for builds that no player gets; openssl genpkey tells the options.
function(make_key file)
  file(LOCK ${file}.lock GUARD FUNCTION)  # another build folder may be at it
  if(NOT EXISTS ${file})
    execute_process(COMMAND_ERROR_IS_FATAL ANY ERROR_QUIET COMMAND sh -ec [[
      umask 077
      openssl genpkey "$@" -out "$0.new"
      mv "$0.new" "$0"]] ${file} ${ARGN})
  endif()
endfunction()

# public_half(VARIABLE FILE COMMAND): of a private key, as the command writes its DER form; nothing if the file holds none.
function(public_half variable file write)
  execute_process(OUTPUT_VARIABLE half ERROR_QUIET
                  COMMAND sh -c [[openssl pkey -in "$0" -pubout -outform DER | eval "$1"]] "${file}" ${write})
  if(half)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${file})
  endif()
  set(${variable} "${half}" PARENT_SCOPE)
endfunction()
