# secret(NAME VALUE MEANING): a release names its own, for this one can be read by everybody.
macro(secret name value meaning)
  if(RELEASE AND NOT DEFINED ${name})
    message(SEND_ERROR "A release names ${name}: ${meaning}.")
  elseif(NOT DEFINED ${name})
    set(${name} ${value})
  endif()
endmacro()

# Values that belong to a build. What one build has enciphered others must read, so they are the same in all of them.
secret(TEXT_PASSWORD "l9wdkyzqys" "the password of texts that are enciphered without one of their own")
secret(TEXT_SALT "oxriov18" "what every key that is made from a password goes through")
secret(CONTENT_KEY "qEHsYbuN" "the key of sheets and scripts, before its conversion: 8 characters")
secret(CONTENT_KEY_OFFSET 3 "how far each of its characters is moved")
secret(CONTENT_START "wLdTkGpZ" "what the cipher of sheets and scripts begins with, before its conversion")
secret(CONTENT_START_OFFSET 5 "how far each of its characters is moved")
configure_file(cmake/Settings.h.in generated/Settings.h @ONLY)

# The game's accounts with the networks that bring videos. These are made up: the stand-ins take any.
set(TAPSELL_APP_KEY "made-up-tapsell-app" CACHE STRING "the game at TapsellPlus")
set(TAPSELL_REWARDED_ZONE "made-up-tapsell-zone" CACHE STRING "its zone of rewarded videos")
set(MOPUB_ANDROID_VIDEO "made-up-mopub-android" CACHE STRING "the unit of rewarded videos at MoPub")
set(MOPUB_IOS_VIDEO "made-up-mopub-ios" CACHE STRING "the same for the other phone")
configure_file(cmake/AdSettings.h.in generated/AdSettings.h @ONLY)
