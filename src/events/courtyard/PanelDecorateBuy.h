#pragma once
#include "events/courtyard/ConstructActivityBase.h"
#include "events/courtyard/DecorationClaimPanel.h"

/// Sells a decoration for the tokens of its event. After the purchase the token counter goes down, a screenplay
/// presents the decoration, the progress bar moves, and a gift may open.
class PanelDecorateBuy : public DecorationClaimPanel {
 public:
  void UiInitWithData(const ScriptTable& luaData) override;
  void InitUI(bool canTake) override;

  Ref<SceneObject> LineNode;
  // Two labels for the price: A is shown if the player can't pay it, B if they can.
  Ref<RichText> DecCostTextA;
  Ref<RichText> DecCostTextB;
  Ref<RichText> TotalCoinText;
  Ref<SceneObject> ProgressNode;

 protected:
  bool CanClaim() const override;
  void Claim() override;
  void ShowBalanceAfterPurchase() override;
  void ShowGain() override;
  void OnCancelled() override;
  void OnCannotClaim() override;

 private:
  /// Looks the event up each time, because a save from the server recreates it. Returns null if the event no longer
  /// exists.
  Ref<ConstructActivityBase> Activity() const;
  int OwnedTokens() const;
  void InitActivityProgress();
  void ShowProgressAndEndClaim();

  std::string ProgressBarPrefab;
  Ref<ConstructActivityProgressBar> progressBar;
  ConstructActivityBase::BarAnimation progressAction;
};
