#pragma once

/// The reasons why a person is hidden. Each reason is removed by its name. A reason without a name must be removed as
/// often as it was added.
class ReasonsToHide {
 public:
  const std::vector<std::string>& All() const { return _reasons; }
  bool Has(const std::string& reason) const { return std::ranges::count(_reasons, reason) > 0; }
  void SetVisibleFor(bool isVisible, const std::string& reason) {
    const auto held = std::ranges::find(_reasons, reason);
    if (isVisible && held != _reasons.end()) _reasons.erase(held);
    if (!isVisible && (reason.empty() || held == _reasons.end())) _reasons.push_back(reason);
  }

 private:
  std::vector<std::string> _reasons;
};
