#pragma once
#include "engine/draw/SpriteDrawing.h"
#include "framework/SimpleSingleton.h"

namespace engine {
class Image;
class SkeletonSprite;
}  // namespace engine

/// Loads the assets that facilities are drawn with: sprites and their materials, models and skeletons.
class ConstructSpriteManager : public SimpleSingleton<ConstructSpriteManager> {
 public:
  static constexpr const char* AtlasAssetPath = "Assets/AssetConstruct/Resources/Atlas";
  static constexpr const char* MaterialAssetPath = "Assets/AssetConstruct/Resources/Material";
  static constexpr const char* ModelAssetPath = "Assets/AssetConstruct/Resources/Prefab/Model";
  static constexpr const char* SpineAssetPath = "Assets/AssetConstruct/Resources/Prefab/Spine";
  static constexpr const char* FacilityMaterial = "Material/MatFacilitySprite";
  static constexpr const char* FacilityShader = "Sprites/Facility";  // reads brightness and alpha from the tint

  // ---- Sprites. `atlasName` is ignored if ConstructAtlasMapTable lists the sprite, except in the overload for an
  // Image.
  static Asset<Sprite> LoadSprite(const std::string& atlasName, const std::string& spriteName);
  /// Shows a sprite and chooses its material; `matName` is ignored. Does nothing if the sprite is missing.
  static void LoadSprite(Ref<SpriteDrawing> spriteRenderer, const std::string& atlasName, const std::string& spriteName,
                         const std::string& matName = "");
  /// Shows a sprite in a panel. Uses the default material, because panels don't set the colours that the facility
  /// shader needs.
  static void LoadSprite(Ref<Image> image, const std::string& atlasName, const std::string& spriteName);
  static void LoadTexture(Ref<SpriteDrawing> render, const std::string& spriteName, const std::string& matName);
  /// Here `spriteName` is the full path of the sprite.
  static void LoadTexture(Ref<Image> render, const std::string& spriteName, const std::string& matName = "");
  /// Loads a material by its path, or the default material if `matName` is empty. The sprite is ignored.
  static Asset<Material> GetMaterial(Asset<Sprite> sprite, const std::string& matName);
  static void SetImageInfo(Ref<Image> image, Asset<Sprite> sprite, const std::string& matName);
  static void SetSpriteRendererInfo(Ref<SpriteDrawing> renderer, Asset<Sprite> sprite, const std::string& matName);

  // ---- Creating objects. The caller owns them.
  static Ref<SceneObject> LoadModel(const std::string& modelName);
  Ref<SkeletonSprite> LoadSpine(const std::string& spineName);
  void LoadSpineAsync(const std::string& spineName, Callback<void(Ref<SkeletonSprite>)> callback);
  /// Returns the skeleton on the prefab's root, or else the skeletons on its children. Returns nullopt if there are
  /// none.
  std::optional<std::vector<Ref<SkeletonSprite>>> LoadSpines(const std::string& spineName);

  // ---- Texture memory. The home's objects stay loaded during a level, but their textures are freed. The textures take
  // a third of all memory, and can be loaded again quickly.
  void ReleaseAtlasTextures(Ref<SceneObject> house);
  /// Loads the textures of the sprites that the home's objects have now. Textures of other styles are loaded when they
  /// are needed.
  static void LoadShownTextures(Ref<SceneObject> house);
  /// Loads the textures of sprites that will be shown soon. Frees all textures that the home doesn't use now: broken
  /// facilities, styles that were not chosen, and the sprites of earlier calls.
  Task<> LoadTexturesAndFreeOthers(std::vector<Asset<Sprite>> pictures, Ref<SceneObject> house);

  // ---- Contents of a built-in atlas.
  void LoadAtlas(const std::string& atlasName);
  std::vector<std::string> GetSpriteNames(const std::string& atlasName);
  std::vector<std::string> GetSpriteNamesWithNone(const std::string& atlasName);

 private:
  Table<std::string, Table<std::string, Asset<Sprite>>> _spriteCache;
  OrderedSet<Ref<Texture>> _atlases;
  int _loadRequestCount = 0;  // number of LoadTexturesAndFreeOthers() calls
};
