#pragma once
#include <sys/mount.h>

#include <string>

#include "engine/files/Files.h"

/// Mounts a disk of this size in bytes on a folder. IsThere() returns false if the system doesn't allow it.
class SmallDisk {
 public:
  SmallDisk(const std::string& folder, int64_t bytes)
      : _folder(folder),
        _isThere(mount("tmpfs", folder.c_str(), "tmpfs", 0, ("size=" + std::to_string(bytes)).c_str()) == 0) {}
  ~SmallDisk() {
    if (_isThere) umount2(_folder.c_str(), MNT_DETACH);
  }
  SmallDisk(const SmallDisk&) = delete;
  SmallDisk& operator=(const SmallDisk&) = delete;

  bool IsThere() const { return _isThere; }
  /// Fills the disk, as other applications would.
  void Fill() const { FileStream::Open(_folder + "/others", FileStream::Mode::Save)->Reserve(1 << 20); }
  void Free() const { Files::Delete(_folder + "/others"); }

 private:
  std::string _folder;
  bool _isThere;
};
