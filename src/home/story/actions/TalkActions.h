#pragma once
#include "home/story/actions/ScreenplayAction.h"

/// One of the texts, by chance. With a HideEventTrigger the bubble stays until that event, or the screenplay's end.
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
  void OnScreenplayEnd(bool) override { OnHideEvent(); }

 private:
  void OnHideEvent();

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

/// The end of the screenplay skips the comic.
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

/// The comic outlasts the screenplay.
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
