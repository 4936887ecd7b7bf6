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

// Functions for the protobuf messages of proto/. To use the messages of NAME.proto, include "NAME.pb.h". Texts must be
// valid UTF-8, so pass texts from players and devices through CleanUtf8(). Equal messages can have different bytes, so
// compare them with SameMessage().
namespace engine {

class MessageError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

void ReadMessage(std::span<const uint8_t> bytes, google::protobuf::Message& message);
/// Decodes a message. Throws MessageError if the bytes are not a message of type T.
template <class T>
T ParseMessage(std::span<const uint8_t> bytes) {
  T message;
  ReadMessage(bytes, message);
  return message;
}
/// Encodes a message. Throws MessageError if a text in the message is not valid UTF-8, because such a message can't be
/// read again.
Bytes MessageBytes(const google::protobuf::Message& message);
/// Returns the message as JSON, without fields that have their default value. For logs and debug panels.
std::string MessageText(const google::protobuf::Message& message);
bool SameMessage(const google::protobuf::Message& a, const google::protobuf::Message& b);

}  // namespace engine
