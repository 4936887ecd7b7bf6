# Values that belong to a build. What one build has enciphered others must read, so they are the same in all of them.
set(TEXT_PASSWORD "l9wdkyzqys" CACHE STRING "the password of texts that are enciphered without one of their own")
set(TEXT_SALT "oxriov18" CACHE STRING "what every key that is made from a password goes through")
set(CONTENT_KEY "qEHsYbuN" CACHE STRING "the key of sheets and scripts, before its conversion: 8 characters")
set(CONTENT_KEY_OFFSET 3 CACHE STRING "how far each of its characters is moved")
set(CONTENT_START "wLdTkGpZ" CACHE STRING "what the cipher of sheets and scripts begins with, before its conversion")
set(CONTENT_START_OFFSET 5 CACHE STRING "how far each of its characters is moved")
configure_file(cmake/Settings.h.in generated/Settings.h @ONLY)
