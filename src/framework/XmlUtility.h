#pragma once
#include "engine/files/text/Text.h"
#include "engine/files/text/Xml.h"

/// Reads and writes values in XML. A value is a child element with the name `key` and an attribute "value". A list is
/// an element that contains such children. If a value or its node is missing or can't be parsed, the default is
/// returned.
class XmlUtility {
 public:
  static std::string GetStringAttribute(std::optional<XmlNode> node, const std::string& key,
                                        const std::string& defaultValue);
  static float GetFloatAttribute(std::optional<XmlNode> node, const std::string& key, float defaultValue);
  static int GetIntAttribute(std::optional<XmlNode> node, const std::string& key, int defaultValue);
  static bool GetBoolAttribute(std::optional<XmlNode> node, const std::string& key, bool defaultValue);

  static std::string GetStringValue(std::optional<XmlNode> parentNode, const std::string& key,
                                    const std::string& defaultValue);
  static float GetFloatValue(std::optional<XmlNode> parentNode, const std::string& key, float defaultValue);
  static int GetIntValue(std::optional<XmlNode> parentNode, const std::string& key, int defaultValue);
  static bool GetBoolValue(std::optional<XmlNode> parentNode, const std::string& key, bool defaultValue);

  static void AppendValue(XmlNode parentNode, const std::string& key, const std::string& value);
  template <class T>
    requires(std::is_arithmetic_v<T> || std::is_enum_v<T>)
  static void AppendValue(XmlNode parentNode, const std::string& key, T value) {
    AppendValue(parentNode, key, ToText(value));
  }

  static void AppendList(XmlNode parentNode, const std::string& key, const std::vector<std::string>& list);
  static void AppendList(XmlNode parentNode, const std::string& key, const std::vector<int>& list);
  static void AppendList(XmlNode parentNode, const std::string& key, const std::vector<float>& list);
  static void AppendList(XmlNode parentNode, const std::string& key, const std::vector<bool>& list);

  /// Replaces the content of `list`. Throws if the element doesn't exist.
  static void ReadList(XmlNode parentNode, const std::string& key, std::vector<std::string>& list);
  static void ReadList(XmlNode parentNode, const std::string& key, std::vector<int>& list);
  static void ReadList(XmlNode parentNode, const std::string& key, std::vector<float>& list);
  static void ReadList(XmlNode parentNode, const std::string& key, std::vector<bool>& list);
};
