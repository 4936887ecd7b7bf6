#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Values.h"
#include "engine/core/types/TypeInfo.h"
#include "engine/files/assets/AssetNeed.h"

namespace engine {

class AssetSet;
template <class T>
class Task;

/// A file of the package or of a bundle, as loaders see it.
struct AssetFile {
  std::string Path;          // without its ending: "UI/Icon"
  std::string Ending;        // ".png"
  std::string Name() const;  // the last part of the path
  /// Reads it. For Decode alone, like all that reads.
  Bytes Data() const { return Beside(Ending).value(); }
  std::string Text() const;
  /// The file of the same name with another ending, such as an atlas's list beside its picture; none when missing.
  std::function<std::optional<Bytes>(std::string_view ending)> Beside;
  /// Reads it at any later time and on any thread, also when its bundle has been unloaded.
  std::function<Bytes()> ReadAgain;
  /// What Finish will ask for. Decode fills it in, so that an asynchronous load has it ready by then.
  std::vector<AssetNeed> Needs;
};

/// One thing that a file holds: a picture has one sprite, an atlas many.
struct AssetPart {
  std::string Name;
  std::shared_ptr<Tracked> Thing;
};

/// How files become things of one type.
struct AssetLoader {
  std::vector<std::string> Endings;                         // of the files it reads, the preferred first
  std::function<std::shared_ptr<void>(AssetFile&)> Decode;  // on any thread
  std::function<std::vector<AssetPart>(const AssetFile&, void* decoded)> Finish;  // on the main thread
  /// A small step of the work that would hold up the thing's first use; false while more is left. On the main thread;
  /// a load that blocks takes all steps at once.
  std::function<bool(Tracked&)> Prepare;
};

/// What the package brings. Paths are relative to any folder named "Resources", without the file's ending, in any
/// letter case; "UIIcons/Atlas:red" names one part of a file. The same file gives the same thing while anyone holds it.
struct Resources {
  template <class T>
  static Asset<T> Load(const std::string& path) {
    return Cast<T>(Load(TypeOf<T>(), path));
  }
  template <class T>
  static Task<Asset<T>> LoadAsync(std::string path) {
    co_return Cast<T>(co_await LoadAsync(TypeOf<T>(), std::move(path)));
  }
  /// All things of exactly this type in one file, or in the files of a folder.
  template <class T>
  static std::vector<Asset<T>> LoadAll(const std::string& path) {
    return CastAll<T>(LoadAll(TypeOf<T>(), path));
  }
  static void UnloadUnused();
  /// Looks anew at what the package brings. Without it, the first load does.
  static void Start();

  /// Whether there is such a file, which need not be sound.
  static bool Has(const TypeInfo& type, const std::string& path);
  /// The same by description. None when there is no such file; one that cannot be read leaves a log line.
  static std::shared_ptr<Tracked> Load(const TypeInfo& type, const std::string& path);
  /// By the type's name, as scripts do.
  static std::shared_ptr<Tracked> Load(std::string_view type, const std::string& path);
  static Task<std::shared_ptr<Tracked>> LoadAsync(const TypeInfo& type, std::string path);
  static std::vector<std::shared_ptr<Tracked>> LoadAll(const TypeInfo& type, const std::string& path);
  /// For a path that stands in another file. In a bundle or scene it means that bundle's thing, else the newest loaded
  /// bundle's, else the package's; in the package only the last.
  static std::shared_ptr<Tracked> Refer(const TypeInfo& type, const std::string& path);
  /// The same order for a file of that set; none stands for a scene.
  static std::vector<std::shared_ptr<AssetSet>> PlacesFor(AssetSet* set);

  /// Decode: Decoded(AssetFile&), on any thread. Finish: std::vector<AssetPart>(const AssetFile&, Decoded&), on the
  /// main thread. Derived types are loaded by their base's loader. Errors mean that the file cannot be read.
  template <class T, class Decode, class Finish>
  static AssetLoader& AddLoader(std::vector<std::string> endings, Decode decode, Finish finish) {
    using Decoded = std::invoke_result_t<Decode, AssetFile&>;
    return AddLoader(
        TypeOf<T>(),
        {std::move(endings), [=](AssetFile& file) { return std::make_shared<Decoded>(decode(file)); },
         [=](const AssetFile& file, void* decoded) { return finish(file, *static_cast<Decoded*>(decoded)); }});
  }
  static AssetLoader& AddLoader(const TypeInfo& type, AssetLoader loader);

  template <class T>
  static Asset<T> Cast(const std::shared_ptr<Tracked>& thing) {
    return Asset<T>(std::dynamic_pointer_cast<T>(thing));
  }
  template <class T>
  static std::vector<Asset<T>> CastAll(const std::vector<std::shared_ptr<Tracked>>& things) {
    std::vector<Asset<T>> all;
    for (const auto& thing : things)
      if (Asset<T> one = Cast<T>(thing)) all.push_back(std::move(one));
    return all;
  }
};

}  // namespace engine
