#include "content/SplitPackManager.h"
#include "content/packs/DownloadJob.h"
#include "content/packs/SilentDownloader.h"
#include "content/scripts/LuaManager.h"
#include "engine/core/objects/Scenes.h"
#include "engine/core/time/Workers.h"
#include "engine/files/Paths.h"
#include "framework/UpdateManager.h"
#include "framework/ciphers/DigestUtility.h"
#include "services/reports/SensorsAnalysisManager.h"
#include "ui/panels/PanelTips.h"

using Tessel::Lua::LuaManager;
using Tessel::Network::DownloadJob;

namespace {

using Places = SplitPackManager::Constant;

std::string AddressOf(const AssetBundleInfo& bundle) {
  return (bundle.IsWwise ? Places::PACK_WWISE_URL_ROOT() : Places::PACK_URL_ROOT()) +
         SplitPackManager::FileName(bundle.Name, bundle.Md5, bundle.IsWwise);
}

std::string FolderOf(const AssetBundleInfo& bundle) {
  return bundle.IsWwise ? Places::LOCAL_WWISE_PACK_ROOT() : Places::LOCAL_PACK_ROOT();
}

bool TakeFromBackground(const AssetBundleInfo& bundle) {
  Ref<SilentDownloader> background = SilentDownloader::Instance();
  const std::string key = SilentDownloader::Constant::KeyPrefix + bundle.Name;
  return background->IsPackExist(key, bundle.Md5) && background->ExtractPack(key, FolderOf(bundle), bundle.IsWwise);
}

bool PutInPlace(const DownloadJob& job, const AssetBundleInfo& bundle) {
  Files::MakeFolder(FolderOf(bundle));
  if (!Files::Move(job.filePath(), SplitPackManager::PlaceOf(bundle))) return false;
  SensorsAnalysisManager::Instance()->PackDownloadDone(SplitPackManager::DownloadScene, bundle.Name,
                                                       job.IsSupportRanges);
  return true;
}

/// An earlier start may have fetched all of it, and not lived to record it. The job finds that, and only checks it.
void HandOver(const AssetBundleInfo& unrecorded, const DownloadJob& job) {
  for (const std::string& file : {job.filePath(), SplitPackManager::PlaceOf(unrecorded)})
    if (Files::Exists(file) && Files::Size(file) == unrecorded.Size) Files::Move(file, job.semiFilePath());
}

void ReportError(const Tessel::Network::JobError& error, const std::string& bundleName) {
  if (!error.isDisconnected())
    SensorsAnalysisManager::Instance()->PackDownloadError(SplitPackManager::DownloadScene, bundleName, error.ErrorMsg,
                                                          static_cast<int>(error.ErrorType));
}

/// While the game loads, every way out of the dialog tries again.
void AskAboutError(Ref<DownloadJob> job, bool gameLoading) {
  const bool isOffline = job->JobErr()->isDisconnected();
  PanelTips::Words question{.content = isOffline ? "UI_splitpack_offline" : "UI_splitpack_error",
                            .ok = "UI_splitpack_retry"};
  (gameLoading ? question.onClose : question.onOk) = {job.Get(), &DownloadJob::SetErrHandled};
  if (!gameLoading) question.onCancel = {job.Get(), &DownloadJob::Stop};
  PanelTips::Open(question);
}

/// Runs a job to its end, with the player's help at every error. It is given up with the scene that has asked for it:
/// a restart takes the dialog away unanswered, and the next scene expects no rebuilt home. What may wait is given up
/// with the first error.
Routine Attend(Ref<DownloadJob> job, std::string bundleName, bool gameLoading, bool mayWait, std::string scene,
               Callback<void(int64_t)> onBytes) {
  job->Launch();
  while (!job->isDone() && !job->isStopped()) {
    if (Scenes::Active() != scene) {
      job->Stop();
      co_await NextFrame();
    } else if (job->isErrHandling()) {
      ReportError(*job->JobErr(), bundleName);
      mayWait ? job->Stop() : AskAboutError(job, gameLoading);
      co_await Until([job, scene] { return !job->isErrHandling() || Scenes::Active() != scene; });
    } else {
      onBytes(job->CurrentPosition());
      co_await NextFrame();
    }
  }
}

}  // namespace

std::string SplitPackManager::FileName(const std::string& name, const std::string& md5, bool isWwise) {
  return name + "_" + md5 + "." + (isWwise ? "pck" : "ab");
}

std::string SplitPackManager::PlaceOf(const AssetBundleInfo& bundle) {
  return FolderOf(bundle) + "/" + bundle.Name + (bundle.IsWwise ? ".pck" : "");
}

void SplitPackManager::AddSilentDownload(const AssetBundleInfo& info) {
  SilentDownloader::Instance()->AddDownloadQueue(SilentDownloader::Constant::KeyPrefix + info.Name, AddressOf(info),
                                                 info.Md5, info.Size, info.IsWwise);
}

void SplitPackManager::AddSilentDownload(const std::string& name, const std::string& md5, int64_t size, bool isWwise) {
  AddSilentDownload(AssetBundleInfo{name, md5, size, isWwise});
}

