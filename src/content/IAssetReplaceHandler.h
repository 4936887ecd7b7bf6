#pragma once

/// Replaces assets with other ones for some players, for example in an A/B test.
class IAssetReplaceHandler {
 public:
  virtual ~IAssetReplaceHandler() = default;
  /// Returns the path to load instead of `path`, or `path` itself. When the answers change, the implementation must
  /// call GameAssetManager::ClearKeyCache().
  virtual std::string GetAssetPath(const std::string& path) = 0;
  /// Returns the original path if `path` is a replacement, or an empty string.
  virtual std::string GetOriginPath(const std::string& path) = 0;
};
