#pragma once
#include "framework/SimpleSingleton.h"

enum class PostResponseType;
namespace Protocol {
class CheckGameVersionRequest;
enum UpdateSuggestion : int;
}  // namespace Protocol

/// Asks the game server whether the store has a newer version of the game, and stores the answer on the device.
class FetchVersionHelper : public SimpleSingleton<FetchVersionHelper> {
 public:
  using Action = Callback<void(Protocol::UpdateSuggestion)>;

  /// Calls the action exactly once, possibly before this function returns. If the server doesn't answer, uses the
  /// stored answer. If the last answer only suggested an update, the suggestion isn't repeated until its cool-down has
  /// ended.
  void FetchGameVersion(Action fetchOverAction);
  /// Opens the game's page in the store. If isQuitGame is true, shows a last message and quits the game instead of
  /// calling the action.
  void ClickUpdate(bool isQuitGame, Callback<void()> action);
  /// Returns "Na", "Suggest" or "Force", the names that scripts use.
  static std::string NameOf(Protocol::UpdateSuggestion suggestion);
  void InitDebugTool();

  void FetchGameVersionFromServer(Action fetchOverAction);
  Protocol::CheckGameVersionRequest GenerateCheckGameVersionRequest() const;
  void OnResponseFetchVersionData(PostResponseType responseType, const Bytes& data, Action fetchOverAction);
  /// Passes the stored suggestion to the callback, or NA if the game is already up to date.
  void LoadLocalRecordGameVersion(Action fetchOverAction);
  void SaveGameVersion(Protocol::UpdateSuggestion suggestion, const std::string& latestGameVersion);
  void UpdateFetchVersionColdTimeStamp(int64_t coolDown);
  /// Only passes the suggestion to the callback.
  void FetchGameVersionOver(Protocol::UpdateSuggestion suggestion, const std::string& latestGameVersion,
                            Action fetchOverAction);

  PROPERTY Protocol::UpdateSuggestion LocalSuggestion() const;
  /// Stores the server's suggestion on this device, for starts without an answer from the server.
  void SetLocalSuggestion(Protocol::UpdateSuggestion value);
  PROPERTY std::string LatestGameVersion() const;
  void SetLatestGameVersion(const std::string& value);
  /// Returns the game time at which the cool-down ends.
  PROPERTY int FetchVersionColdTimeStamp() const;
  void SetFetchVersionColdTimeStamp(int value);
};
