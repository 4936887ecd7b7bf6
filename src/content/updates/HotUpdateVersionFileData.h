#pragma once
#include "config/CSVData.h"
#include "content/GameVersion.h"

/// A row of the content server's list: a patch that leads from one version to another.
class HotUpdateVersionFileData : public TamberUtils::CSVData {
 public:
  void ParseData(int64_t index, int fieldCount, const std::vector<std::string>& headers,
                 const std::vector<std::string>& values) override;
  std::string ToString() const;

  GameVersion baseVersion;
  GameVersion newVersion;
  int requirement = 0;  // the minimum level of the player
  std::string path;     // of the patch's archive on the server
  std::string md5;
};
