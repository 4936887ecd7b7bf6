#pragma once
#include <string>
#include <vector>

#include "engine/files/text/Json.h"
#include "tools/content/Outputs.h"
#include "tools/content/PackList.h"
#include "tools/content/Sources.h"

namespace content {

/// Turns the folder of assets into what a device installs ("package") and what the content server offers ("server").
class Builder {
 public:
  /// Throws when something is wrong with the assets; each fault is logged first.
  /// The first folder holds the settings; others bring what tools have made. Without a private key the list of updates
  /// stays unsigned, and no game reads it.
  static void Build(const std::vector<std::string>& assets, const std::string& out, const std::string& privateKey = "");

 private:
  Builder(const std::vector<std::string>& assets, const std::string& out);
  void CheckContent();
  void CheckScripts() const;
  void MakePackage();
  void MakePacks();
  void MakePatches(const std::string& privateKey);
  Bytes MakePatch(const std::string& version) const;

  /// Remade also when the settings or the cipher change.
  Outputs::Made Make(const std::string& file, const std::string& recipe, const std::function<Bytes()>& make);
  Outputs::Made MakeFrom(const std::string& file, const SourceFile& source);
  void MakeFiles(const std::string& folder, const std::vector<SourceFile>& files);
  void Offer(const std::string& pack, const std::string& name, bool sound, const Outputs::Made& made);
  Bytes Shape(const SourceFile& file) const;
  Bytes PackBundle(const SourceGroup& bundle) const;
  std::vector<std::string> NeedsOf(const SourceGroup& bundle) const;

  Sources _sources;
  Outputs _outputs;
  Json _settings, _needs;
  PackList _packs;
};

}  // namespace content
