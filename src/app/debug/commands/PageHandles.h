#pragma once

class GFCommandSetList;
class GFParamToggleGroup;
class GFSubCommandList;

// Each of these components is on a button or toggle of the testers' command panel. It tells the page of the panel when
// its button or toggle was pressed.

class GFButtonCommandSetHandle : public Component {
 public:
  void OnButtonClicked();
  Ref<GFCommandSetList> CommandSetList;
};

class GFButtonSubCommandHandle : public Component {
 public:
  void OnButtonClicked();
  Ref<GFSubCommandList> SubCommandList;
};

class GFToggleParamHandle : public Component {
 public:
  void OnToggleStateChanged(bool check);
  Ref<GFParamToggleGroup> ParamToggleGroup;
};
