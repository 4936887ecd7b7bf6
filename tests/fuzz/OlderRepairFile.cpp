#include "config/ConfManager.h"
#include "engine/core/types/RegisterTypes.h"
#include "engine/files/Binary.h"
#include "fuzz/Fuzz.h"
#include "home/progress/FacilityRepairInfoHolder.h"

/// Older versions of the game stored the repairs in a file of their own. Any content of that file must be read or
/// refused, and each record that was read must be complete.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const bool started = [] {
    RegisterTypes();
    Application::Start({.persistentFolder = "build/fuzz/repairs", .packageFolder = "build/fuzz/no-package"});
    Log::Switch(false);
    ConfManager::Instance()->LoadCSVSheet<RepairBaseInfoExSheet>()->DataDict["a"] =
        std::make_shared<TamberUtils::Rows<RepairBaseInfoExData>>();
    return true;
  }();
  Require(started);
  FacilityRepairInfoHolder records;
  try {
    records.ReadOlderFile(Bytes(data, data + size));
  } catch (const BinaryError&) {
  }
  for (Ref<RepairData> record : records.GetRepairDatas().Values())
    Require(!record->IsNull() && record->BuyFlag.size() == RepairData::OldSelectCount);
  return 0;
}
