#pragma once
#include "engine/draw/pictures/Sprite.h"
#include "engine/ui/FontAsset.h"
#include "framework/SimpleSingleton.h"
#include "ui/LanguageCode.h"
#include "ui/LanguageSDFConfig.h"

namespace engine {
class Image;
class TextGraphic;
}  // namespace engine
class TextTranslateInfoConfigSheet;

/// Translates text ids to the player's language, and sets the font and the text style of labels.
class TranslateManager : public SimpleSingleton<TranslateManager> {
 public:
  void Init() override;

  /// Returns the language of this edition.
  PROPERTY static LanguageCode CurrentLanguage();
  /// Does nothing, because players can't change the language.
  static void SetCurrentLanguage(LanguageCode value);
  /// Returns the current language as it is written in file paths, for example "FA".
  PROPERTY std::string CurrentLanguagePrefix() const;
  /// Returns the path of the current language's font, or nullopt if LanguageConfigSheet doesn't contain the language.
  PROPERTY std::optional<std::string> CurrentLanguageAssetsPath() const;
  /// Loads the texts and the font of the new language, and raises LanguageChangeEvent.
  void ChangeLanguage(LanguageCode newLanguageCode);

  /// Returns the text in the current language, otherwise in English. Returns the id itself if there is no translation.
  std::string Translate(const std::string& textID);
  /// Drops the loaded texts. The next Translate() gets them from ConfManager again.
  void ClearCache();

  /// Sets a label's font and line spacing for the current language, and its text style. The style is chosen by
  /// `matName`, or by the name of the label's material if `matName` is empty. If `textID` isn't empty, also sets the
  /// translated text.
  void InitTextMeshProComponent(Ref<TextGraphic> text, const std::string& textID = "", const std::string& matName = "");
  /// Returns the text style whose name is part of `matName`, or null.
  Asset<Material> GetMaterial(const std::string& matName) const;
  PROPERTY Asset<FontAsset> CurrentFontAsset();
  PROPERTY Asset<LanguageSDFConfig> LanguageSDFConfigAssets() const;
  PROPERTY const Table<LanguageCode, LanguageSDFMats>& LanguageFontSDFDict();
  LanguageSDFMats GetLanguageSDFMats();
  /// Creates the materials of all text styles, for the font of the current language.
  void InitCurrentLanguageMats();
  void SetLanguageTextMaterialProperty(Asset<Material> material, const LanguageMatData& matData);

  /// Returns a picture that contains text: in the current language, otherwise in English, otherwise null.
  Asset<Sprite> TranslateSprite(const std::string& spriteName) const;
  /// Sets the translated picture. If there is none, the image keeps its present picture.
  void TranslateSprite(Ref<Image> image, const std::string& spriteName, bool setNativeSize) const;

 private:
  static constexpr const char* _MultiLanguageAtlasPath = "AssetsMultilingual/Multilingual";
  static constexpr const char* _LanguageMatConfigPath = "Font/LanguageConfig/LanguageSDFConfig";

  std::vector<Asset<Material>> _languagesMaterials;  // one material for each text style, with the name of the style
  Shared<TextTranslateInfoConfigSheet> _transSheet;
  Table<LanguageCode, LanguageSDFMats> _languageFontSDFDict;
  Asset<FontAsset> _currentFontAsset;
};
