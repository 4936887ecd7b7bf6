#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/Callback.h"
#include "engine/core/Table.h"
#include "engine/core/Tracked.h"
#include "engine/core/Values.h"

namespace engine {

/// Why a transfer gave nothing usable. Http: the server answered with a status of 400 or more; the body is there.
/// Aborted: this side ended it, by Abort, for its size or because its sink failed.
enum class Failure { None, Network, Http, Aborted };

struct HttpRequest {
  std::string Url;
  std::string Method;  // none: POST with a body, else GET
  Bytes Body;
  Table<std::string, std::string> Headers;
  bool FollowRedirects = true;
  int64_t MaxBytes = 0;        // of the answer's body; 0: any
  Callback<void(Bytes)> Sink;  // takes the answer's body in chunks; what it took is not kept
};

struct HttpWork;

/// A request under way. Its state changes once a frame, among the answers, and never inside a call.
/// Destroying it aborts it. It sets no time limit: who waits watches Progress.
class HttpTransfer : public Tracked {
 public:
  explicit HttpTransfer(HttpRequest request);
  HttpTransfer(const HttpTransfer&) = delete;
  HttpTransfer& operator=(const HttpTransfer&) = delete;
  ~HttpTransfer() override;

  bool Done() const;
  float Progress() const;  // 0 to 1; grows with every byte, sent ones included
  Failure Kind() const;
  int Status() const;  // 0 before the answer's headers, and when there was no answer
  std::string Error() const;
  std::string Header(std::string_view anyCase) const;
  const Bytes& Body() const;  // grows while it comes in
  std::string Text() const;
  void Abort();

  /// Moves all transfers on.
  static void PollAll();
  /// Whether an answer is waited for.
  static bool AnyUnderWay();

 private:
  std::shared_ptr<HttpWork> _work;
};

struct HttpAnswer {
  Failure Kind = Failure::None;
  int Status = 0;
  std::string Error;
  Bytes Body;
};

/// Waits for the answer, so it belongs on a worker. Follows no redirect; a malformed address is an exception.
HttpAnswer HttpBlocking(const HttpRequest& request);

/// From now on each request bears this header, or none: the sample server's clock follows it.
void TellFramesClock(std::string (*header)());

/// Trusts the authorities in this PEM file too, beside those of the system: a test server's own.
void TrustAuthority(std::string file);
/// Whether each authority in the file lies in the folder, too, by its hash. One that a company has added may not.
bool HasAuthoritiesOf(const std::string& folder, const std::string& file);

enum class Reach { None, Carrier, Local };
/// Cheap enough for every frame. While it says None, every transfer fails.
Reach Reachability();
/// In place of what the device says; nothing gives it the word again.
void SetReachability(std::optional<Reach> fixed);

}  // namespace engine
