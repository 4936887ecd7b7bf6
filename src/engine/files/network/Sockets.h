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

/// One end of a byte stream; sends without delay. One thread may read while another writes, and any may close it.
/// Failures are SocketErrors.
class TcpConnection {
 public:
  /// Waits until it is connected. The address is a number or a name.
  TcpConnection(const std::string& address, int port);
  TcpConnection(const TcpConnection&) = delete;
  TcpConnection& operator=(const TcpConnection&) = delete;
  ~TcpConnection();

  /// Waits until all of it is filled. False: the stream ended before that, or was closed here.
  bool Read(std::span<uint8_t> all);
  void Write(std::span<const uint8_t> all);
  /// For logs; empty when the peer is gone.
  std::string PeerAddress() const;
  /// Ends calls that wait in other threads.
  void Close();

 private:
  friend class TcpListener;
  explicit TcpConnection(int connected);
  int _socket;
  std::atomic<bool> _closed = false;
};

class TcpListener {
 public:
  /// Port 0 takes a free one.
  TcpListener(const std::string& address, int port);
  TcpListener(const TcpListener&) = delete;
  TcpListener& operator=(const TcpListener&) = delete;
  ~TcpListener();

  int Port() const;
  /// Waits for the next connection; none once the listener was closed.
  std::unique_ptr<TcpConnection> Accept();
  void Close();

 private:
  int _socket;
  std::atomic<bool> _closed = false;
};

}  // namespace engine
