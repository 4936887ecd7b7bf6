/*
 * Converts small sample messages to bytes, JSON text or another message type and back, and checks
 * what survives the trip and what is refused.
 */
#include "engine/files/network/Messages.h"

#include <gtest/gtest.h>

#include "Sample.pb.h"

namespace {

TEST(Messages, UnknownFieldsArePreserved) {
  Sample::Answer answer;
  answer.mutable_header()->set_code(static_cast<Sample::Code>(77));
  answer.add_items(5);
  auto old = ParseMessage<Sample::OldAnswer>(MessageBytes(answer));
  // Adding an item while the data is held as the older type means that the final count of 2 covers
  // both the original item and the later change.
  old.add_items(6);
  auto back = ParseMessage<Sample::Answer>(MessageBytes(old));
  EXPECT_EQ(back.header().code(), 77);
  EXPECT_EQ(back.items_size(), 2);
}

TEST(Messages, MessagesWithEqualFieldsAreEqual) {
  Sample::Answer a, b;
  for (int at = 0; at < 20; ++at) (*a.mutable_notes())[ToText(at)] = "x";
  // The notes are inserted in reverse, so equality must not depend on the order in which a map was
  // filled.
  for (int at = 19; at >= 0; --at) (*b.mutable_notes())[ToText(at)] = "x";
  EXPECT_TRUE(SameMessage(a, b));
  b.mutable_header();  // sets the field to an empty message
  EXPECT_FALSE(SameMessage(a, b));
  EXPECT_FALSE(SameMessage(a, Sample::Header()));
  a.clear_notes();
  a.mutable_header()->set_code(Sample::Late);
  EXPECT_EQ(MessageText(a), R"({"header":{"code":"Late"}})");
}

TEST(Messages, TruncatedOrInvalidMessagesAreRefused) {
  Bytes cut = MessageBytes([] {
    Sample::Header header;
    header.set_text("a long text");
    return header;
  }());
  // The length prefix still promises 11 bytes of text, but only 10 are left.
  cut.pop_back();
  EXPECT_THROW(ParseMessage<Sample::Header>(cut), MessageError);

  Sample::Header typed;
  // The byte FF never occurs in valid UTF-8.
  typed.set_text("\xFF");
  EXPECT_THROW(MessageBytes(typed), MessageError);
  typed.set_text(CleanUtf8(typed.text()));
  EXPECT_TRUE(SameMessage(ParseMessage<Sample::Header>(MessageBytes(typed)), typed));
}

}  // namespace
