#pragma once
#include <string>

#include "engine/core/Tracked.h"
#include "engine/core/Values.h"
#include "engine/core/time/Task.h"
#include "engine/files/network/Http.h"

namespace engine {

/// Reads a shipped or stored file as if it came from the web: "file://…", "file:///…" or a plain path. It stands apart
/// from HttpTransfer, so that an address from outside never reaches a file.
class FileRequest : public Tracked {
 public:
  explicit FileRequest(const std::string& address);
  FileRequest(const FileRequest&) = delete;
  FileRequest& operator=(const FileRequest&) = delete;

  bool Done() const;
  float Progress() const;
  Failure Kind() const;  // Network: there is no such file
  std::string Error() const;
  const Bytes& Body() const;
  std::string Text() const;
  void Abort();
  /// Reads it inside this call.
  void Wait();

 private:
  /// None while it is read, when it was aborted, and when there is no such file.
  const Bytes* Read() const;
  std::string _path;
  Task<std::optional<Bytes>> _reading;
  bool _aborted = false;
};

}  // namespace engine
