/*
 * Checks how scripts read, change and build protobuf messages. A test puts a message into a
 * ScriptTable that serves as the globals of a chunk, runs the chunk, and then looks at the message
 * from C++ or at the chunk's own answer. Filled supplies the starting content, one item and two
 * notes, and the numbers in the chunks depend on it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Sample.pb.h"
#include "engine/script/Scripts.h"

namespace {

Sample::Answer Filled() {
  Sample::Answer answer;
  answer.mutable_header()->set_text("late");
  answer.add_items(4);
  (*answer.mutable_notes())["b"] = "two";
  (*answer.mutable_notes())["a"] = "one";
  return answer;
}

TEST(ScriptMessages, ScriptsReadMessageFieldsBySchema) {
  ScriptTable table = ScriptTable::New(true);
  table.Set("answer", Filled());
  table.Set("empty", Sample::Answer());
  // The notes are joined as key and value, so 'aonebtwo' requires that pairs visits the keys in
  // sorted order, although Filled inserts b before a. An unset header reads as nil, but an unset
  // list reads as an empty one.
  EXPECT_TRUE(RunScript(R"(
    local notes = ''
    for key, note in pairs(answer.notes) do notes = notes .. key .. note end
    return answer.header.text == 'late' and answer.header.code == Sample.Code.Fine and #answer.items == 1
       and answer.items[1] == 4 and answer.items[2] == nil and notes == 'aonebtwo' and answer.missing == nil
       and empty.header == nil and #empty.items == 0)",
                        "read", table)
                  .Get<bool>());
}

TEST(ScriptMessages, ScriptsChangeMessagesInPlace) {
  ScriptTable table = ScriptTable::New(true);
  // The table gets the shared pointer and not a copy, so what the script writes must show up in
  // this very object.
  auto shared = std::make_shared<Sample::Answer>(Filled());
  table.Set("answer", shared);
  RunScript(R"(
    answer.header.text = 'now\xFF'
    answer.header.code = 7
    answer.items[2] = 5; answer.items[1] = 3
    answer.notes.a = nil; answer.notes.c = 'three')",
            "write", table);
  // The byte FF is not valid UTF-8, so the text field holds the replacement character instead.
  EXPECT_EQ(shared->header().text(), "now\uFFFD");
  EXPECT_EQ(shared->header().code(), 7);
  // The list starts as {4}. Writing to index 2, one past the end, appends 5, and writing to index
  // 1 turns 4 into 3.
  EXPECT_THAT(shared->items(), testing::ElementsAre(3, 5));
  EXPECT_THAT(shared->notes(), testing::UnorderedElementsAre(testing::Pair("b", "two"), testing::Pair("c", "three")));
  EXPECT_EQ(table.Get<std::shared_ptr<Sample::Answer>>("answer"), shared);
  EXPECT_EQ(table.Get<Sample::Answer>("answer").items_size(), 2);
  // A request for another message type gives null and not a wrongly cast pointer.
  EXPECT_EQ(table.Get<std::shared_ptr<Sample::OldAnswer>>("answer"), nullptr);
}

TEST(ScriptMessages, AreMadeFromTables) {
  ScriptTable table = ScriptTable::New(true);
  RunScript(R"(
    parcel = Sample.Parcel { headers = { { text = 'a' }, Sample.Header { code = 1 } }, byNumber = { [7] = { text = 'seven' } },
                             big = -1, share = 0.5, sealed = false, raw = '\xFF\0', door = 3 }
    parcel.byNumber[7].code = 2)",
            "make", table);
  auto parcel = table.Get<Sample::Parcel>("parcel");
  EXPECT_EQ(parcel.headers(0).text(), "a");
  EXPECT_EQ(parcel.headers(1).code(), 1);
  EXPECT_EQ(parcel.bynumber().at(7).text(), "seven");
  EXPECT_EQ(parcel.bynumber().at(7).code(), 2);
  // The field is unsigned, so -1 arrives with all 64 bits set.
  EXPECT_EQ(parcel.big(), UINT64_MAX);
  EXPECT_TRUE(parcel.has_sealed());
  // The length is given because a string made from the bare literal would end before the zero
  // byte. A bytes field keeps FF as it is, unlike a text field.
  EXPECT_EQ(parcel.raw(), std::string("\xFF\0", 2));
  EXPECT_EQ(parcel.to_case(), Sample::Parcel::kDoor);
}

TEST(ScriptMessages, InvalidAssignmentLeavesMessageUnchanged) {
  ScriptTable table = ScriptTable::New(true);
  table.Set("answer", std::make_shared<Sample::Answer>(Filled()));
  // Some of these start with a valid part, such as the 1 before 'x', which must not stay behind
  // when the rest fails. Index 5 would leave a gap after the single item.
  for (const char* wrong : {"answer.items = { 1, 'x' }", "answer.items[2] = 1.5", "answer.items[5] = 1",
                            "answer.notes.x = 3", "answer.notes = { a = 1 }", "answer.header = { text = 4 }",
                            "answer.header.code = 'Fine'", "answer.missing = 1", "Sample.Answer { items = 3 }"})
    EXPECT_THROW(RunScript(wrong, "wrong", table), ScriptError) << wrong;
  // The variable first still refers to the header after the message has dropped it, and must then
  // read as empty instead of showing the old text.
  EXPECT_TRUE(
      RunScript("local first = answer.header; answer.header = nil "
                "return #answer.items == 1 and #answer.notes == 2 and first.text == nil and answer.header == nil",
                "after", table)
          .Get<bool>());
}

}  // namespace
