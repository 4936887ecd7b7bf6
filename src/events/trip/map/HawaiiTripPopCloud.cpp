#include "events/trip/map/HawaiiTripPopCloud.h"

#include "engine/files/text/Text.h"
#include "engine/ui/TextGraphic.h"
#include "ui/TranslateManager.h"

void HawaiiTripPopCloud::OnWake() {
  HawaiiTripPopPanel::OnWake();
  TranslateManager::Instance()->InitTextMeshProComponent(CloudText);
}

void HawaiiTripPopCloud::PopCloud(const std::string& text) {
  Log::Info("Cloud saying:{0}", text);
  if (Trim(text).empty()) return;
  nextWord = text;
  PopPanel();
}

void HawaiiTripPopCloud::SetNewPopData() { SetText(); }

void HawaiiTripPopCloud::SetText() {
  nowWord = std::exchange(nextWord, "");
  CloudText->SetText(nowWord);
}
