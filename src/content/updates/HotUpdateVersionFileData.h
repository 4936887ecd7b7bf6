#pragma once
#include "config/CSVData.h"
#include "content/GameVersion.h"

/// A row of the content server's list: one patch, which leads from a version to another.
class HotUpdateVersionFileData : public TamberUtils::CSVData {
 public:
  void ParseData(int64_t index, int fieldCount, const std::vector<std::string>& headers,
                 const std::vector<std::string>& values) override;
  std::string ToString() const;

  GameVersion baseVersion;
  GameVersion newVersion;
  int requirement = 0;  // the lowest player level that gets it
  std::string path;     // of its archive
  std::string md5;
};
