#pragma once
#include "config/RowSheet.h"

class PersonBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string PersonId;
  std::string Name;
  std::string DrawableId;  // key in DrawableResInfoSheet
  std::string ComicPrefix;
  int TalkPopGroup = 0;
  float WalkSpeed = 0;
  float RunSpeed = 0;
  bool DontDestroy = false;  // true: the person isn't removed after a screenplay, and its spawn point never changes
  bool IsUseFootShadow = false;
  std::string TemplateName;  // prefab below Prefab/
  int PlotLine = 0;          // the group of automatic scenes in which the person plays, see EAutoPlotLine
};

/// The people and animals of the home.
class PersonBaseInfoSheet : public KeyedSheet<PersonBaseInfoData, &PersonBaseInfoData::PersonId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Person/PersonBaseInfo";
  PersonBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}

  Shared<const PersonBaseInfoData> GetPersonBaseInfoData(const std::string& PersonId) const;
};
