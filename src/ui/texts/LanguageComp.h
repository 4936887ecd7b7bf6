#pragma once

namespace engine {
class Image;
class RichText;
class Skeleton;
}  // namespace engine

struct LanguageTMP {
  Ref<RichText> TextComp;
  std::string TranslateKey;  // empty: the text stays the same, only its font and text style are set
};

struct LanguageSprite {
  Ref<Image> SpriteComp;
  std::string SpriteNameKey;
};

struct LanguageSpine {
  Ref<Skeleton> SpineComp;
  std::string Skin_EN = "EN";
  std::string Skin_FA = "FA";
  std::string Skin_PT = "PT";
  std::string Skin_RU = "RU";
  std::string Skin_DE = "DE";
  std::string Skin_FR = "FR";
  std::string Skin_KO = "KO";
  std::string Skin_JA = "JA";
  std::string Skin_ZHTW = "CNTW";
  std::string Skin_ZH = "CN";
  std::string Skin_ES = "ES";
  std::string Skin_IT = "IT";
};

/// Sets texts, pictures that contain text, and the skins of skeletons for the current language. This happens once, in
/// its first frame.
class LanguageComp : public Component {
 public:
  std::string GetSkin(const LanguageSpine& spine) const;

  std::vector<LanguageTMP> LanguageTexts;
  std::vector<LanguageSprite> LanguageSprites;
  std::vector<LanguageSpine> LanguageSpines;

 protected:
  void OnFirstFrame() override;

 private:
  void ApplyLanguageSkin(const LanguageSpine& spine) const;
};
