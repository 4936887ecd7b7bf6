#include "framework/XmlUtility.h"

#include <gtest/gtest.h>

namespace {

TEST(XmlUtility, UnreadableXmlValueReturnsDefault) {
  XmlDocument document(R"(<r><!-- c --><n value="12a" ok="true" empty="" f="0.5"/></r>)");
  XmlNode root = document.Root(), n = root.Find("n"), comment = root.Children()[0];
  EXPECT_EQ(XmlUtility::GetIntAttribute(n, "value", 7), 7);
  EXPECT_EQ(XmlUtility::GetStringAttribute(n, "value", "x"), "12a");
  EXPECT_EQ(XmlUtility::GetStringAttribute(n, "empty", "x"), "x");
  EXPECT_TRUE(XmlUtility::GetBoolAttribute(n, "ok", false));
  EXPECT_EQ(XmlUtility::GetFloatAttribute(n, "f", 0), 0.5f);
  EXPECT_EQ(XmlUtility::GetFloatAttribute(comment, "f", 2), 2);
  EXPECT_EQ(XmlUtility::GetIntAttribute({}, "value", 3), 3);
  EXPECT_EQ(XmlUtility::GetStringValue(root, "n", ""), "12a");
  EXPECT_EQ(XmlUtility::GetIntValue(root, "absent", 4), 4);
}

TEST(XmlUtility, XmlValuesAndListsSurviveWriteAndRead) {
  XmlDocument made;
  XmlNode root = made.DocumentNode().Add("Info");
  XmlUtility::AppendValue(root, "Name", "A<B");
  XmlUtility::AppendValue(root, "Done", true);
  XmlUtility::AppendValue(root, "Share", 0.1f);
  XmlUtility::AppendList(root, "Ids", std::vector<int>{3, 7});
  XmlUtility::AppendList(root, "Flags", std::vector<bool>{true, false});
  std::string text = made.Write();
  EXPECT_NE(text.find(R"(<Done value="True")"), std::string::npos) << text;

  XmlDocument read(text);
  EXPECT_EQ(XmlUtility::GetStringValue(read.Root(), "Name", ""), "A<B");
  EXPECT_EQ(XmlUtility::GetFloatValue(read.Root(), "Share", 0), 0.1f);
  std::vector<int> ids{1, 2, 3};
  XmlUtility::ReadList(read.Root(), "Ids", ids);
  EXPECT_EQ(ids, (std::vector<int>{3, 7}));
  std::vector<bool> flags;
  XmlUtility::ReadList(read.Root(), "Flags", flags);
  EXPECT_EQ(flags, (std::vector<bool>{true, false}));
  EXPECT_THROW(XmlUtility::AppendValue({}, "Name", "lost"), XmlError);
  EXPECT_THROW(XmlUtility::ReadList(read.Root(), "absent", ids), XmlError);
  EXPECT_TRUE(ids.empty());
}

}  // namespace
