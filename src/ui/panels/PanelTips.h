#pragma once

/// "PanelTips", which tells or asks something. Words are text ids, or stand as they are. Its answers come as it
/// leaves; without onOk and onCancel it has one button.
///   PanelTips::Open({.content = "QuitConfirm", .onOk = {this, &KeypadManager::Exit}});
class PanelTips {
 public:
  struct Words {
    std::string content;
    std::string ok{}, cancel{};  // on the buttons, which else say yes and no
    std::string mood{};          // of who tells it: "thinking", "happy"
    Callback<void()> onOk{}, onCancel{};
    Callback<void()> onClose{};  // after either, and after every other way out
  };
  static void Open(const Words& words);
};
