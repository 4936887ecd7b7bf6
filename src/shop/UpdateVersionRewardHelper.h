#pragma once

/// Announces a new version, with its gift.
class UpdateVersionRewardHelper {
 public:
  static bool CheckShowUpdateVerisonPanel() { return false; }  // TODO: with the mail.
};
