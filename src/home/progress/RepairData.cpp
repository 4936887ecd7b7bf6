#include "home/progress/RepairData.h"

#include "LoginAccount.pb.h"

Protocol::ProtoRepairData RepairData::GenerateRepairData() const { return {}; }
