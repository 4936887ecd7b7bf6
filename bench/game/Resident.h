#pragma once
#include <fcntl.h>
#include <unistd.h>

#include <cstdint>
#include <cstdio>

/// Returns the memory that the process uses (resident set size), including code, libraries and drivers. Doesn't
/// allocate memory.
inline int64_t ResidentBytes() {
  static const int file = open("/proc/self/statm", O_RDONLY);
  char text[128] = "";
  long long pages = 0;
  if (pread(file, text, sizeof text - 1, 0) < 0 || sscanf(text, "%*d %lld", &pages) != 1) _exit(2);
  return pages * getpagesize();
}
