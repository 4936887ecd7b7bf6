#include "home/scene/facilities/ConstructSpriteManager.h"

#include "content/GameAssetManager.h"
#include "engine/core/Pages.h"
#include "engine/core/time/SpareTime.h"
#include "engine/core/time/Workers.h"
#include "engine/motion/skeletons/SkeletonSprite.h"
#include "engine/ui/Image.h"
#include "home/scene/facilities/ConstructAtlasMapTable.h"

namespace {

std::string AtlasPath(const std::string& atlasName) {
  return ConstructSpriteManager::AtlasAssetPath + (atlasName.empty() ? "" : "/" + atlasName);
}

std::string SpinePath(const std::string& spineName) {
  return fmt::format("{}/{}.prefab", ConstructSpriteManager::SpineAssetPath, spineName);
}

/// Returns the material that the sprite needs, or an empty string if the drawing already has it.
std::string MaterialNameIfMissing(const SpriteDrawing& renderer, const Sprite& sprite) {
  Asset<ConstructAtlasMapTable> table = ConstructAtlasMapTable::Instance();
  if (const std::string* atlas = table->AtlasMapTable.Find(sprite.Name())) return table->MaterialPathOf(*atlas);
  Asset<Material> present = renderer.SharedMaterial();
  if (!present) return ConstructSpriteManager::FacilityMaterial;
  const std::string& texture = sprite.Picture()->Name();
  return present->Name() == texture ? "" : texture;
}

bool UsesFacilityShader(const Asset<Material>& material) {
  return material && material->ShaderOf() && material->ShaderOf()->Name() == ConstructSpriteManager::FacilityShader;
}

Ref<SkeletonSprite> GetInitialisedSkeleton(Ref<SceneObject> object) {
  Ref<SkeletonSprite> skeleton = object->Get<SkeletonSprite>();
  if (skeleton) skeleton->Initialise(false);
  return skeleton;
}

Ref<SkeletonSprite> NewSkeleton(const Asset<SceneObject>& prefab) {
  return prefab && prefab->Get<SkeletonSprite>() ? GetInitialisedSkeleton(prefab->Copy()) : nullptr;
}

std::vector<Ref<Texture>> AtlasesOf(Ref<SceneObject> house) {
  OrderedSet<Ref<Texture>> atlases;
  for (Ref<SpriteDrawing> drawing : house->FindAllInTree<SpriteDrawing>(In::WholeTree))
    if (const Asset<Sprite>& sprite = drawing->Picture()) atlases.Add(sprite->Picture().Get());
  return atlases.Items();
}

}  // namespace

// ---- Sprites.

Asset<Sprite> ConstructSpriteManager::LoadSprite(const std::string& atlasName, const std::string& spriteName) {
  const std::string atlas = ConstructAtlasMapTable::Instance()->AtlasMapTable.Get(spriteName, AtlasPath(atlasName));
  Asset<Sprite> sprite = GameAssetManager::LoadAltasSprite(atlas, spriteName, true);
  if (sprite) Instance()->_atlases.Add(sprite->Picture().Get());
  return sprite;
}

void ConstructSpriteManager::LoadSprite(Ref<SpriteDrawing> spriteRenderer, const std::string& atlasName,
                                        const std::string& spriteName, const std::string&) {
  Asset<Sprite> sprite = spriteRenderer ? LoadSprite(atlasName, spriteName) : nullptr;
  if (!sprite) return;
  SetSpriteRendererInfo(spriteRenderer, sprite, MaterialNameIfMissing(*spriteRenderer, *sprite));
  // Set the facility material if there is no material: the sprite would be invisible without one, and red with the
  // default material.
  if (!spriteRenderer->SharedMaterial()) spriteRenderer->SetSharedMaterial(GetMaterial(sprite, FacilityMaterial));
  // Replace white with (1, 0, 0, 1), the neutral tint of the facility shader. To this shader, white means maximum
  // brightness.
  if (spriteRenderer->Tint() == Colour() && UsesFacilityShader(spriteRenderer->SharedMaterial()))
    spriteRenderer->SetTint({1, 0, 0, 1});
}

void ConstructSpriteManager::LoadSprite(Ref<Image> image, const std::string& atlasName, const std::string& spriteName) {
  if (image) SetImageInfo(image, GameAssetManager::LoadAltasSprite(AtlasPath(atlasName), spriteName, true), "");
}

void ConstructSpriteManager::LoadTexture(Ref<SpriteDrawing> render, const std::string& spriteName,
                                         const std::string& matName) {
  if (!render) return;
  Asset<Sprite> sprite = GameAssetManager::LoadSprite("Texture/Construct/" + spriteName, true);
  SetSpriteRendererInfo(render, sprite, "Material/" + matName);
}

void ConstructSpriteManager::LoadTexture(Ref<Image> render, const std::string& spriteName, const std::string& matName) {
  if (render) SetImageInfo(render, GameAssetManager::LoadSprite(spriteName, true), matName);
}

Asset<Material> ConstructSpriteManager::GetMaterial(Asset<Sprite>, const std::string& matName) {
  return GameAssetManager::LoadMat(matName.empty() ? "Material/SpriteDefault" : matName, true);
}

