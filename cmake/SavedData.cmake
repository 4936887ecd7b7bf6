# The key of what players' devices have stored is made of these two. Whoever changes them loses every saved game.
set(SAVED_INNER "zol1mrqgiltmyepjcnxvh0tdky8x" CACHE STRING "28 characters")
set(SAVED_MAGIC "kh1t7zengyc302a0ge9k" CACHE STRING "20 characters")
configure_file(cmake/SavedData.h.in generated/SavedData.h @ONLY)
