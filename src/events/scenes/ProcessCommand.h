#pragma once

/// One step of a sequence in a scene. SceneProcessCommandSystem runs these steps.
class ProcessCommand : public Tracked {
 public:
  virtual void Execute() = 0;
  virtual void Undo() = 0;
  /// True if the command is finished. This is checked every frame after Execute(), and then the next command starts.
  PROPERTY virtual bool CommandFinished() const { return _finished; }
  virtual void SetCommandFinished(bool finished) { _finished = finished; }

 private:
  bool _finished = false;
};

/// Waits for a number of seconds.
class TimeDelayCommand : public ProcessCommand {
 public:
  explicit TimeDelayCommand(float delayTime) : _delayTime(delayTime) {}
  void Execute() override;
  void Undo() override {}
  bool CommandFinished() const override;
  void SetCommandFinished(bool) override {}

 private:
  float _delayTime;
  double _timeStamp = 0;
};

class NextFrameCommand : public ProcessCommand {
 public:
  void Execute() override;
  void Undo() override {}
  bool CommandFinished() const override;
  void SetCommandFinished(bool) override {}

 private:
  int curFrameCount = 0;
};
