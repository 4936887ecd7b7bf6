#pragma once
#include <memory>
#include <mutex>
#include <string>

#include "engine/files/Zip.h"

namespace engine {

/// Sound files in an archive or in a folder. An archive stays open, so that its file on the disk can be replaced.
/// Thread-safe.
class SoundPackage {
 public:
  /// Creates a package that reads the sound files in the game's own folder Sounds. If an update has replaced such a
  /// file, Read() returns the new one.
  SoundPackage() = default;
  /// Throws ZipError if the path is neither an archive nor a folder.
  explicit SoundPackage(const std::string& path);
  /// An example of `file` is "Match/pop.wav".
  bool Has(const std::string& file) const;
  Bytes Read(const std::string& file) const;

 private:
  int EntryIndex(const std::string& file) const;
  std::string PathOf(const std::string& file) const;
  std::string _folder;  // empty for an archive, and for the package of the game
  std::unique_ptr<ZipReader> _archive;
  mutable std::mutex _readLock;
};

}  // namespace engine
