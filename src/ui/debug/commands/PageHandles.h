#pragma once

class GFCommandSetList;
class GFParamToggleGroup;
class GFSubCommandList;

// Each stands on a button or toggle of a page, and tells the page which one was pressed.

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
