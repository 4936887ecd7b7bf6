#pragma once
#include "events/courtyard/ConstructActivityBase.h"
#include "events/courtyard/DecorationClaimPanel.h"

/// Buys one group of decorations with the tokens of its event. Then the tokens are counted down, the scene brings the
/// thing in, the bar moves, and a gift may open.
class PanelDecorateBuy : public DecorationClaimPanel {
 public:
  void UiInitWithData(const ScriptTable& luaData) override;
  void InitUI(bool canTake) override;

  Ref<SceneObject> LineNode;
  // The price, for a player who cannot pay it and for one who can.
  Ref<RichText> DecCostTextA;
  Ref<RichText> DecCostTextB;
  Ref<RichText> TotalCoinText;
  Ref<SceneObject> ProgressNode;

 protected:
  bool CanTake() const override;
  void Take() override;
  void CountPrice() override;
  void ShowGain() override;
  void OnCancelled() override;
  void OnRefused() override;

 private:
  /// None when it is over; after a server's save it is another one.
  Ref<ConstructActivityBase> Activity() const;
  int Tokens() const;
  void InitActivityProgress();
  void ShowProgress();

  std::string ProgressBarPrefab;
  Ref<ConstructActivityProgressBar> progressBar;
  ConstructActivityBase::BarAnimation progressAction;
};
