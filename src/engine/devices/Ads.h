#pragma once
#include <string>

#include "engine/core/Callback.h"

namespace engine {

/// The service that brings rewarded videos, each for a zone. In a window it shows a card in place of the video; without
/// one the video is watched to its end in the next frames.
///
/// What a test can plan for "Show", beside a failure or no answer at all: the data {"closed": "early"} is a player who
/// has not waited for the end, {"reward": "late"} comes after the closing, and {"reward": "twice"} both before and
/// after.
class Ads {
 public:
  using Report = Callback<void(std::string zone)>;
  using Failure = Callback<void(std::string zone, std::string reason)>;

  static void SetUp(const std::string& appKey);
  /// Asks for a video to show.
  static void Request(const std::string& zone, Report ready, Failure failed);
  static bool IsReady(const std::string& zone);
  /// Uses the video up. Nothing tells that it was closed too early but the missing reward.
  static void Show(const std::string& zone, Report shown, Report closed, Report rewarded, Failure failed);

  /// Forgets everything with the application.
  static void Clear();

  static constexpr int VideoSeconds = 8;
};

}  // namespace engine
