#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Table.h"
#include "engine/files/text/Date.h"
#include "tools/content/WrittenSheet.h"

namespace content {

/// Reads earlier versions of sheets from the Git history. Without a history, sheets count as unchanged.
class EarlierSheets {
 public:
  /// Identifies cells of a sheet: the column `Column` of all rows whose first cell is `Key`.
  struct Place {
    std::string File, Key, Column;
  };
  /// True if the cell got this content before that day, and has had it since then.
  bool HadValueBefore(const Date& day, const Place& place, const std::string& value);
  /// Returns the content of these cells in the last commit. Empty if the rows didn't exist.
  std::vector<std::string> CellsOfLastCommit(const Place& place) { return CellsOf("HEAD", place); }

 private:
  /// Returns null if the commit has no such sheet, or if it can't be read.
  std::shared_ptr<const WrittenSheet> Read(const std::string& commit, const std::string& file);
  std::vector<std::string> CellsOf(const std::string& commit, const Place& place);

  Table<std::string, std::shared_ptr<const WrittenSheet>> _read;  // keys: commit and file
};

}  // namespace content
