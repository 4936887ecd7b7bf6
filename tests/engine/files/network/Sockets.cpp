/*
 * Exercises blocking TCP connections over the loopback interface within one process. Each
 * connection test builds a connected pair, and moves any call that has to wait onto a second
 * thread while the test thread reads from or closes a socket. The waiting call's result is
 * collected last, because it arrives only after that.
 */
#include "engine/files/network/Sockets.h"

#include <gtest/gtest.h>

#include <chrono>
#include <future>
#include <numeric>
#include <thread>

using namespace std::chrono_literals;

namespace {

/// Both ends of one connection.
struct Ends {
  // The order of the members matters: port 0 lets the system pick a free port, the connection
  // needs that port, and Accept needs a connection to take.
  TcpListener listener{"127.0.0.1", 0};
  TcpConnection near{"127.0.0.1", listener.Port()};
  std::unique_ptr<TcpConnection> far = listener.Accept();
};

/// Runs the call on another thread, and checks that it blocks.
template <class F>
auto StartAndExpectToBlock(F call) {
  // The future's destructor waits for the call too, so the caller must unblock it, or the test
  // hangs.
  auto result = std::async(std::launch::async, call);
  EXPECT_EQ(result.wait_for(20ms), std::future_status::timeout) << "the call returned without waiting";
  return result;
}

TEST(TcpConnection, LargeDataIsTransferredInBothDirections) {
  Ends ends;
  Bytes sent(3'000'000), got(sent.size());  // more than the system's socket buffers hold
  std::iota(sent.begin(), sent.end(), 0);
  // Written from the same thread, this would wait forever for a reader.
  auto written = std::async(std::launch::async, [&] { ends.near.Write(sent); });
  EXPECT_TRUE(ends.far->Read(got));
  written.get();
  EXPECT_EQ(got, sent);

  ends.far->Write(std::span(sent).first(3));
  EXPECT_TRUE(ends.near.Read(std::span(got).first(3)));
  // An empty read succeeds although no data is waiting.
  EXPECT_TRUE(ends.near.Read({}));
}

TEST(TcpConnection, ReadReportsClosedConnection) {
  Ends ends;
  const Bytes half(4);
  ends.near.Write(half);
  ends.near.Close();
  Bytes head(8);
  EXPECT_FALSE(ends.far->Read(head));
  // The first writes may succeed, since the system only buffers them. The error appears once the
  // other end's reply has arrived, hence the repeated attempts.
  EXPECT_THROW(
      for (int at = 0; at < 100; ++at) {
        ends.far->Write(half);
        std::this_thread::sleep_for(1ms);
      },
      SocketError)
      << "writing to a closed connection did not throw";
}

TEST(TcpConnection, CloseEndsWaitingCalls) {
  Ends ends;
  Bytes head(8);
  auto reading = StartAndExpectToBlock([&] { return ends.near.Read(head); });
  ends.near.Close();
  EXPECT_FALSE(reading.get());

  Ends full;
  const Bytes much(100'000'000);
  auto writing = StartAndExpectToBlock([&] { EXPECT_THROW(full.near.Write(much), SocketError); });
  full.near.Close();
  writing.get();

  // The listener's only connection was already accepted in Ends, so this call has to wait.
  auto accepting = StartAndExpectToBlock([&] { return full.listener.Accept(); });
  full.listener.Close();
  EXPECT_EQ(accepting.get(), nullptr);
}

TEST(TcpConnection, RefusedConnectionAndUsedPortThrow) {
  // The temporary listener is destroyed at the end of this statement, which leaves a port that
  // nobody listens on.
  int port = TcpListener("127.0.0.1", 0).Port();
  EXPECT_THROW(TcpConnection("127.0.0.1", port), SocketError);
  TcpListener first("127.0.0.1", port);
  EXPECT_THROW(TcpListener("127.0.0.1", port), SocketError);
}

}  // namespace
