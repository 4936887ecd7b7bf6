# A made pair, for builds that no player gets. The public half is what the last command makes of its DER form.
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
