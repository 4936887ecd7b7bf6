#include "engine/files/FileRequest.h"

#include "engine/core/time/Workers.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

std::string PathOf(const std::string& address) {
  constexpr std::string_view Scheme = "file://";
  return address.starts_with(Scheme) ? address.substr(Scheme.size()) : address;
}

}  // namespace

FileRequest::FileRequest(const std::string& address)
    : _path(PathOf(address)), _reading(Workers::Run([path = _path] { return Files::Read(path); })) {}

void FileRequest::Wait() {
  if (Done()) return;
  Answer<std::optional<Bytes>> now;
  _reading = now.Task();
  now.Give(Files::Read(_path));
}

const Bytes* FileRequest::LoadedContent() const {
  if (!Done() || _aborted) return nullptr;
  const std::optional<Bytes>& read = _reading.Get();
  return read ? &*read : nullptr;
}

bool FileRequest::Done() const { return _reading.Done(); }
float FileRequest::Progress() const { return Done() ? 1 : 0; }

Failure FileRequest::Kind() const {
  if (!Done() || LoadedContent()) return Failure::None;
  return _aborted ? Failure::Aborted : Failure::Network;
}

std::string FileRequest::Error() const {
  if (Kind() == Failure::None) return "";
  return _aborted ? "aborted" : "there is no file " + _path;
}

const Bytes& FileRequest::Body() const {
  static const Bytes Nothing;
  const Bytes* read = LoadedContent();
  return read ? *read : Nothing;
}

std::string FileRequest::Text() const { return {Body().begin(), Body().end()}; }

void FileRequest::Abort() {
  if (!Done()) _aborted = true;
}

}  // namespace engine
