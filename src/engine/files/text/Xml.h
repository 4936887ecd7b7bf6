#pragma once
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
struct xml_node_struct;
class xml_document;
class xml_node;
}  // namespace pugi

namespace engine {

/// Thrown if the XML or an XPath is malformed.
class XmlError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// An element, a text or a comment of a document. It keeps the whole document alive. Copies refer to the same node. A
/// missing node is null; it has no name, text, children or attributes.
class XmlNode {
 public:
  XmlNode() = default;
  explicit operator bool() const { return static_cast<bool>(_node); }
  bool operator==(const XmlNode& other) const = default;

  bool IsElement() const;
  std::string Name() const;
  /// Returns the text of a text or comment. For an element, returns the text directly in it, without the text of its
  /// child elements.
  std::string Text() const;
  void SetText(const std::string& text);

  /// Returns all children in order, including texts and comments.
  std::vector<XmlNode> Children() const;
  std::vector<XmlNode> ChildElements(std::string_view name) const;
  /// Returns the first node that the XPath selects from this node.
  XmlNode Find(const std::string& xpath) const;

  std::string Attribute(const std::string& name) const;
  void SetAttribute(const std::string& name, const std::string& value);

  /// Adds a new element after the other children, and returns it.
  XmlNode Add(const std::string& element);
  void Remove(XmlNode child);

 private:
  friend class XmlDocument;
  using Held = std::shared_ptr<pugi::xml_node_struct>;  // also keeps the document alive
  explicit XmlNode(Held node) : _node(std::move(node)) {}
  XmlNode Of(const pugi::xml_node& node) const;
  Held _node;
};

class XmlDocument {
 public:
  XmlDocument();  // creates an empty document
  explicit XmlDocument(std::string_view text);
  ~XmlDocument();
  XmlDocument(XmlDocument&& other);
  XmlDocument& operator=(XmlDocument&& other);

  /// Returns the root element, or null if the document is empty.
  XmlNode Root() const;
  /// Returns the node that contains the root element. Add() creates the root element here, and Find() accepts paths
  /// that begin with its name.
  XmlNode DocumentNode() const;
  /// Returns the XML with its declaration, indented by two spaces per level.
  std::string Write() const;

 private:
  std::shared_ptr<pugi::xml_document> _document;
};

}  // namespace engine
