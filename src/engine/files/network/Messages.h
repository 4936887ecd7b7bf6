#pragma once
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/core/Values.h"
#include "engine/files/text/Text.h"

namespace google::protobuf {
class Message;
}

// The messages of proto/: include "NAME.pb.h" for those of NAME.proto. Texts in them must be valid UTF-8, so pass what
// players or devices typed through CleanUtf8. Encoded bytes of equal messages may differ: compare with SameMessage.
namespace engine {

class MessageError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

void ReadMessage(std::span<const uint8_t> bytes, google::protobuf::Message& message);
/// Throws MessageError for bytes that are no such message.
template <class T>
T ParseMessage(std::span<const uint8_t> bytes) {
  T message;
  ReadMessage(bytes, message);
  return message;
}
/// Throws MessageError when a text in it is not valid UTF-8, for nobody could read it back.
Bytes MessageBytes(const google::protobuf::Message& message);
/// As JSON, without what has its default; for logs and debug panels.
std::string MessageText(const google::protobuf::Message& message);
bool SameMessage(const google::protobuf::Message& a, const google::protobuf::Message& b);

}  // namespace engine
