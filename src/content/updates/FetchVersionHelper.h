#pragma once
#include "framework/SimpleSingleton.h"

enum class PostResponseType;
namespace Protocol {
class CheckGameVersionRequest;
enum UpdateSuggestion : int;
}  // namespace Protocol

/// Asks the game server whether the store has a newer version, and keeps its advice on the device.
class FetchVersionHelper : public SimpleSingleton<FetchVersionHelper> {
 public:
  using Action = Callback<void(Protocol::UpdateSuggestion)>;

  /// The action comes exactly once, perhaps inside this call. When the server gives no advice the last one holds, but a
  /// mere suggestion is not repeated before its cool-down has passed.
  void FetchGameVersion(Action fetchOverAction);
  /// Opens the store's page. isQuitGame: the game cannot go on, and says goodbye in place of running the action.
  void ClickUpdate(bool isQuitGame, Callback<void()> action);
  /// "Na", "Suggest" or "Force", as scripts know them.
  static std::string NameOf(Protocol::UpdateSuggestion suggestion);
  void InitDebugTool();

  void FetchGameVersionFromServer(Action fetchOverAction);
  Protocol::CheckGameVersionRequest GenerateCheckGameVersionRequest() const;
  void OnResponseFetchVersionData(PostResponseType responseType, const Bytes& data, Action fetchOverAction);
  void LoadLocalRecordGameVersion(Action fetchOverAction);
  void SaveGameVersion(Protocol::UpdateSuggestion suggestion, const std::string& latestGameVersion);
  void UpdateFetchVersionColdTimeStamp(int64_t coolDown);
  void FetchGameVersionOver(Protocol::UpdateSuggestion suggestion, const std::string& latestGameVersion,
                            Action fetchOverAction);

  PROPERTY Protocol::UpdateSuggestion LocalSuggestion() const;
  void SetLocalSuggestion(Protocol::UpdateSuggestion value);
  PROPERTY std::string LatestGameVersion() const;
  void SetLatestGameVersion(const std::string& value);
  /// The game time at which the cool-down ends.
  PROPERTY int FetchVersionColdTimeStamp() const;
  void SetFetchVersionColdTimeStamp(int value);
};
