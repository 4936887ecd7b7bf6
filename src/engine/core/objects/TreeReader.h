#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Table.h"
#include "engine/core/objects/AuthoredComponent.h"
#include "engine/core/objects/Template.h"
#include "engine/files/text/Json.h"

namespace engine {

/// Reads the objects of one file. First creates all objects, then reads the fields of their components, because these
/// can refer to objects further down in the file. Components don't wake while the file is read. The JSON must exist for
/// as long as this reader.
class TreeReader : public JsonReader {
 public:
  TreeReader(std::string file, const LinkResolver& links);
  TreeReader(const TreeReader&) = delete;
  ~TreeReader() override;

  /// Creates an object with everything below it. Returns null if `from` is not a JSON object.
  SceneObject* CreateWithoutFields(const Json& from, SceneObject* parent = nullptr);
  /// Reads the fields of the next component. Returns false if there is none left; all objects are complete then.
  bool ReadNextComponent();
  Asset<DataAsset> MakeAsset(const Json& from);

 protected:
  bool ReadSpecial(const Json& from, const TypeInfo& type, void* to) override;
  void OnUnknownField(const Json& value, const TypeInfo& type, std::string_view name) override;
  void OnBadField(const JsonError& error, const TypeInfo& type, std::string_view name) override;

 private:
  using Held = std::vector<std::shared_ptr<Tracked>>;
  struct Filling {
    Component* component;
    Json fields;
  };

  void ReportProblem(const JsonError& error);
  // Runs `step`. Reports exceptions as errors in the file, so that the rest is still read.
  template <class F>
  void Try(const Json& from, F step);
  template <class T, class F>
  void ReadIfPresent(const Json& from, F use);
  template <class F>
  void Each(const Json& list, F step);
  void CheckMembers(const Json& from, std::initializer_list<std::string_view> known, bool withComponents = false);

  SceneObject* CopyTemplate(const Json& path);
  void ApplyDescription(const Json& from, SceneObject& object);
  int Layer(const Json& layer) const;
  void AddComponentsAndChildren(const Json& from, SceneObject& object);
  static SceneObject* FindTemplateChild(const Json& from, SceneObject& parent, size_t templateChildCount);
  void AddOrChangeComponent(AuthoredComponent from, SceneObject& object);
  void HoldAssetsAndCallAfterLoadHooks();

  void ReadRecord(const Json& from, const TypeInfo& type, void* to);
  void ReadFieldsFromList(const Json& from, const TypeInfo& type, void* to);
  void ReadKeysAndValues(const Json& from, const TypeInfo& type, void* to);
  /// Returns false if the JSON is the value itself, without a "type". JsonReader then reads it like any other value.
  bool ReadSmartPointer(const Json& from, const TypeInfo& type, void* to);
  void ReadReference(const Json& from, const TypeInfo& type, void* to);
  void ReadDerivedRecord(const Json& from, const TypeInfo& type, void* to);
  void CallAfterLoadHook(const Json& from, const TypeInfo& type, void* record);
  void ReadCallValue(const Json& from, CallValue& to) const;

  SceneObject& ById(const Json& from) const;
  /// If the template with this path is being read at the moment, returns its root object. Otherwise returns null.
  static SceneObject* FindTemplateBeingRead(const std::string& path);
  std::shared_ptr<Tracked> LoadAsset(const Json& path, const TypeInfo& type);

  std::string _file;
  const LinkResolver& _links;
  std::vector<SceneObject*> _roots;
  Table<std::string, SceneObject*> _ids;
  std::vector<Filling> _filling;
  size_t _filledCount = 0;
  std::shared_ptr<Held> _usedAssets = std::make_shared<Held>();
};

}  // namespace engine
