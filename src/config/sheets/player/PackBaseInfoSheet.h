#pragma once
#include "config/RowSheet.h"

class PackBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string PackName;
  std::string AbPath;
  std::vector<std::string> PackTags;
  std::vector<std::string> ActivityIdArr;  // live events that need the pack
  bool Enabled = false;
  std::string CheckTag;  // the pack is only needed if the home has this style
  bool IsWwiseAudio = false;
};

/// The bundles of each resource pack. The pack "StreamingAssets" is installed with the game.
class PackBaseInfoSheet : public GroupedSheet<PackBaseInfoData, &PackBaseInfoData::PackName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Resource/PackBaseInfo";
  PackBaseInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}
  void Init() override;

  RowGroup<PackBaseInfoData> GetPackBaseInfoDataList(const std::string& PackName) const;
  // These two functions only return enabled rows.
  RowGroup<PackBaseInfoData> GetDataListWithTag(const std::string& tag) const;
  RowGroup<PackBaseInfoData> GetDataListWithActivityId(const std::string& activityId) const;

  TamberUtils::Rows<PackBaseInfoData> DataList;  // the enabled rows

 private:
  using Index = Table<std::string, RowGroup<PackBaseInfoData>>;
  void InitEnabledData();
  void InitDataDictWithTag();
  void InitDataDictWithActivityId();

  Index dataDictWithTag;
  Index dataDictWithActivityId;
};
