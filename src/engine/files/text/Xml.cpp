/*
 * Wraps the tree of pugixml in handles that share its ownership. An XmlNode points to a raw node
 * but counts as an owner of the document, so it stays usable after its XmlDocument is gone. Each
 * method builds a short-lived pugi::xml_node from that pointer; on a null node, pugixml returns
 * empty results or does nothing.
 */
#include "engine/files/text/Xml.h"

#include <pugixml.hpp>

#include "engine/files/text/Text.h"

namespace engine {
namespace {

struct Writer : pugi::xml_writer {
  // Appends, because pugixml delivers the output in several chunks.
  void write(const void* data, size_t size) override { text.append(static_cast<const char*>(data), size); }
  std::string text;
};

std::string TextOf(pugi::xml_node node) {
  if (node.type() != pugi::node_element) return node.value();
  std::string text;
  // For <a>x<b>y</b>z</a> this gives "xz".
  for (pugi::xml_node child : node.children())
    if (child.type() == pugi::node_pcdata || child.type() == pugi::node_cdata) text += child.value();
  return text;
}

}  // namespace

// Shares the ownership of `_node` but points to `node`. A missing node gives a null pointer, so
// the result converts to false.
XmlNode XmlNode::Of(const pugi::xml_node& node) const { return XmlNode(Held(_node, node.internal_object())); }

bool XmlNode::IsElement() const { return pugi::xml_node(_node.get()).type() == pugi::node_element; }
std::string XmlNode::Name() const { return pugi::xml_node(_node.get()).name(); }
std::string XmlNode::Text() const { return TextOf(pugi::xml_node(_node.get())); }
// For an element, this sets its first direct text, or adds one if there is none. Later texts and
// child elements stay.
void XmlNode::SetText(const std::string& text) { pugi::xml_node(_node.get()).text().set(text.c_str()); }

std::vector<XmlNode> XmlNode::Children() const {
  std::vector<XmlNode> children;
  for (pugi::xml_node child : pugi::xml_node(_node.get()).children()) children.push_back(Of(child));
  return children;
}

std::vector<XmlNode> XmlNode::ChildElements(std::string_view name) const {
  std::vector<XmlNode> elements = Children();
  std::erase_if(elements, [&](const XmlNode& child) { return !child.IsElement() || child.Name() != name; });
  return elements;
}

XmlNode XmlNode::Find(const std::string& xpath) const try {
  // The result is null if nothing matches or if the path selects an attribute.
  return Of(pugi::xml_node(_node.get()).select_node(xpath.c_str()).node());
} catch (const pugi::xpath_exception& error) {
  throw XmlError(Format("xpath {0}: {1}", xpath, error.what()));
}

std::string XmlNode::Attribute(const std::string& name) const {
  return pugi::xml_node(_node.get()).attribute(name.c_str()).value();
}
void XmlNode::SetAttribute(const std::string& name, const std::string& value) {
  pugi::xml_node node(_node.get());
  pugi::xml_attribute attribute = node.attribute(name.c_str());
  // Setting the value of a missing attribute would do nothing, so it's added first.
  if (!attribute) attribute = node.append_attribute(name.c_str());
  attribute.set_value(value.c_str());
}

XmlNode XmlNode::Add(const std::string& element) {
  return Of(pugi::xml_node(_node.get()).append_child(element.c_str()));
}
// This destroys the node and its descendants. Other handles to them must not be used afterwards,
// because they only keep the document alive.
void XmlNode::Remove(XmlNode child) { pugi::xml_node(_node.get()).remove_child(pugi::xml_node(child._node.get())); }

XmlDocument::XmlDocument() : _document(std::make_shared<pugi::xml_document>()) {}
XmlDocument::XmlDocument(std::string_view text) : XmlDocument() {
  // parse_full also keeps comments, the declaration and the doctype, so Write() can output them
  // again.
  auto result = _document->load_buffer(text.data(), text.size(), pugi::parse_full);
  if (!result) throw XmlError(Format("at byte {0}: {1}", result.offset, result.description()));
  auto roots = DocumentNode().Children();
  // pugixml itself accepts "<a/><b/>". Comments beside the root element are not counted.
  if (std::count_if(roots.begin(), roots.end(), [](const XmlNode& node) { return node.IsElement(); }) != 1)
    throw XmlError("a document has one element around all others");
}
XmlDocument::~XmlDocument() = default;
// The moved-from document has no tree, so its methods must not be called until another document is
// assigned to it.
XmlDocument::XmlDocument(XmlDocument&& other) = default;
XmlDocument& XmlDocument::operator=(XmlDocument&& other) = default;

XmlNode XmlDocument::Root() const { return DocumentNode().Of(_document->document_element()); }
XmlNode XmlDocument::DocumentNode() const { return XmlNode(XmlNode::Held(_document, _document->internal_object())); }

std::string XmlDocument::Write() const {
  Writer writer;
  _document->save(writer, "  ");
  // A member of a local variable is not moved implicitly; without std::move the text would be
  // copied.
  return std::move(writer.text);
}

}  // namespace engine
