#pragma once
#include <functional>
#include <mutex>
#include <string>

#include "engine/core/Table.h"
#include "engine/core/Values.h"

namespace content {

/// The files that a build leaves in its folder. Each remembers what it was made from, so that only what changed is
/// made again. Several threads may make files at once.
class Outputs {
 public:
  struct Made {
    std::string Recipe, Md5;
    int64_t Size = 0;
  };

  explicit Outputs(std::string folder);
  ~Outputs();
  /// The recipe names everything that the bytes depend on.
  Made Make(const std::string& file, const std::string& recipe, const std::function<Bytes()>& make);
  Bytes Read(const std::string& file) const;
  /// Deletes what this run did not ask for, and keeps the rest for the next one. Below the folder that is kept,
  /// nothing goes.
  void Finish(const std::string& kept = "");

 private:
  bool IsWhole(const std::string& file, const Made& made) const;
  void BeginChanges();
  bool Remember(bool trusted) const;

  std::string _folder;
  Table<std::string, Made> _before, _now;
  std::mutex _lock;  // of what is remembered, not of the files
  bool _changing = false;
};

}  // namespace content
