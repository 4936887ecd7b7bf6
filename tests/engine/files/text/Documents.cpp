/*
 * Feeds small CSV and XML texts to the two readers and checks the cells and nodes they return. A
 * CSV reader takes its header first and then moves one row at a time with Next, which returns
 * false at the end. XML nodes are reached from the root by path, and a failed search gives an
 * empty node, not an error.
 */
#include <gtest/gtest.h>

#include "engine/files/text/Csv.h"
#include "engine/files/text/Xml.h"

namespace {

TEST(Csv, QuotedAndPlainCellsAreRead) {
  // The byte order mark, blank lines and lines starting with # are skipped. Plain cells are
  // trimmed, while quoted ones keep their spaces and line breaks, and a doubled quote stands for
  // one.
  Csv csv(
      "\xEF\xBB\xBF# about\r\n\r\nId , Name,Text\n"
      "1, two words ,\" kept, \"\"so\"\"\r\nand on \" \r\n"
      "\n#2,no,row\n"
      "\"\",,last");
  EXPECT_EQ(csv.Header(), (std::vector<std::string>{"Id", "Name", "Text"}));
  ASSERT_TRUE(csv.Next());
  EXPECT_EQ(csv.Cells(), (std::vector<std::string>{"1", "two words", " kept, \"so\"\r\nand on "}));
  ASSERT_TRUE(csv.Next());
  EXPECT_EQ(csv.Cells(), (std::vector<std::string>{"", "", "last"}));
  // The index counts data rows from zero, without the skipped lines.
  EXPECT_EQ(csv.Index(), 1);
  EXPECT_FALSE(csv.Next());
}

TEST(Csv, RowsNotMatchingHeaderAreRefused) {
  // A trailing comma starts another cell, so "1,2," has three.
  for (const char* text : {"a,b\n1\n", "a,b\n1,2,3\n", "a,b\n1,2,\n", "a,b\n1,\"2\n", "a,b\n1,\"2\"3\n"})
    EXPECT_THROW(Csv(text).Next(), CsvError) << text;
  EXPECT_FALSE(Csv("").Next());
  EXPECT_TRUE(Csv("").Header().empty());
}

TEST(Xml, ReadsAndWritesNodesInOrder) {
  XmlDocument document;
  XmlNode root = document.DocumentNode().Add("Packs");
  root.Add("Version").SetAttribute("value", "a<\"b\"&");
  root.Add("Pack").SetText("one");
  root.Add("Pack").SetText("two");

  XmlDocument read(document.Write());
  EXPECT_EQ(read.Root().Name(), "Packs");
  EXPECT_EQ(read.Root().Find("Version").Attribute("value"), "a<\"b\"&");
  // Positions in a path start at 1, unlike those in the returned vectors.
  EXPECT_EQ(read.Root().Find("Pack[2]").Text(), "two");
  ASSERT_EQ(read.Root().ChildElements("Pack").size(), 2u);
  read.Root().Remove(read.Root().Find("Pack"));
  EXPECT_EQ(read.Root().ChildElements("Pack")[0].Text(), "two");

  XmlDocument comments("<a><!-- note --><b/>text</a>");
  auto children = comments.Root().Children();
  ASSERT_EQ(children.size(), 3u);
  EXPECT_EQ(children[0].Text(), " note ");
  EXPECT_FALSE(children[0].IsElement());
  EXPECT_TRUE(children[1].IsElement());
}

TEST(Xml, NodeRemainsValidWithoutItsDocument) {
  // The temporary document is gone after this line, so the node itself must keep its data alive.
  XmlNode node = XmlDocument("<a><b at='here'/></a>").Root().Find("b");
  EXPECT_EQ(node.Attribute("at"), "here");
}

TEST(Xml, MissingNodesAreEmptyAndMalformedXmlThrows) {
  XmlNode none = XmlDocument("<a/>").Root().Find("b/c");
  EXPECT_FALSE(none);
  EXPECT_EQ(none.Attribute("x") + none.Text() + none.Name(), "");
  EXPECT_TRUE(none.Children().empty());
  for (const char* text : {"", "text", "<a>", "<a></b>", "<a/><b/>", "<a x=1/>"})
    EXPECT_THROW(XmlDocument{text}, XmlError) << text;
  EXPECT_THROW(XmlDocument("<a/>").Root().Find("[["), XmlError);
}

}  // namespace
