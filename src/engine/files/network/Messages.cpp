#include "engine/files/network/Messages.h"

#include <google/protobuf/arena.h>
#include <google/protobuf/message.h>
#include <google/protobuf/util/json_util.h>
#include <google/protobuf/util/message_differencer.h>

namespace engine {

void ReadMessage(std::span<const uint8_t> bytes, google::protobuf::Message& message) {
  if (bytes.size() > INT_MAX || !message.ParseFromArray(bytes.data(), static_cast<int>(bytes.size())))
    throw MessageError("these bytes are no " + message.GetTypeName());
}

Bytes MessageBytes(const google::protobuf::Message& message) {
  Bytes bytes(message.ByteSizeLong());
  if (bytes.size() > INT_MAX || !message.SerializeToArray(bytes.data(), static_cast<int>(bytes.size())))
    throw MessageError("this " + message.GetTypeName() + " is too large");
  // Protobuf writes texts that are not valid UTF-8, but refuses to read them. So check here that the message can be
  // read.
  google::protobuf::Arena room;  // frees a large message, such as years of purchases, in one step
  if (!message.New(&room)->ParseFromArray(bytes.data(), static_cast<int>(bytes.size())))
    throw MessageError("a text in this " + message.GetTypeName() + " is not UTF-8");
  return bytes;
}

std::string MessageText(const google::protobuf::Message& message) {
  std::string text;
  auto status = google::protobuf::util::MessageToJsonString(message, &text);
  if (!status.ok()) throw MessageError(std::string(status.message()));
  return text;
}

bool SameMessage(const google::protobuf::Message& a, const google::protobuf::Message& b) {
  return a.GetDescriptor() == b.GetDescriptor() && google::protobuf::util::MessageDifferencer::Equals(a, b);
}

}  // namespace engine
