#pragma once
#include "engine/draw/SpriteDrawing.h"
#include "framework/SimpleSingleton.h"

namespace engine {
class Image;
class SkeletonSprite;
}  // namespace engine

/// Loads what facilities are drawn with: sprites with their materials, models and skeletons.
class ConstructSpriteManager : public SimpleSingleton<ConstructSpriteManager> {
 public:
  static constexpr const char* AtlasAssetPath = "Assets/AssetConstruct/Resources/Atlas";
  static constexpr const char* MaterialAssetPath = "Assets/AssetConstruct/Resources/Material";
  static constexpr const char* ModelAssetPath = "Assets/AssetConstruct/Resources/Prefab/Model";
  static constexpr const char* SpineAssetPath = "Assets/AssetConstruct/Resources/Prefab/Spine";
  static constexpr const char* FacilityMaterial = "Material/MatFacilitySprite";
  static constexpr const char* FacilityShader = "Sprites/Facility";  // it reads a tint as brightness and alpha

  // ---- Sprites. The atlas that the table names goes before the given one.
  static Asset<Sprite> LoadSprite(const std::string& atlasName, const std::string& spriteName);
  /// Chooses the material itself. A sprite that is missing changes nothing.
  static void LoadSprite(Ref<SpriteDrawing> spriteRenderer, const std::string& atlasName, const std::string& spriteName,
                         const std::string& matName = "");
  /// With the plain material, for panels have no tint to give.
  static void LoadSprite(Ref<Image> image, const std::string& atlasName, const std::string& spriteName);
  static void LoadTexture(Ref<SpriteDrawing> render, const std::string& spriteName, const std::string& matName);
  /// By its whole path.
  static void LoadTexture(Ref<Image> render, const std::string& spriteName, const std::string& matName = "");
  static Asset<Material> GetMaterial(Asset<Sprite> sprite, const std::string& matName);
  static void SetImageInfo(Ref<Image> image, Asset<Sprite> sprite, const std::string& matName);
  static void SetSpriteRendererInfo(Ref<SpriteDrawing> renderer, Asset<Sprite> sprite, const std::string& matName);

  // ---- New objects, which belong to the caller.
  static Ref<SceneObject> LoadModel(const std::string& modelName);
  Ref<SkeletonSprite> LoadSpine(const std::string& spineName);
  void LoadSpineAsync(const std::string& spineName, Callback<void(Ref<SkeletonSprite>)> callback);
  /// That of the root, else those of its children.
  std::optional<std::vector<Ref<SkeletonSprite>>> LoadSpines(const std::string& spineName);

  // ---- The house outlives its scene, but its pictures are a third of all memory, and quickly read again.
  void PutAtlasesAway(Ref<SceneObject> house);
  /// Those that its drawings show or hide. The other styles stay away until somebody wants them.
  static void BringAtlasesBack(Ref<SceneObject> house);
  /// These are about to be shown. They take the place of all that the house does not show: ruins, styles that were not
  /// chosen, and what came this way before.
  Task<> MakeReady(std::vector<Asset<Sprite>> pictures, Ref<SceneObject> house);

  // ---- What a built-in atlas holds.
  void LoadAtlas(const std::string& atlasName);
  std::vector<std::string> GetSpriteNames(const std::string& atlasName);
  std::vector<std::string> GetSpriteNamesWithNone(const std::string& atlasName);

 private:
  Table<std::string, Table<std::string, Asset<Sprite>>> _spriteCache;
  OrderedSet<Ref<Texture>> _atlases;
  int _wishes = 0;  // calls of MakeReady
};
