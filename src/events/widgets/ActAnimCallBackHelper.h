#pragma once

/// Lets code wait for named moments of an animation: a clip calls OnActAnimEventTriggers with the moment's key.
class ActAnimCallBackHelper : public Component {
 public:
  /// One that is added twice is called twice.
  void AddCallback(Callback<void()> cb, const std::string& key = DefaultKey);
  void RemoveCallback(Callback<void()> cb, const std::string& key = DefaultKey);
  void RemoveCallbackKey(const std::string& key);
  void RemoveAllCallback();
  void OnActAnimEventTriggers(const std::string& key);

  static constexpr const char* DefaultKey = "";

 protected:
  void OnDestroyed() override;

 private:
  Table<std::string, std::vector<Callback<void()>>> _callBackActions;
};
