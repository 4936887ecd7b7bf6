#pragma once

/// Names of the panels that are written in C++, and of the panels that they open.
struct PopPanelCSDefine {
  static constexpr const char* PChristmasMain = "Christmas/CSPChristmasMain";
  static constexpr const char* PChristmasIns = "Christmas/CSPInstruction";
  static constexpr const char* PChristmasDecDone = "Christmas/CSPDecDoneTip";
  static constexpr const char* PChristmasLackCoinTip = "Christmas/CSPCoinNotEnoughTip";
  static constexpr const char* PChristmasRecycleCoin = "Christmas/CSPRecycleCoin";
  static constexpr const char* PChristmasPreviewAll = "Christmas/CSPPreviewAll";
  static constexpr const char* PChristmasPreSuccess = "Christmas/CSPPreSuccess";
  static constexpr const char* PChristmasDoubleTip = "Christmas/CSPDoubleTip";
  static constexpr const char* PDecorateSelect = "PanelDecorateSelect";
  static constexpr const char* PDecorateBuy = "PanelDecorateBuy";
  static constexpr const char* PDecorateBuySubline = "PanelDecorateBuySubline";
  static constexpr const char* PSafeboxMain = "Safebox/CSPSafeboxMain";
  static constexpr const char* PSafeboxConfirm = "Safebox/CSPConfirm";
  static constexpr const char* PSafeboxIns = "Safebox/CSPInstruction";
  static constexpr const char* PSafeboxNotEnoughTip = "Safebox/CSPNotEnoughTip";
  static constexpr const char* PSafeboxPreSuccess = "Safebox/CSPPreSuccess";
  static constexpr const char* PPocketBuildingCollect = "PocketBuilding/CSPCollect";
  static constexpr const char* PPocketBuildingStartUp = "PocketBuilding/CSPStartUp";
  static constexpr const char* PPocketBuildingPreSuccess = "PocketBuilding/CSPPreSuccess";
  static constexpr const char* PPocketBuildingLevelStartTip = "PocketBuilding/CSPLevelStartTip";
  static constexpr const char* PPocketBuildingIns = "PocketBuilding/CSPInstruction";
  static constexpr const char* PFlowerMain = "Flower/CSPFlowerMain";
  static constexpr const char* PShurikenMain = "Shuriken/CSPShurikenMain";
  static constexpr const char* PConstructMain = "ConstructAct/LunarFestival/CSPConstructMain";
  static constexpr const char* PConstructIns = "ConstructAct/LunarFestival/CSPInstruction";
  static constexpr const char* PConstructDecDone = "ConstructAct/LunarFestival/CSPDecDoneTip";
  static constexpr const char* PConstructLackCoinTip = "ConstructAct/LunarFestival/CSPCoinNotEnoughTip";
  static constexpr const char* PConstructRecycleCoin = "ConstructAct/LunarFestival/CSPRecycleCoin";
  static constexpr const char* PConstructPreviewAll = "ConstructAct/LunarFestival/CSPPreviewAll";
  static constexpr const char* PConstructPreSuccess = "ConstructAct/LunarFestival/CSPPreSuccess";
  static constexpr const char* PConstructDoubleTip = "ConstructAct/LunarFestival/CSPDoubleTip";
  static constexpr const char* PSublineConstructMainHawaii2020 = "SublineConstructHawaii2020/CSPSublineConstructMain";
  static constexpr const char* PSublineConstructLifeBuyHawaii2020 =
      "SublineConstructHawaii2020/CSPSublineConstructLifeBuy";
  static constexpr const char* PSublineConstructGuideHawaii2020 = "SublineConstructHawaii2020/CSPGuide";
  static constexpr const char* PSublineConstructPreviewHawaii2020 = "SublineConstructHawaii2020/CSPPreviewAll";
  static constexpr const char* PLanternMain = "PanelMainLineActivity";
  static constexpr const char* PStartLevel = "StartLevel";
  static constexpr const char* PLifeBuy = "LifeBuy";
};
