#include "ui/texts/LifeClock.h"

#include "engine/ui/TextGraphic.h"
#include "player/UserInfoManager.h"

std::string LifeClock::Text() {
  std::string text = Tessel::Construct::UserInfoManager::Instance()->FormatLifeRecTime();
  // Hours come as "03h14m", in letters that no Persian reads.
  if (text.size() == 6 && text[2] == 'h' && text[5] == 'm') text[2] = ':', text.pop_back();
  return text;
}

void LifeClock::Show(Ref<TextGraphic> label) { label->SetText(Text()); }
