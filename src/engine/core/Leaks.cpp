/// What other libraries keep until the end is none of ours. Each program with a sanitizer of leaks asks for this.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libdbus-1\n"          // the window's connection to the desktop
         "leak:libgallium\n"         // the graphics driver, when it compiles a shader for the first time
         "leak:vorbis_info_init\n";  // a sound file that ends too early
}
