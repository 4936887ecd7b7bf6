#pragma once
#include <vector>

#include "engine/core/types/TypeInfo.h"

namespace engine {

class TreeCopy;

/// Copies values of one type when an object is copied. Of() returns the ValueCopy of a type, which is only created
/// once.
class ValueCopy {
 public:
  static const ValueCopy& Of(const TypeInfo& type);
  void Run(void* to, const void* from, TreeCopy& tree) const;

 private:
  enum class Mode : uint8_t { Skip, Assign, Fields, List, Table, Optional, Reference, CallValue, Clone };
  struct Part {
    void* (*at)(void* owner);
    const ValueCopy* copy;
  };
  void Plan(const TypeInfo& type);
  void PlanContainer(Mode mode, const TypeInfo& element);
  void PlanSmartPointer(const HolderInfo& holder);
  void PlanFields(const TypeInfo& type);
  void CopyFields(void* to, void* from, TreeCopy& tree) const;
  void CopyFieldsWithoutHooks(void* to, void* from, TreeCopy& tree) const;
  void CopyReference(void* to, const void* from) const;
  void Clone(void* to, const void* from, TreeCopy& tree) const;

  const TypeInfo* _type = nullptr;
  /// How the values are copied. The initial value must be Fields: if a type contains itself, Plan() reads `_mode`
  /// before it has calculated it.
  Mode _mode = Mode::Fields;
  bool _hooks = false;
  std::vector<Part> _bases, _fields;
  const ValueCopy* _inner = nullptr;  // copies the elements of a list, or the values of a table or optional
  const ValueCopy* _key = nullptr;
};

}  // namespace engine
