#pragma once

// TODO: a character of the home. So far it has only a place.
class Person : public Component {
 public:
  void SetPosition(Vector3 position) { Place()->SetPosition(position); }
  void SetBodyDegree(float, bool, bool, const std::string&) {}
  void ResetForQuestPlay(bool) {}
  void ShowFreqClickTalk(const std::string&) {}
  PROPERTY Ref<Transform> TransTalkPoint() const { return Place(); }
};
