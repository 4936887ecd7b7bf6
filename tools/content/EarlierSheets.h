#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Table.h"
#include "engine/files/text/Date.h"
#include "tools/content/WrittenSheet.h"

namespace content {

/// What sheets said before, as the project's history keeps them. Where there is none, they were always as they are.
class EarlierSheets {
 public:
  /// A place in a sheet: below that column, in the rows that begin with the key.
  struct Place {
    std::string File, Key, Column;
  };
  /// Whether this cell stood there before that day, and has stayed.
  bool HadBefore(const Date& day, const Place& place, const std::string& cell);
  /// What stood there at the last commit; none where it was not there.
  std::vector<std::string> Last(const Place& place) { return CellsOf("HEAD", place); }

 private:
  /// None when it cannot be read.
  std::shared_ptr<const WrittenSheet> Read(const std::string& commit, const std::string& file);
  std::vector<std::string> CellsOf(const std::string& commit, const Place& place);

  Table<std::string, std::shared_ptr<const WrittenSheet>> _read;  // by commit and file
};

}  // namespace content
