#pragma once

class ILookAtTarget {
 public:
  virtual ~ILookAtTarget() = default;
  /// Returns the point that a person looks at when this object is the target.
  virtual Vector3 GetLookAtWorldPos() const = 0;
};
