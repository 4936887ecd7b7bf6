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

/// Turns ids into the words of the player's language, and gives texts its font and looks.
class TranslateManager : public SimpleSingleton<TranslateManager> {
 public:
  void Init() override;

  PROPERTY static LanguageCode CurrentLanguage();
  /// This edition speaks Persian, whatever is asked for.
  static void SetCurrentLanguage(LanguageCode value);
  /// Its name, as it stands in paths.
  PROPERTY std::string CurrentLanguagePrefix() const;
  /// Of its font; none when the language has no row.
  PROPERTY std::optional<std::string> CurrentLanguageAssetsPath() const;
  /// Reads the new language's texts and font, and raises LanguageChangeEvent.
  void ChangeLanguage(LanguageCode newLanguageCode);

  /// In the current language, else in English; the id itself when nobody has words for it.
  std::string Translate(const std::string& textID);
  /// The next question takes the texts from the sheets anew.
  void ClearCache();

  /// Gives a text the font and the line spacing of the language, and the look that its material's name, or the given
  /// one, asks for. With an id it says that, too.
  void InitTextMeshProComponent(Ref<TextGraphic> text, const std::string& textID = "", const std::string& matName = "");
  /// The look whose name this one contains; none when there is no such look.
  Asset<Material> GetMaterial(const std::string& matName) const;
  PROPERTY Asset<FontAsset> CurrentFontAsset();
  PROPERTY Asset<LanguageSDFConfig> LanguageSDFConfigAssets() const;
  PROPERTY const Table<LanguageCode, LanguageSDFMats>& LanguageFontSDFDict();
  LanguageSDFMats GetLanguageSDFMats();
  /// Makes the looks of the language's font.
  void InitCurrentLanguageMats();
  void SetLanguageTextMaterialProperty(Asset<Material> material, const LanguageMatData& matData);

  /// A picture with words in it: that of the language, else the English one, else none.
  Asset<Sprite> TranslateSprite(const std::string& spriteName) const;
  /// An image keeps its picture when there is none.
  void TranslateSprite(Ref<Image> image, const std::string& spriteName, bool setNativeSize) const;

 private:
  static constexpr const char* _MultiLanguageAtlasPath = "AssetsMultilingual/Multilingual";
  static constexpr const char* _LanguageMatConfigPath = "Font/LanguageConfig/LanguageSDFConfig";

  std::vector<Asset<Material>> _languagesMaterials;  // each named like its look
  Shared<TextTranslateInfoConfigSheet> _transSheet;
  Table<LanguageCode, LanguageSDFMats> _languageFontSDFDict;
  Asset<FontAsset> _currentFontAsset;
};
