/*
 * Fills the sheets of a small tower and starts its event, so that a derived test begins with an
 * activity it can get from Tower(). The order in SetUp matters: sheets and the assets from
 * WriteContent come first, then the script override, and the calendar start last, since it relies
 * on them.
 */
#pragma once
#include "events/Events.h"
#include "events/tower/PocketBuildingActivity.h"

/// Base of tests with a tower of three floors. Its event is switched on, and open from 0:00 to 23:00.
class TowerTest : public EventsTest {
 protected:
  static constexpr const char* Id = ActivityManager::POCKET_BUILDING;

  void SetUp() override {
    EventsTest::SetUp();
    joined = Id;
    Sheet("Activity/ActivityContentInfo", "ActivityId,EntranceIds", Format("{0},Tower", Id));
    // Rows stand in the order 2, 0, 1, so a row's position is not its LayerIndex. Floor 1 starts
    // at 100, where floor 0 completes, but floor 2 starts at 260, 10 after floor 1 completes.
    Sheet("Activity/PocketBuilding/PocketLayerInfo",
          "LayerIndex,GroupId,LayerSpineName,BonusRepairGroupId,BonusSkin,BuildingStart,BuildingHalf,BuildComplete",
          "2,1,c,lamps,9,260,300,450\n0,0,a,rugs,0,10,50,100\n1,0,b,pots,-1,100,180,250");
    Sheet("Activity/PocketBuilding/PocketGroupInfo", "GroupId,BackGroundColor,GroupName",
          "0,FF0000,In the lane\n1,0000FF,Under the stars");
    // The last value is a word where the other rows hold numbers.
    Sheet("Activity/PocketBuilding/PocketKeyValueInfo", "PKey,PValueStr",
          "LevelValueCloverLevelGold,60\nLevelValueCloverLevelSilver,40\nLevelValueCloverLevelBronze,20\n"
          "LevelValueCloverLevelNormal,many");
    // The last row names layer 3, which has no floor.
    Sheet("Activity/PocketBuilding/PocketSceneElementsInfo", "LayerIndex,ElementsType,PersSpeedX,PosX,PosY,SizeX,SizeY",
          "0,Tree,0.5,10,20,1,1\n0,Tree,0,20,20,2,2\n1,Tree,1,30,20,1,1\n3,Tree,1,40,0,1,1");
    Sheet("Activity/PocketBuilding/PocketDummyInfo", "LayerIndex,DummyActor,HitSpeakings,IdleSpeakings,Behaviour",
          "0,0,\"1,2\",3,\n0,1,\"1,2\",3,\n1,0,1,3,");
    Sheet("Activity/PocketBuilding/PocketStInfo", "StIndex,StLanguageKey", "1,\"Ouch!,Again?\"\n2,Hey!\n3,La la");
    // Floor 2 refers to the group lamps, which gets no row here.
    Sheet("Repair/RepairGroupInfo", "GroupId,RepairIds,DecStyle,GroupIcon", "rugs,rug,1,Rug\npots,pot,1,Pot");
    WriteContent();
    Override("ActivityFactory.CreateActivity",
             "function(id, data, needInit) local made = PocketBuildingActivity() made.ActivityId = id "
             "if needInit then made:Init(data) end return made end");
    StartWithCalendar(Format("{0},1,0000,0000,2300,2300", Id));
  }
  /// Writes assets that the test needs in addition to the sheets.
  virtual void WriteContent() {}
  static Ref<PocketBuildingActivity> Tower() { return PocketBuildingActivity::ActIns(); }
};
