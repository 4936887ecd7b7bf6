#pragma once
#include <fcntl.h>
#include <unistd.h>

#include <cstdint>
#include <cstdio>

/// All pages that the process has in memory, those of its program, its libraries and its driver too. It allocates
/// nothing.
inline int64_t ResidentBytes() {
  static const int file = open("/proc/self/statm", O_RDONLY);
  char text[128] = "";
  long long pages = 0;
  if (pread(file, text, sizeof text - 1, 0) < 0 || sscanf(text, "%*d %lld", &pages) != 1) _exit(2);
  return pages * getpagesize();
}
