#pragma once
#include <functional>
#include <mutex>
#include <string>

#include "engine/core/Table.h"
#include "engine/core/Values.h"

namespace content {

/// The files that a build leaves in its folder. Remembers what each file was made from, so that only changed files are
/// made again. Thread-safe.
class Outputs {
 public:
  struct Made {
    std::string Recipe, Md5;
    int64_t Size = 0;
  };

  explicit Outputs(std::string folder);
  ~Outputs();
  /// Writes the file, unless it already exists and was made from the same recipe. The recipe must contain everything
  /// that the result depends on.
  Made Make(const std::string& file, const std::string& recipe, const std::function<Bytes()>& make);
  Bytes Read(const std::string& file) const;
  /// Deletes the files for which Make() was not called in this run, except those in the folder `kept`.
  void DeleteOutdated(const std::string& kept = "");

 private:
  bool IsWhole(const std::string& file, const Made& made) const;
  void MarkRecipesUntrusted();
  bool StoreRecipes(bool trusted) const;

  std::string _folder;
  Table<std::string, Made> _before, _now;
  std::mutex _lock;  // protects _now and _changing
  bool _changing = false;
};

}  // namespace content
