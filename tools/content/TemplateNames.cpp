#include "tools/content/TemplateNames.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/text/Json.h"
#include "engine/files/text/Text.h"
#include "tools/content/ProgramNames.h"

namespace content {
namespace {

struct Reader {
  const SourceFile& file;
  const std::unordered_set<std::string>& program;

  /// What a data asset says is mostly an enumerator, such as a piece. In a template, texts may be anything.
  void Read(const Json& json, bool isName) const {
    if (json.Is(Kind::Text) && isName) Check(json.AsText(), json);
    if (json.Is(Kind::List))
      for (const Json& one : json.AsList()) Read(one, isName);
    if (json.Is(Kind::Table))
      for (const auto& [key, value] : json.AsObject()) Check(key, value), Read(value, isName || key == "type");
  }
  void Check(const std::string& words, const Json& place) const {
    for (const std::string& name : Split(words, '.'))
      if (!name.empty() && !program.contains(name) && NamesOfProgram().contains(name))
        Log::Error("{}: {}", file.From, place.Error("players' program has no " + name).what());
  }
};

}  // namespace

void CheckTemplateNames(const Sources& sources, const std::unordered_set<std::string>& program) {
  constexpr std::string_view Endings[] = {".prefab", ".scene", ".asset"};
  sources.EachFile([&](const SourceFile& file) {
    if (std::ranges::any_of(Endings, [&](std::string_view ending) { return file.From.ends_with(ending); }))
      Reader{file, program}.Read(Json::Parse(Files::ReadText(file.From).value()), file.From.ends_with(".asset"));
  });
}

}  // namespace content
