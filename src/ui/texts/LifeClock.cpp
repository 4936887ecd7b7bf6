#include "ui/texts/LifeClock.h"

#include "engine/ui/TextGraphic.h"
#include "player/UserInfoManager.h"

std::string LifeClock::Text() { return Tessel::Construct::UserInfoManager::Instance()->FormatLifeRecTime(); }

void LifeClock::Show(Ref<TextGraphic> label) { label->SetText(Text()); }
