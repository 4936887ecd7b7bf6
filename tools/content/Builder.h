#pragma once
#include <string>
#include <vector>

#include "engine/files/text/Json.h"
#include "tools/content/Outputs.h"
#include "tools/content/PackList.h"
#include "tools/content/PackageFile.h"
#include "tools/content/Released.h"
#include "tools/content/Sources.h"

namespace content {

/// Whom a build is for. A rehearsal may be repeated, but players have a release once it is built.
enum class Purpose { Developers, Players, Rehearsal, Update };

struct Plan {
  Purpose For = Purpose::Developers;
  std::string Released;               // the folder with the records of what players have
  std::string PrivateKey;             // without one the list of updates stays unsigned, and no game reads it
  content::Released::Keys Keys = {};  // of players' builds
};

/// Turns the folder of assets into what a device installs ("package") and what the content server offers ("server").
class Builder {
 public:
  /// Throws when something is wrong with the assets; each fault is logged first.
  /// The first folder holds the settings; others bring what tools have made.
  static void Build(const std::vector<std::string>& assets, const std::string& out, const Plan& plan = {});

 private:
  Builder(const std::vector<std::string>& assets, const std::string& out, const Plan& plan);
  void CheckPlan() const;
  void CheckOffers() const;
  void CheckState() const;
  void CheckContent();
  void CheckRuns() const;
  void CheckScripts() const;
  void ListPackage();
  void MakePacks();
  void MakePackage();
  Released::State StateOfPackage() const;
  Table<std::string, Released::Words> RowsOfPackage() const;
  /// A file that players have otherwise, or not at all; empty when they have this version just so.
  std::string FindDifference() const;
  void CheckRelease() const;
  void LeaveRecord();
  /// Whoever has the repository makes the next one.
  void AskToCommit(GameVersion number) const;
  void MakeUpdate();
  void TellWhatReturns(const Released::Files& update) const;
  void OfferUpdates();

  /// Remade also when the settings or the cipher change.
  Outputs::Made Make(const std::string& file, const std::string& recipe, const std::function<Bytes()>& make);
  void Install(std::string path, const SourceFile& source);
  void Install(std::string path, const std::string& text, bool isEnciphered = false);
  void Offer(const std::string& pack, const std::string& name, bool sound, const Outputs::Made& made);
  Bytes Shape(const SourceFile& file) const;
  Bytes PackBundle(const SourceGroup& bundle) const;
  std::vector<std::string> NeedsOf(const SourceGroup& bundle) const;

  const Plan _plan;
  const std::string _assets, _updates;  // where people's own files lie, and the updates on offer
  Sources _sources;
  Outputs _outputs;
  Json _settings, _needs;
  GameVersion _version;
  Released _released;
  std::vector<SavedName> _savedNames;
  std::vector<EventDays> _events;
  std::vector<PackageFile> _package;
  PackList _packs;
};

}  // namespace content
