#pragma once
#include <string>

#include "engine/core/Tracked.h"
#include "engine/core/Values.h"
#include "engine/files/Http.h"

namespace engine {

/// Reads a shipped or stored file as if it came from the web: "file://…", "file:///…" or a plain path.
/// It is apart from HttpTransfer, so that an address from outside never reaches a file.
class FileRequest : public Tracked {
 public:
  explicit FileRequest(std::string address);
  FileRequest(const FileRequest&) = delete;
  FileRequest& operator=(const FileRequest&) = delete;
  ~FileRequest() override;

  bool Done() const;
  float Progress() const;
  Failure Kind() const;
  std::string Error() const;
  const Bytes& Body() const;
  std::string Text() const;
  void Abort();
  void Wait();  // ends it inside this call

  /// Ends all requests of the frames before.
  static void PollAll();

 private:
  std::string _address;
  std::string _error;
  Bytes _body;
  Failure _kind = Failure::None;
  bool _done = false;
};

}  // namespace engine
