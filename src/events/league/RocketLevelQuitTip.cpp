#include "events/league/RocketLevelQuitTip.h"

#include "engine/files/text/Text.h"
#include "engine/ui/TextGraphic.h"

void RocketLevelQuitTip::Init() {
  const auto lost = std::dynamic_pointer_cast<RocketLevelQuitTipData>(TipData);
  CountTmp->SetText(Format("+{0}", lost ? lost->RocketNum : 0));
}
