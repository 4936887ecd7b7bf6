#include "home/scene/ConstructUtility.h"

#include "engine/draw/Display.h"
#include "engine/draw/Layers.h"
#include "engine/files/FileRequest.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/text/Text.h"
#include "engine/motion/Animator.h"
#include "home/scene/ConstructManager.h"
#include "home/story/paths/PathManager.h"

namespace {

void WriteOrThrow(const std::string& path, const Bytes& bytes) {
  if (!Files::Write(path, bytes)) throw std::runtime_error("cannot write " + path);
}

}  // namespace

Vector3 ConstructUtility::TargetStrToPos(const std::string& targetStr) {
  if (targetStr.starts_with(PointNodeKey)) {
    auto point = PathManager::Instance()->FindPointNode(targetStr.substr(std::string_view(PointNodeKey).size()));
    return point ? point->position : DefaultPoint;
  }
  const std::string_view text = targetStr;
  const size_t comma = text.find(',');
  if (comma == text.npos) return DefaultPoint;
  const std::string_view rest = text.substr(comma + 1);
  std::optional<float> x = TryParse<float>(text.substr(0, comma)), y = TryParse<float>(rest.substr(0, rest.find(',')));
  return x && y ? Vector3(*x, *y, DefaultPoint.z) : DefaultPoint;
}

void ConstructUtility::SafeDestroy(Ref<SceneObject> go) {
  if (!go) return;
  if (!_transGarbageRoot) {
    _transGarbageRoot = SceneObject::Make("GarbageRoot")->GetTransform();
    _transGarbageRoot->Object()->KeepAcrossScenes();
  }
  go->SetParent(_transGarbageRoot->Object(), Keep::World);
  go->Destroy();
}

void ConstructUtility::SetLayer(Ref<Transform> transGo, const std::string& layerName) {
  if (int layer = Layers::Number(layerName); layer >= 0) SetLayer(transGo, layer, {});
}

void ConstructUtility::SetLayer(Ref<Transform> transGo, int layer, const std::vector<int>& exceptLayer) {
  for (const Ref<Transform>& one : transGo->Object()->FindAllInTree<Transform>(In::WholeTree))
    if (std::ranges::count(exceptLayer, one->Object()->Layer()) == 0) one->Object()->SetLayer(layer);
}

Ref<Transform> ConstructUtility::FindChild(Ref<Transform> pParent, const std::string& name) {
  Ref<SceneObject> object = pParent->Object();
  if (object->Name() == name) return pParent;
  for (int at = 0; at < object->ChildCount(); ++at) {
    Ref<SceneObject> child = object->Child(at);
    if (Ref<Transform> found = child && child->Active() ? FindChild(child->GetTransform(), name) : nullptr)
      return found;
  }
  return nullptr;
}

void ConstructUtility::SetDataAs(Ref<Transform> thisTransform, Ref<Transform> other) {
  thisTransform->Object()->SetParent(other->Object()->Parent(), Keep::Local);
  thisTransform->SetLocalPosition(other->LocalPosition());
  thisTransform->SetLocalRotation(other->LocalRotation());
  thisTransform->SetLocalScale(other->LocalScale());
}

bool ConstructUtility::IsAnimatorPlaying(Ref<Animator> _animator) { return _animator->Current().Playing(); }

bool ConstructUtility::IsPersistantAvailable() { return IsPersistantAvailableOnDevice; }

std::string ConstructUtility::AssetPathToFull(const std::string& assetPath) {
  const std::string& package = Paths::PackageFolder();
  return package.substr(0, package.rfind('/') + 1) + assetPath;
}

std::string ConstructUtility::FileToPersistentPath(const std::string& fileName) {
  return Paths::Persistent() + "/" + fileName;
}

std::string ConstructUtility::FileToStreamingPath(const std::string& fileName) {
  return Paths::PackageAssetsFolder() + "/" + fileName;
}

void ConstructUtility::SavePersistentData(const std::string& fileName, const Bytes& bytes) {
  if (IsPersistantAvailable()) WriteOrThrow(FileToPersistentPath(fileName), bytes);
}

void ConstructUtility::SaveStreamingData(const std::string& fileName, const Bytes& bytes) {
  WriteOrThrow(FileToStreamingPath(fileName), bytes);
}

void ConstructUtility::LoadPersistentData(const std::string& fileName,
                                          Callback<void(std::optional<Bytes>)> onDataLoaded) {
  if (!IsPersistantAvailable()) return onDataLoaded(std::nullopt);
  ConstructManager::Instance()->StartRoutine(
      LoadPathDataCoroutine(FileToPersistentPath(fileName), false, onDataLoaded));
}

void ConstructUtility::LoadSteamingData(const std::string& fileName,
                                        Callback<void(std::optional<Bytes>)> onDataLoaded) {
  ConstructManager::Instance()->StartRoutine(LoadPathDataCoroutine(FileToStreamingPath(fileName), true, onDataLoaded));
}

Routine ConstructUtility::LoadPathDataCoroutine(std::string path, bool isStreamingAsset,
                                                Callback<void(std::optional<Bytes>)> action) {
  const std::string url = isStreamingAsset ? path : "file://" + path;
  engine::Log::Info("LoadPathDataCoroutine = {}", url);
  FileRequest request(url);
  co_await Until([&request] { return request.Done(); });
  if (request.Error().empty()) {
    action(request.Body());
    engine::Log::Info("Load Success!!! : {}", url);
  } else {
    action(std::nullopt);
    engine::Log::Warning("Load Error : {} While Load : {}", request.Error(), url);
  }
}

Rect ConstructUtility::ButtonRect(int xIndex, int yIndex) {
  auto along = [](int index, float cell, int screen) {
    return cell * static_cast<float>(index) + static_cast<float>(index < 0 ? screen : 0);
  };
  return {along(xIndex, ButtonWidth, Display::Width()), along(yIndex, ButtonHeight, Display::Height()), ButtonWidth,
          ButtonHeight};
}

void ConstructUtility::ImportentError(const std::string& error) { engine::Log::Warning(error); }

void ConstructUtility::Log(const std::string& tag, const std::string& content) {
  engine::Log::Info("[{0}] {1}", tag, content);
}

void ConstructUtility::Warning(const std::string& tag, const std::string& content) {
  engine::Log::Warning("[{0}] {1}", tag, content);
}

void ConstructUtility::Error(const std::string& tag, const std::string& content) {
  engine::Log::Error("[{0}] {1}", tag, content);
}
