#pragma once

/// The addresses of the servers.
class IpConfig {
 public:
  /// Of the content server; paths are appended directly.
  PROPERTY static std::string CDN_ROOT();
};
