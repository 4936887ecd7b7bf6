#include "ui/texts/OpeningTextTool.h"

#include "config/ConfManager.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/TextGraphic.h"
#include "ui/TextOpeningInfoSheet.h"
#include "ui/TranslateManager.h"

void OpeningTextTool::OnEnabled() {
  if (!OpeningText) return;
  OpeningText->Object()->SetActive(true);
  Colour unseen = OpeningText->Tint();
  unseen.a = 0;
  OpeningText->SetTint(unseen);

  Sequence captions;
  for (const auto& row : ConfManager::Instance()->LoadTextOpeningInfoSheet()->DataArray) {
    auto say = [text = OpeningText, row] { text->SetText(TranslateManager::Instance()->Translate(row->MainText)); };
    captions.Insert(row->StartTime, tweens::FadeTo(OpeningText, 1, FadeInTime).WhenStarted(say));
    captions.Insert(row->EndTime - FadeOutTime, tweens::FadeTo(OpeningText, 0, FadeOutTime));
  }
  textTweenSq = captions;
}

void OpeningTextTool::OnDisabled() { textTweenSq.Stop(); }
