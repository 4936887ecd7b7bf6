#pragma once
#include <memory>
#include <mutex>
#include <string>

#include "engine/files/Zip.h"

namespace engine {

/// Sound files in an archive or in a folder. An archive stays open, so that another one may take its place on the disk.
/// Free on every thread.
class SoundPackage {
 public:
  /// Those that are shipped as plain files, or come in their place with an update.
  SoundPackage() = default;
  /// Throws ZipError when there is neither.
  explicit SoundPackage(const std::string& path);
  /// "Match/pop.wav".
  bool Has(const std::string& file) const;
  Bytes Read(const std::string& file) const;

 private:
  int Entry(const std::string& file) const;
  std::string PlaceOf(const std::string& file) const;
  std::string _folder;  // empty for an archive, and for what is shipped
  std::unique_ptr<ZipReader> _archive;
  mutable std::mutex _reading;
};

}  // namespace engine
