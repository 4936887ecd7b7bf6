#pragma once

/// Something that a person can turn to.
class ILookAtTarget {
 public:
  virtual ~ILookAtTarget() = default;
  virtual Vector3 GetLookAtWorldPos() const = 0;
};
