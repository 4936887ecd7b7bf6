#pragma once

/// Sends some players to other assets than the ones that the game names.
class IAssetReplaceHandler {
 public:
  virtual ~IAssetReplaceHandler() = default;
  /// What to load in place of a path; the path itself when nothing is. Who begins to answer differently tells
  /// GameAssetManager::ForgetKeys.
  virtual std::string GetAssetPath(const std::string& path) = 0;
  /// The path that another one stands for; an empty text when there is none.
  virtual std::string GetOriginPath(const std::string& path) = 0;
};
