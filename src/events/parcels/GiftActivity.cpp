#include "events/parcels/GiftActivity.h"

void GiftActivity::Reset() {
  ActivityBase::Reset();
  SaveMiscData(nullptr);
}
