#pragma once
#include "home/story/actions/ScreenplayAction.h"

/// Shows one of the texts, chosen at random, in a speech bubble. If HideEventTrigger is set, the bubble stays until
/// that event, or until the screenplay ends.
class ActorShowText : public ActorAction {
 public:
  std::vector<std::string> TextArray;  // text ids
  float DelayMin = 0;
  float DelayMax = 0;
  bool IsFastFinish = false;
  std::string HideEventTrigger;
  float AutoCloseTime = 3;

 protected:
  void Enter() override;
  void Act(Ref<Person> person) override;
  void OnScreenplayEnd(bool) override { HideText(); }

 private:
  void HideText();

  bool _isHidden = false;
};

class ActorHideText : public ActorAction {
 public:
  float DelayMin = 0;
  float DelayMax = 0;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
};

/// Shows a comic, and skips the rest of it if the screenplay ends.
class ActorShowComic : public ScreenplayAction {
 public:
  std::string ComicId;
  bool IsFastFinish = false;

 protected:
  void Enter() override;
  void OnScreenplayEnd(bool isInterrupt) override;

 private:
  Ref<Transform> _panel;
};

/// Shows a comic that continues after the screenplay's end.
class ActorShowComicEx : public ScreenplayAction {
 public:
  std::string ComicId;
  float ComicHeight = 0;
  bool IsFastFinish = false;

 protected:
  void Enter() override;
};

class WaitForComicOver : public ScreenplayAction {
 protected:
  void Enter() override;
  void Step() override;
};
