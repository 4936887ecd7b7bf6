#pragma once

/// Calls callbacks at certain moments of an animation. The animation clip calls OnActAnimEventTriggers() with the key
/// of the moment.
class ActAnimCallBackHelper : public Component {
 public:
  /// A callback that is added twice is called twice.
  void AddCallback(Callback<void()> cb, const std::string& key = DefaultKey);
  void RemoveCallback(Callback<void()> cb, const std::string& key = DefaultKey);
  void RemoveCallbackKey(const std::string& key);
  void RemoveAllCallback();
  /// Calls all callbacks with this key. They stay registered.
  void OnActAnimEventTriggers(const std::string& key);

  static constexpr const char* DefaultKey = "";

 protected:
  void OnDestroyed() override;

 private:
  Table<std::string, std::vector<Callback<void()>>> _callBackActions;
};
