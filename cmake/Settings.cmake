# Values that belong to a build. What one build has enciphered others must read, so they are the same in all of them.
set(TEXT_PASSWORD "l9wdkyzqys" CACHE STRING "the password of texts that are enciphered without one of their own")
set(TEXT_SALT "oxriov18" CACHE STRING "what every key that is made from a password goes through")
configure_file(cmake/Settings.h.in generated/Settings.h @ONLY)
