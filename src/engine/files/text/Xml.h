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

/// Malformed XML, or a malformed path.
class XmlError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// An element, text or comment of a document, which lives as long as any of its nodes is held. Copies are the same
/// node. What is not there is none: it has no name, text, children or attributes.
class XmlNode {
 public:
  XmlNode() = default;
  explicit operator bool() const { return static_cast<bool>(_node); }
  bool operator==(const XmlNode& other) const = default;

  bool IsElement() const;
  std::string Name() const;
  /// What stands directly in an element, a text or a comment.
  std::string Text() const;
  void SetText(const std::string& text);

  /// In order, with texts and comments.
  std::vector<XmlNode> Children() const;
  std::vector<XmlNode> Elements(std::string_view name) const;
  /// The first node that a path (XPath) selects from here.
  XmlNode Find(const std::string& path) const;

  std::string Attribute(const std::string& name) const;
  void SetAttribute(const std::string& name, const std::string& value);

  /// A new element behind the other children.
  XmlNode Add(const std::string& element);
  void Remove(XmlNode child);

 private:
  friend class XmlDocument;
  using Held = std::shared_ptr<pugi::xml_node_struct>;  // with the whole document
  explicit XmlNode(Held node) : _node(std::move(node)) {}
  XmlNode Of(const pugi::xml_node& node) const;
  Held _node;
};

class XmlDocument {
 public:
  XmlDocument();  // empty
  explicit XmlDocument(std::string_view text);
  ~XmlDocument();
  XmlDocument(XmlDocument&& other);
  XmlDocument& operator=(XmlDocument&& other);

  /// The document element; none in an empty document.
  XmlNode Root() const;
  /// The document itself, around its element: paths start here, and Add makes the element.
  XmlNode Top() const;
  /// With a declaration, two blanks a level.
  std::string Write() const;

 private:
  std::shared_ptr<pugi::xml_document> _document;
};

}  // namespace engine
