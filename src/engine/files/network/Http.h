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

/// Why a transfer has failed. Network: there was no answer. Http: the server answered with a status of 400 or more, and
/// the body is available. Aborted: Abort() was called, the answer was longer than MaxBytes, or the sink failed.
enum class Failure { None, Network, Http, Aborted };

struct HttpRequest {
  std::string Url;
  std::string Method;  // if empty: POST with a body, otherwise GET
  Bytes Body;
  Table<std::string, std::string> Headers;
  bool FollowRedirects = true;
  int64_t MaxBytes = 0;        // limit for the answer's body; 0 is no limit
  Callback<void(Bytes)> Sink;  // gets the answer's body in chunks, instead of Body()
};

struct HttpWork;

/// A running request. Its state only changes in PollAll(), once per frame. The destructor aborts the request. There is
/// no time limit, so callers should watch Progress().
class HttpTransfer : public Tracked {
 public:
  explicit HttpTransfer(HttpRequest request);
  HttpTransfer(const HttpTransfer&) = delete;
  HttpTransfer& operator=(const HttpTransfer&) = delete;
  ~HttpTransfer() override;

  bool Done() const;
  float Progress() const;  // 0 to 1; grows with every byte that is sent or received
  Failure Kind() const;
  int Status() const;  // 0 before the answer's headers arrive, and if there is no answer
  std::string Error() const;
  std::string Header(std::string_view anyCase) const;
  const Bytes& Body() const;  // grows while the answer arrives
  std::string Text() const;
  /// The transfer ends in the next PollAll(), with Failure::Aborted.
  void Abort();

  /// Updates all transfers. Called once per frame.
  static void PollAll();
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

/// Waits for the answer, so call this on a worker. Doesn't follow redirects. Throws if the address is malformed.
HttpAnswer HttpBlocking(const HttpRequest& request);

/// Calls `header` for every request, and adds the header that it returns. The sample server uses this header to set its
/// clock to the game's time. Null removes it.
void SetExtraHeaderCallback(std::string (*header)());

/// Makes all requests also trust the certificate authorities in this PEM file, for example the one of a test server.
void TrustAuthority(std::string file);
/// Returns true if the folder contains all certificate authorities of the file, each in a file that is named by its
/// hash. An authority that a company has added may be missing in the folder.
bool FolderHasAllAuthorities(const std::string& folder, const std::string& file);

enum class NetworkType { None, Carrier, Local };
/// Returns Local if any network interface of the device is up, and None otherwise. Never returns Carrier (mobile data),
/// unless SetReachability() has set it. Fast enough to be called in every frame. While the result is None, every
/// transfer fails.
NetworkType Reachability();
/// Simulates this state of the network instead of the device's own state. nullopt ends the simulation.
void SetReachability(std::optional<NetworkType> fixed);

}  // namespace engine
