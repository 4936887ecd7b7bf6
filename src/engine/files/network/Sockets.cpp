#include "engine/files/network/Sockets.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <system_error>

namespace engine {
namespace {

using Prepare = int (*)(int socket, const sockaddr* address, socklen_t length);

[[noreturn]] void Fail(const std::string& what) {
  throw SocketError(what + ": " + std::generic_category().message(errno));
}

/// Opens a socket for the first IP address of the host for which `prepare` succeeds.
int Open(const std::string& address, int port, int flags, Prepare prepare) {
  addrinfo wanted{.ai_flags = flags, .ai_family = AF_UNSPEC, .ai_socktype = SOCK_STREAM};
  addrinfo* found = nullptr;
  std::string place = address + " port " + std::to_string(port);
  if (int bad = getaddrinfo(address.c_str(), std::to_string(port).c_str(), &wanted, &found))
    throw SocketError(place + ": " + gai_strerror(bad));
  std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> all(found, freeaddrinfo);
  for (addrinfo* one = found; one; one = one->ai_next) {
    int opened = socket(one->ai_family, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (opened < 0) continue;
    if (prepare(opened, one->ai_addr, one->ai_addrlen) == 0) return opened;
    int reason = errno;
    close(opened);
    errno = reason;
  }
  Fail(place);
}

int BindAndListen(int socket, const sockaddr* address, socklen_t length) {
  int on = 1;
  setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on,
             sizeof on);  // a port that was just closed can be used again immediately
  return bind(socket, address, length) == 0 ? listen(socket, SOMAXCONN) : -1;
}

}  // namespace

TcpConnection::TcpConnection(const std::string& address, int port)
    : TcpConnection(Open(address, port, AI_NUMERICSERV, connect)) {}

TcpConnection::TcpConnection(int connected) : _socket(connected) {
  int on = 1;
  setsockopt(_socket, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
}

TcpConnection::~TcpConnection() { close(_socket); }

bool TcpConnection::Read(std::span<uint8_t> all) {
  while (!all.empty()) {
    ssize_t count = recv(_socket, all.data(), all.size(), 0);
    if (count < 0 && errno == EINTR) continue;
    if (count == 0 || _closed) return false;
    if (count < 0) Fail("reading from a connection");
    all = all.subspan(count);
  }
  return true;
}

void TcpConnection::Write(std::span<const uint8_t> all) {
  while (!all.empty()) {
    ssize_t count = send(_socket, all.data(), all.size(), MSG_NOSIGNAL);
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) Fail("writing to a connection");
    all = all.subspan(count);
  }
}

std::string TcpConnection::PeerAddress() const {
  sockaddr_storage peer{};
  auto* address = reinterpret_cast<sockaddr*>(&peer);
  socklen_t length = sizeof peer;
  char host[NI_MAXHOST] = "";
  if (getpeername(_socket, address, &length) == 0)
    getnameinfo(address, length, host, sizeof host, nullptr, 0, NI_NUMERICHOST);
  return host;
}

void TcpConnection::Close() {
  _closed = true;
  shutdown(_socket, SHUT_RDWR);  // no close() yet, because other threads may still use the socket
}

TcpListener::TcpListener(const std::string& address, int port)
    : _socket(Open(address, port, AI_NUMERICSERV | AI_PASSIVE, BindAndListen)) {}

TcpListener::~TcpListener() { close(_socket); }

int TcpListener::Port() const {
  sockaddr_storage own{};
  socklen_t length = sizeof own;
  if (getsockname(_socket, reinterpret_cast<sockaddr*>(&own), &length) != 0) Fail("a listener's port");
  in_port_t port = own.ss_family == AF_INET6 ? reinterpret_cast<sockaddr_in6&>(own).sin6_port
                                             : reinterpret_cast<sockaddr_in&>(own).sin_port;
  return ntohs(port);
}

std::unique_ptr<TcpConnection> TcpListener::Accept() {
  while (true) {
    int accepted = accept4(_socket, nullptr, nullptr, SOCK_CLOEXEC);
    if (accepted >= 0) return std::unique_ptr<TcpConnection>(new TcpConnection(accepted));
    if (_closed) return nullptr;
    if (errno != EINTR && errno != ECONNABORTED) Fail("waiting for a connection");
  }
}

void TcpListener::Close() {
  _closed = true;
  shutdown(_socket, SHUT_RDWR);
}

}  // namespace engine