void ConstructSpriteManager::SetImageInfo(Ref<Image> image, Asset<Sprite> sprite, const std::string& matName) {
  image->SetSprite(sprite);
  image->SetSharedMaterial(GetMaterial(sprite, matName));
}

void ConstructSpriteManager::SetSpriteRendererInfo(Ref<SpriteDrawing> renderer, Asset<Sprite> sprite,
                                                   const std::string& matName) {
  const Vector2 size = renderer->Size();
  renderer->SetPictureAndResetSize(sprite);
  if (renderer->Mode() != SpriteMode::Simple) renderer->SetSize(size);
  if (!matName.empty()) renderer->SetSharedMaterial(GetMaterial(sprite, matName));
}

// ---- Models and skeletons.

Ref<SceneObject> ConstructSpriteManager::LoadModel(const std::string& modelName) {
  Asset<SceneObject> prefab =
      GameAssetManager::LoadPrefab(fmt::format("{}/{}.prefab", ModelAssetPath, modelName), true);
  return prefab ? prefab->Copy() : nullptr;
}

Ref<SkeletonSprite> ConstructSpriteManager::LoadSpine(const std::string& spineName) {
  return NewSkeleton(GameAssetManager::LoadPrefab(SpinePath(spineName), true));
}

void ConstructSpriteManager::LoadSpineAsync(const std::string& spineName,
                                            Callback<void(Ref<SkeletonSprite>)> callback) {
  Callback<void(Asset<SceneObject>)> arrived = [callback](Asset<SceneObject> prefab) {
    if (callback.Alive()) callback(NewSkeleton(prefab));
  };
  GameAssetManager::Instance()->LoadAssetAsync<SceneObject>(SpinePath(spineName), arrived, true);
}

std::optional<std::vector<Ref<SkeletonSprite>>> ConstructSpriteManager::LoadSpines(const std::string& spineName) {
  Asset<SceneObject> prefab = GameAssetManager::LoadPrefab(SpinePath(spineName), true);
  if (!prefab) return {};
  Ref<SceneObject> root = prefab->Copy();
  if (Ref<SkeletonSprite> only = GetInitialisedSkeleton(root)) return std::vector{only};
  std::vector<Ref<SkeletonSprite>> skeletons;
  for (int at = 0; at < root->ChildCount(); ++at)
    if (Ref<SkeletonSprite> skeleton = GetInitialisedSkeleton(root->Child(at))) skeletons.push_back(skeleton);
  if (!skeletons.empty()) return skeletons;
  root->Destroy();
  return {};
}

// ---- Texture memory while the home isn't shown.

void ConstructSpriteManager::ReleaseAtlasTextures(Ref<SceneObject> house) {
  _atlases.AddAll(AtlasesOf(house));  // adds the atlases that were loaded with prefabs
  for (Ref<Texture> atlas : std::exchange(_atlases, {}))
    if (atlas) {
      atlas->Unload();
      _atlases.Add(atlas);
    }
}

void ConstructSpriteManager::LoadShownTextures(Ref<SceneObject> house) {
  for (Ref<Texture> atlas : AtlasesOf(house))
    while (!atlas->UploadPartAndCheckDone()) continue;
}

Task<> ConstructSpriteManager::LoadTexturesAndFreeOthers(std::vector<Asset<Sprite>> pictures, Ref<SceneObject> house) {
  const int wish = ++_loadRequestCount;
  co_await SpareTime();
  if (!house) co_return;
  OrderedSet<Ref<Texture>> wanted;
  wanted.AddAll(AtlasesOf(house));
  for (const Asset<Sprite>& sprite : pictures) wanted.Add(sprite->Picture().Get());
  const std::vector<Ref<Texture>> before = _atlases.Items();
  _atlases.AddAll(wanted.Items());
  for (Ref<Texture> texture : before) {
    if (!texture || texture->IsUnloaded() || wanted.Has(texture)) continue;
    co_await SpareTime();
    if (!house || wish != _loadRequestCount)
      break;  // a newer LoadTexturesAndFreeOthers() call has started, and frees the unused textures itself
    if (texture) texture->Unload();
  }
  TrimHeapSoon();
  for (const Asset<Sprite>& sprite : pictures) sprite->Picture()->Reload();
}

// ---- Contents of an atlas.

void ConstructSpriteManager::LoadAtlas(const std::string& atlasName) {
  if (_spriteCache.Has(atlasName)) return;
  Table<std::string, Asset<Sprite>>& sprites = _spriteCache[atlasName];
  for (const Asset<Sprite>& sprite : Resources::LoadAll<Sprite>("Atlas/" + atlasName))
    sprites.Set(sprite->Name(), sprite);
}

std::vector<std::string> ConstructSpriteManager::GetSpriteNames(const std::string& atlasName) {
  LoadAtlas(atlasName);
  return _spriteCache[atlasName].Keys();
}

std::vector<std::string> ConstructSpriteManager::GetSpriteNamesWithNone(const std::string& atlasName) {
  std::vector<std::string> names = GetSpriteNames(atlasName);
  names.insert(names.begin(), "无");
  return names;
}
