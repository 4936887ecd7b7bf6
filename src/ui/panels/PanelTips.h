#pragma once

/// The panel "PanelTips", which shows a message or asks a question. Texts can be text ids or translated texts. The
/// callbacks are called when the panel closes. Without onOk and onCancel, the panel only has one button.
///   PanelTips::Open({.content = "QuitConfirm", .onOk = {this, &KeypadManager::Exit}});
class PanelTips {
 public:
  struct TipTexts {
    std::string content;
    std::string ok{}, cancel{};  // button texts; empty: the default texts, such as "Yes" and "No"
    std::string mood{};          // expression of the character in the picture: "thinking", "happy"
    Callback<void()> onOk{}, onCancel{};
    Callback<void()> onClose{};  // always called when the panel closes, after onOk or onCancel
  };
  static void Open(const TipTexts& words);
};
