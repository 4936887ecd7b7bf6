/*
 * Reads typed values from XML attributes, with a default to fall back on, and writes them as child
 * elements. The getters and the list functions only pick a type; the templates in the unnamed
 * namespace do the work. Reading a single value tolerates a missing node, whereas writing and
 * reading a list throw XmlError.
 */
#include "framework/XmlUtility.h"

namespace {

// AppendValue() writes this attribute, and the value getters and ReadAll() look for it, so a new
// name would make existing XML unreadable.
constexpr const char* Value = "value";

// For strings, an empty attribute counts as missing, so an empty string that was written reads
// back as the default. Other types get the default if TryParse() finds no value.
template <class T>
T ReadAttribute(XmlNode node, const std::string& key, const T& defaultValue) {
  if (!node.IsElement()) return defaultValue;
  std::string text = node.Attribute(key);
  if constexpr (std::is_same_v<T, std::string>)
    return text.empty() ? defaultValue : text;
  else
    return TryParse<T>(text).value_or(defaultValue);
}

// Gives an empty node if there is no parent, so the value getters need no check of their own.
XmlNode ChildOf(const std::optional<XmlNode>& parentNode, const std::string& key) {
  return parentNode ? parentNode->Find(key) : XmlNode();
}

// Throws if the parent can't take a child, so that a value isn't lost silently.
XmlNode NewChild(XmlNode parentNode, const std::string& key) {
  XmlNode child = parentNode.Add(key);
  if (!child) throw XmlError("there is no element to hold " + key);
  return child;
}

// For the key "ids" and the list {4, 7}, the element ids gets two children named Element with the
// values 4 and 7. ReadAll() ignores the children's names.
template <class T>
void AppendAll(XmlNode parentNode, const std::string& key, const std::vector<T>& list) {
  XmlNode node = NewChild(parentNode, key);
  // The explicit T turns the proxy object of std::vector<bool> into a real bool, which the
  // AppendValue() template requires.
  for (const T item : list) XmlUtility::AppendValue(node, "Element", item);
}

template <class T>
void ReadAll(XmlNode parentNode, const std::string& key, std::vector<T>& list) {
  // The list is cleared before the lookup, so it is empty if the element is missing and this
  // throws.
  list.clear();
  XmlNode node = parentNode.Find(key);
  if (!node) throw XmlError("there is no list " + key);
  // An item without a readable value is added as T{}, such as 0 or false, so the items after it
  // keep their positions.
  for (XmlNode item : node.Children()) list.push_back(ReadAttribute(item, Value, T{}));
}

}  // namespace

std::string XmlUtility::GetStringAttribute(std::optional<XmlNode> node, const std::string& key,
                                           const std::string& defaultValue) {
  return ReadAttribute(node.value_or(XmlNode()), key, defaultValue);
}

float XmlUtility::GetFloatAttribute(std::optional<XmlNode> node, const std::string& key, float defaultValue) {
  return ReadAttribute(node.value_or(XmlNode()), key, defaultValue);
}

int XmlUtility::GetIntAttribute(std::optional<XmlNode> node, const std::string& key, int defaultValue) {
  return ReadAttribute(node.value_or(XmlNode()), key, defaultValue);
}

bool XmlUtility::GetBoolAttribute(std::optional<XmlNode> node, const std::string& key, bool defaultValue) {
  return ReadAttribute(node.value_or(XmlNode()), key, defaultValue);
}

std::string XmlUtility::GetStringValue(std::optional<XmlNode> parentNode, const std::string& key,
                                       const std::string& defaultValue) {
  return GetStringAttribute(ChildOf(parentNode, key), Value, defaultValue);
}

float XmlUtility::GetFloatValue(std::optional<XmlNode> parentNode, const std::string& key, float defaultValue) {
  return GetFloatAttribute(ChildOf(parentNode, key), Value, defaultValue);
}

int XmlUtility::GetIntValue(std::optional<XmlNode> parentNode, const std::string& key, int defaultValue) {
  return GetIntAttribute(ChildOf(parentNode, key), Value, defaultValue);
}

bool XmlUtility::GetBoolValue(std::optional<XmlNode> parentNode, const std::string& key, bool defaultValue) {
  return GetBoolAttribute(ChildOf(parentNode, key), Value, defaultValue);
}

void XmlUtility::AppendValue(XmlNode parentNode, const std::string& key, const std::string& value) {
  NewChild(parentNode, key).SetAttribute(Value, value);
}

void XmlUtility::AppendList(XmlNode parentNode, const std::string& key, const std::vector<std::string>& list) {
  AppendAll(parentNode, key, list);
}

void XmlUtility::AppendList(XmlNode parentNode, const std::string& key, const std::vector<float>& list) {
  AppendAll(parentNode, key, list);
}

void XmlUtility::AppendList(XmlNode parentNode, const std::string& key, const std::vector<int>& list) {
  AppendAll(parentNode, key, list);
}

void XmlUtility::AppendList(XmlNode parentNode, const std::string& key, const std::vector<bool>& list) {
  AppendAll(parentNode, key, list);
}

void XmlUtility::ReadList(XmlNode parentNode, const std::string& key, std::vector<std::string>& list) {
  ReadAll(parentNode, key, list);
}

void XmlUtility::ReadList(XmlNode parentNode, const std::string& key, std::vector<float>& list) {
  ReadAll(parentNode, key, list);
}

void XmlUtility::ReadList(XmlNode parentNode, const std::string& key, std::vector<int>& list) {
  ReadAll(parentNode, key, list);
}

void XmlUtility::ReadList(XmlNode parentNode, const std::string& key, std::vector<bool>& list) {
  ReadAll(parentNode, key, list);
}
