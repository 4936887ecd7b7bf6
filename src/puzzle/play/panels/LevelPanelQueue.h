#pragma once

/// Base of what a live event hands to a panel of its own that shows around a level.
class LevelPanelData {
 public:
  virtual ~LevelPanelData() = default;
};

/// Panels that live events have asked for, to be shown one after another in the order of their first asking.
class LevelPanelQueue {
 public:
  /// The panel finds its data under that key. One that is forgotten when it opens shows once only.
  LevelPanelQueue(std::string key, bool forgetsOpened) : _key(std::move(key)), _forgetsOpened(forgetsOpened) {}

  /// A name that is known keeps its place and gets the new data.
  void Raise(const std::string& panel, Shared<LevelPanelData> data);
  void Clear();
  /// Lines up all that are known, in place of any that still wait.
  void Begin();
  /// Passes over those without data and those that cannot open. False when none is left.
  bool OpenNext();

 private:
  std::string _key;
  bool _forgetsOpened;
  Table<std::string, Shared<LevelPanelData>> _list;
  Queue<std::string> _queue;
};
