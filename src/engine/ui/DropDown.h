#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"

namespace engine {

/// Shows one of its entries, and all of them while it is open: then its list lies over everything else, and turns up in
/// the lower half of the screen. Whoever presses beside the list closes it.
class DropDown : public Control {
 public:
  const std::vector<std::string>& Entries() const { return _entries; }
  void Clear();
  void Add(const std::vector<std::string>& entries);
  int Value() const { return _value; }
  /// The entry's place, held between the ends. One that differs is told at once.
  void SetValue(int value);
  bool Open() const { return _open; }
  void Close();

  CallList<int> Changed;

 protected:
  void OnWake() override;
  void OnClick() override;
  void OnDisabled() override { Close(); }

 private:
  void Show();
  void FillList();
  /// To the side with more room.
  void TurnList();
  void OnHeard(const RawPointer& raw, bool);

  AUTHORED Ref<TextGraphic> _label;
  AUTHORED Ref<SceneObject> _list;   // below this object, off while closed; its canvas sorts above everything else
  AUTHORED Ref<SceneObject> _entry;  // the template of one, a button with a text; a layout group places its copies
  AUTHORED std::vector<std::string> _entries;
  AUTHORED int _value = 0;
  std::vector<Ref<SceneObject>> _shown;
  bool _open = false;
  bool _turnedUp = false;
};

}  // namespace engine