void SplitPackManager::DownloadBundles(const std::vector<std::string>& bundleList, Callback<void(bool)> onFinish,
                                       OnProgress onProgress, bool gameLoading) {
  _download = UpdateManager::Instance()->StartRoutine(
      DownloadBundlesEnum(bundleList, onFinish, onProgress, gameLoading, _download));
}

Routine SplitPackManager::DownloadBundlesEnum(std::vector<std::string> bundleList, Callback<void(bool)> onFinish,
                                              OnProgress onProgress, bool gameLoading, Running earlier) {
  const std::string scene = Scenes::Active();
  int index = 0;
  auto report = [&](int64_t bytesOfJob) {
    int64_t finished = 0, total = 0;
    const float progress = calcProgress(bundleList, index, bytesOfJob, finished, total);
    onProgress(progress, finished, total);
  };
  co_await Until([earlier] { return earlier.Done(); });  // it may be at the same file
  co_await SilentDownloader::Instance()->LeaveTo(bundleList);
  for (const std::string& name : bundleList) {
    Shared<AssetBundleInfo> bundle;
    const Shared<PackInfo> pack = GetPackByBundleName(name, bundle);
    if (!pack) co_return onFinish(false);
    if (!TakeFromBackground(*bundle)) {
      SensorsAnalysisManager::Instance()->PackDownloadStart(DownloadScene, name);
      Ref<DownloadJob> job = DownloadJob::Create(AddressOf(*bundle), FileName(name, bundle->Md5, bundle->IsWwise),
                                                 DownloadFolder, bundle->Md5, bundle->Size);
      if (!IsBundleDownloaded(pack->Name, name)) HandOver(*bundle, *job);
      co_await Attend(job, name, gameLoading, gameLoading && !IsNeededNow(pack->Name), scene, report);
      const bool isInPlace = job->isDone() && PutInPlace(*job, *bundle);
      job->Destroy();
      if (!isInPlace) co_return onFinish(false);
    }
    Record(pack->Name, bundle);
    SilentDownloader::Instance()->Drop(SilentDownloader::Constant::KeyPrefix + name);
    ++index;
    report(0);
    co_await NextFrame();
  }
  onFinish(true);
}

void SplitPackManager::Record(const std::string& packName, Shared<AssetBundleInfo> bundle) {
  Shared<PackInfo>& local = _localPackInfoDict[packName];
  if (!local) local = std::make_shared<PackInfo>(PackInfo{.Name = packName});
  local->AddBundle(std::move(bundle));
  SaveInfo();
}

Routine SplitPackManager::FindDamage() {
  for (const std::string& packName : _localPackInfoDict.Keys()) {
    const Shared<PackInfo> pack = _localPackInfoDict.Get(packName);
    const auto fetched = pack ? pack->BundleInfoList : std::vector<Shared<AssetBundleInfo>>();
    for (const Shared<AssetBundleInfo>& bundle : fetched) {
      const std::string digest =
          co_await Workers::Run([path = PlaceOf(*bundle)] { return DigestUtility::MD5OfFile(path); });
      if (digest != bundle->Md5) MarkAsDamaged(packName, bundle);
    }
  }
}

/// The old one stays in use until there is a new one. One that was fetched meanwhile is another one.
void SplitPackManager::MarkAsDamaged(const std::string& packName, Shared<AssetBundleInfo> bundle) {
  const Shared<PackInfo> pack = _localPackInfoDict.Get(packName);
  if (!pack || pack->BundleInfoDict.Get(bundle->Name) != bundle || bundle->IsDamaged) return;
  Log::Warning("{} of the pack {} is damaged", bundle->Name, packName);
  auto damaged = std::make_shared<AssetBundleInfo>(*bundle);
  damaged->IsDamaged = true;
  pack->AddBundle(std::move(damaged));
  SaveInfo();
  AddSilentDownload(*bundle);
}

void SplitPackManager::DeleteOldDownloads() const {
  OrderedSet<std::string> listed;
  for (const auto& [name, pack] : _remotePackInfoDict)
    for (const auto& bundle : pack->BundleInfoList)
      for (const std::string prefix : {"", SilentDownloader::Constant::KeyPrefix})
        listed.Add(FileName(prefix + bundle->Name, bundle->Md5, bundle->IsWwise));
  const std::string folder = Paths::Persistent() + "/" + DownloadFolder;
  for (const std::string& file : Files::List(folder))
    if (!listed.Has(file.substr(0, file.rfind(DownloadJob::SemiFileExt)))) Files::Delete(folder + "/" + file);
}

float SplitPackManager::calcProgress(const std::vector<std::string>& bundleList, int index, int64_t curJobDLLength,
                                     int64_t& curLen, int64_t& totalLen) const {
  curLen = totalLen = 0;
  for (int at = 0; at < std::ssize(bundleList); ++at) {
    Shared<AssetBundleInfo> bundle;
    if (GetPackByBundleName(bundleList[at], bundle)) totalLen += bundle->Size;
    if (at < index) curLen = totalLen;
  }
  curLen = std::max<int64_t>(0, std::min(curLen + curJobDLLength, totalLen));
  return curLen == 0 ? 0 : static_cast<float>(static_cast<double>(curLen) / totalLen);
}
