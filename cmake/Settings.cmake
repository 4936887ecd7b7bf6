# Values that belong to a build. What one build has enciphered others must read, so they are the same in all of them.
set(TEXT_PASSWORD "l9wdkyzqys" CACHE STRING "the password of texts that are enciphered without one of their own")
set(TEXT_SALT "oxriov18" CACHE STRING "what every key that is made from a password goes through")
set(CONTENT_KEY "qEHsYbuN" CACHE STRING "the key of sheets and scripts, before its conversion: 8 characters")
set(CONTENT_KEY_OFFSET 3 CACHE STRING "how far each of its characters is moved")
set(CONTENT_START "wLdTkGpZ" CACHE STRING "what the cipher of sheets and scripts begins with, before its conversion")
set(CONTENT_START_OFFSET 5 CACHE STRING "how far each of its characters is moved")
configure_file(cmake/Settings.h.in generated/Settings.h @ONLY)

# The game's accounts with the networks that bring videos.
set(TAPSELL_APP_KEY "wyvmkulezxanfoqcutybwhamelvixorzaqepwinkudysotgabmerflyhozucintarvekjo" CACHE STRING "the game at TapsellPlus")
set(TAPSELL_REWARDED_ZONE "a93c07be51d4f86e2b7a0c19" CACHE STRING "its zone of rewarded videos")
set(MOPUB_ANDROID_VIDEO "3c8d1f7a97e14b6d5a1c8e7f20b9d463" CACHE STRING "the unit of rewarded videos at MoPub")
set(MOPUB_IOS_VIDEO "e7b2c94d0a5f1836ab2e7d90c4f5b81a" CACHE STRING "the same for the other phone")
configure_file(cmake/AdSettings.h.in generated/AdSettings.h @ONLY)
