#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"

namespace engine {

/// Shows the selected entry. A press opens a list of all entries above everything else on the screen. In the lower half
/// of the screen the list opens upwards. A press outside closes it.
class DropDown : public Control {
 public:
  const std::vector<std::string>& Entries() const { return _entries; }
  void Clear();
  void Add(const std::vector<std::string>& entries);
  int Value() const { return _value; }
  /// Selects an entry by index, limited to the existing ones. Raises Changed if the value is different.
  void SetValue(int value);
  bool Open() const { return _open; }
  void Close();

  CallList<int> Changed;

 protected:
  void OnWake() override;
  void OnClick() override;
  void OnDisabled() override { Close(); }

 private:
  void UpdateLabel();
  void FillList();
  /// Lets the list open upwards or downwards, to the side with more room.
  void ChooseListSide();
  void CloseOnOutsidePress(const RawPointer& raw, bool);

  AUTHORED Ref<TextGraphic> _label;
  AUTHORED Ref<SceneObject> _list;  // child object, inactive while closed; has a canvas that is sorted above everything
  AUTHORED Ref<SceneObject> _entry;  // template for the entries: a button with a text, in a layout group
  AUTHORED std::vector<std::string> _entries;
  AUTHORED int _value = 0;
  std::vector<Ref<SceneObject>> _entryObjects;
  bool _open = false;
  bool _opensUpwards = false;
};

}  // namespace engine
