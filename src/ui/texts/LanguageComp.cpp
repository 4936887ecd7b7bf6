#include "ui/texts/LanguageComp.h"

#include "engine/motion/skeletons/Skeleton.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "ui/TranslateManager.h"

namespace {

constexpr std::pair<LanguageCode, std::string LanguageSpine::*> Skins[] = {
    {LanguageCode::FA, &LanguageSpine::Skin_FA}, {LanguageCode::PT, &LanguageSpine::Skin_PT},
    {LanguageCode::RU, &LanguageSpine::Skin_RU}, {LanguageCode::DE, &LanguageSpine::Skin_DE},
    {LanguageCode::FR, &LanguageSpine::Skin_FR}, {LanguageCode::KO, &LanguageSpine::Skin_KO},
    {LanguageCode::JA, &LanguageSpine::Skin_JA}, {LanguageCode::ZHTW, &LanguageSpine::Skin_ZHTW},
    {LanguageCode::ZH, &LanguageSpine::Skin_ZH}, {LanguageCode::ES, &LanguageSpine::Skin_ES},
    {LanguageCode::IT, &LanguageSpine::Skin_IT}};

}  // namespace

void LanguageComp::OnFirstFrame() {
  Ref<TranslateManager> words = TranslateManager::Instance();
  for (const LanguageTMP& text : LanguageTexts) words->InitTextMeshProComponent(text.TextComp, text.TranslateKey);
  for (const LanguageSprite& sprite : LanguageSprites)
    words->TranslateSprite(sprite.SpriteComp, sprite.SpriteNameKey, true);
  for (const LanguageSpine& spine : LanguageSpines) ApplyLanguageSkin(spine);
}

void LanguageComp::ApplyLanguageSkin(const LanguageSpine& spine) const {
  if (!spine.SpineComp) return;
  const std::string own = GetSkin(spine);
  if (spine.SpineComp->HasSkin(own))
    spine.SpineComp->SetSkin(own);
  else if (spine.SpineComp->HasSkin("EN"))
    spine.SpineComp->SetSkin("EN");
}

std::string LanguageComp::GetSkin(const LanguageSpine& spine) const {
  for (const auto& [language, skin] : Skins)
    if (language == TranslateManager::CurrentLanguage()) return spine.*skin;
  return spine.Skin_EN;
}
