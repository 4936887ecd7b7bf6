# The key of what players' devices have stored is made of these two. Whoever changes them loses every saved game.
secret(SAVED_INNER "zol1mrqgiltmyepjcnxvh0tdky8x" "28 characters")
secret(SAVED_MAGIC "kh1t7zengyc302a0ge9k" "20 characters")
configure_file(cmake/SavedData.h.in generated/SavedData.h @ONLY)
