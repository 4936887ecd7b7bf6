#pragma once
#include "content/GameAssetManager.h"
#include "engine/Engine.h"

/// Builds a small package, updates and packs from the files that a test writes, and installs them as if the game had
/// downloaded them.
class AssetsTest : public EngineTest {
 protected:
  void SetUp() override;
  void TearDown() override;

  void Write(const std::string& path, std::string_view text) const;
  /// Writes a file for the update. There, it replaces the package's file with the same path.
  void WriteNewer(const std::string& path, std::string_view text) const;
  /// Writes a picture with one pixel for each sprite, from left to right, and the list of its sprites.
  void WriteAtlas(const std::string& path, const std::vector<std::string>& sprites,
                  const std::string& into = "/assets/") const;
  /// Builds the package and the server's files from everything written so far. The game then uses this package.
  void Install() const;
  /// Installs the update that Install() has built, as if the game had downloaded it. Returns the folder of the update.
  std::string InstallBuiltUpdate() const;
  void InstallBundle(const std::string& name) const;
  static HotUpdatePatchData Row(std::string resource, std::string bundle, std::vector<std::string> needs = {});

  /// Overrides a C++ function with a script's function, until the end of the test.
  void Override(const std::string& operation, const std::string& function);
  /// Makes DeviceUtility::IsAndroid() return false. The game then reads some files of the package from other paths.
  void PretendNotAndroid() { Override("DeviceUtility.IsAndroid", "function() return false end"); }

  GameAssetManager& Assets() const { return *GameAssetManager::Instance(); }

  std::string updateKey;  // private key that signs the list of updates; empty: no signature
};
