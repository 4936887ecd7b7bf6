#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>

namespace engine {

class SocketError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// A TCP connection that sends data without delay. One thread can read while another thread writes, and any thread can
/// close the connection. Errors are thrown as SocketError.
class TcpConnection {
 public:
  /// Waits until the connection is established. `address` is an IP address or a host name.
  TcpConnection(const std::string& address, int port);
  TcpConnection(const TcpConnection&) = delete;
  TcpConnection& operator=(const TcpConnection&) = delete;
  ~TcpConnection();

  /// Waits until `all` is filled. Returns false if the connection ended before that, or if Close() was called.
  bool Read(std::span<uint8_t> all);
  void Write(std::span<const uint8_t> all);
  /// Returns the IP address for logs, or an empty text if the connection has ended.
  std::string PeerAddress() const;
  /// Closes the connection. Calls that are waiting for it in other threads return.
  void Close();

 private:
  friend class TcpListener;
  explicit TcpConnection(int connected);
  int _socket;
  std::atomic<bool> _closed = false;
};

class TcpListener {
 public:
  /// Accepts connections on this address and port. If the port is 0, the system chooses a free one.
  TcpListener(const std::string& address, int port);
  TcpListener(const TcpListener&) = delete;
  TcpListener& operator=(const TcpListener&) = delete;
  ~TcpListener();

  int Port() const;
  /// Waits for the next connection. Returns null after Close().
  std::unique_ptr<TcpConnection> Accept();
  void Close();

 private:
  int _socket;
  std::atomic<bool> _closed = false;
};

}  // namespace engine
