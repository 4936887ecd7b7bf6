#pragma once
#include <string>

#include "engine/core/Tracked.h"
#include "engine/core/Values.h"
#include "engine/core/time/Task.h"
#include "engine/files/network/Http.h"

namespace engine {

/// Reads a local file, with the interface of a web request. The address can be "file://…", "file:///…" or a plain path.
/// HttpTransfer can't read local files, so a URL that a server has sent never opens one.
class FileRequest : public Tracked {
 public:
  explicit FileRequest(const std::string& address);
  FileRequest(const FileRequest&) = delete;
  FileRequest& operator=(const FileRequest&) = delete;

  bool Done() const;
  float Progress() const;
  Failure Kind() const;  // Failure::Network if the file doesn't exist, as for a download
  std::string Error() const;
  const Bytes& Body() const;
  std::string Text() const;
  void Abort();
  /// Reads the file synchronously.
  void Wait();

 private:
  /// Returns the content of the file. Returns null while the file is being read, after Abort(), and if the file doesn't
  /// exist.
  const Bytes* LoadedContent() const;
  std::string _path;
  Task<std::optional<Bytes>> _reading;
  bool _aborted = false;
};

}  // namespace engine
