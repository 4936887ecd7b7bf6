#pragma once
#include "engine/core/Core.h"

namespace trial {

enum class Mood { Calm, Merry = 4 };

struct Prize {
  std::string Name;
  int Amount = 1;
  Vector2 Place;
  bool operator==(const Prize& other) const = default;
};

struct Effect {
  virtual ~Effect() = default;
  int Strength = 1;
};
struct Sparkle : Effect {
  Colour Tint;
};

class PanelStyle : public DataAsset {
 public:
  float Width = 100;
  std::vector<int> Steps;
  Ref<SceneObject> Frame;
  Asset<PanelStyle> Base;
};

/// A component with one field of each type that templates and scenes can set.
class Panel : public Component {
 public:
  bool Wide = false;
  uint8_t Small = 3;
  int64_t Large = 0;
  double Exact = 0.5;
  std::string Title = "untitled";
  Mood Now = Mood::Calm;
  Vector3 Offset;
  Colour Tint;
  std::vector<Prize> Prizes;
  std::array<float, 2> Pair{};
  Table<int, Prize> Shelf;
  Table<Ref<Panel>, int> Ranks;
  std::optional<int> Limit;
  Ref<Panel> Other;
  Ref<SceneObject> Target;
  Ref<Transform> Spot;
  Ref<SceneObject> Dot;
  Asset<PanelStyle> Style;
  std::shared_ptr<Effect> Shine;
  CallList<int> OnPick;

  Callback<void()> Listener;  // set at runtime, so a copy of the panel doesn't get it
  int Seen() const { return _seen; }
  void See(int times) { _seen = times; }
  int Loads() const { return _loads; }
  int Secret() const { return _secret; }
  /// Templates and scenes can't store a vector<bool>, so OnBeforeSave() and OnAfterLoad() convert it.
  std::vector<bool> Flags;

  void Pick(int number) { Picked.push_back(std::to_string(number)); }
  void Say(const std::string& text) { Picked.push_back(text); }
  void PickMood(Mood mood) { Picked.push_back(mood == Mood::Merry ? "merry" : "calm"); }
  void PickFloat(float weight) { Picked.push_back(std::to_string(static_cast<int>(weight * 10))); }
  void PickPanel(Ref<Panel> other) { Picked.push_back(other ? other->Title : "nobody"); }
  int Clear() { return static_cast<int>(std::exchange(Picked, {}).size()); }
  static inline std::vector<std::string> Picked;
  /// One text for each panel that woke: its title, and the names of the objects that its fields refer to.
  static inline std::vector<std::string> Woken;

 protected:
  void OnWake() override;
  void OnBeforeSave() { _flags.assign(Flags.begin(), Flags.end()); }
  void OnAfterLoad() { ++_loads, Flags.assign(_flags.begin(), _flags.end()); }

 private:
  AUTHORED int _secret = 0;
  AUTHORED std::vector<uint8_t> _flags;
  int _seen = 0;
  int _loads = 0;
};

}  // namespace trial
