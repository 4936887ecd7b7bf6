#pragma once
#include <memory>
#include <string>

#include "engine/core/Table.h"
#include "engine/files/text/Date.h"
#include "tools/content/WrittenSheet.h"

namespace content {

/// What sheets said before, as the project's history keeps them. Where there is none, they were always as they are.
class EarlierSheets {
 public:
  /// Whether this cell, below that column and in a row that begins so, stood there before that day and has stayed.
  bool HadBefore(const Date& day, const std::string& file, const std::string& key, const std::string& column,
                 const std::string& cell);

 private:
  bool Had(const std::string& commit, const std::string& file, const std::string& key, const std::string& column,
           const std::string& cell);

  Table<std::string, std::shared_ptr<const WrittenSheet>> _read;  // by commit and file; none where it cannot be read
};

}  // namespace content
