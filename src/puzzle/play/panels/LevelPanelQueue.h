#pragma once

/// Base class for the data that a live event passes to one of its panels before or after a level.
class LevelPanelData {
 public:
  virtual ~LevelPanelData() = default;
};

/// Panels that live events have requested. They are shown one after another, in the order of the first request.
class LevelPanelQueue {
 public:
  /// The panel finds its data under `key` in its script table. If `forgetsOpened` is true, a request is deleted when
  /// its panel opens, so Restart() doesn't show it again.
  LevelPanelQueue(std::string key, bool forgetsOpened) : _key(std::move(key)), _forgetsOpened(forgetsOpened) {}

  /// Requests a panel. If the panel was already requested, it keeps its place and only its data is replaced.
  void Request(const std::string& panel, Shared<LevelPanelData> data);
  void Clear();
  /// Restarts the queue with all requested panels.
  void Restart();
  /// Opens the next panel. Skips panels that have no data or can't be opened. Returns false if no panel is left.
  bool OpenNext();

 private:
  std::string _key;
  bool _forgetsOpened;
  Table<std::string, Shared<LevelPanelData>> _list;
  Queue<std::string> _queue;
};
