#include "engine/files/text/Base64.h"
#include "engine/files/text/Csv.h"
#include "engine/files/text/Xml.h"
#include "fuzz/Fuzz.h"

namespace {

void ReadCsv(std::string_view text) try {
  for (Csv csv(text); csv.Next();) Require(csv.Cells().size() == csv.Header().size());
} catch (const CsvError&) {
}

void Walk(XmlNode node) {
  node.Text();
  node.Attribute("value");
  for (XmlNode child : node.Children()) Walk(child);
}

void ReadXml(std::string_view text) try {
  XmlDocument document(text);
  Walk(document.DocumentNode());
  XmlDocument(document.Write());
} catch (const XmlError&) {
}

void ReadBase64(std::string_view text) try {
  Require(Base64::Encode(Base64::Decode(text)) == text);
} catch (const std::invalid_argument&) {
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  std::string_view text = TextOf(data, size);
  ReadCsv(text);
  ReadXml(text);
  ReadBase64(text);
  return 0;
}
