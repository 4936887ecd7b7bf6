#pragma once
#include <sys/resource.h>

#include <csignal>

/// Simulates a full disk: while this object exists, the program can't write files beyond this length in bytes. This
/// includes the output of the tests themselves.
class FileLimit {
 public:
  explicit FileLimit(rlim_t length) : _onLimit(std::signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &_usual);
    const rlimit small{length, _usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
  }
  ~FileLimit() {
    setrlimit(RLIMIT_FSIZE, &_usual);
    std::signal(SIGXFSZ, _onLimit);
  }
  FileLimit(const FileLimit&) = delete;
  FileLimit& operator=(const FileLimit&) = delete;

 private:
  void (*_onLimit)(int);
  rlimit _usual;
};
