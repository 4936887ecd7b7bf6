#pragma once

class ILookAtTarget {
 public:
  virtual ~ILookAtTarget() = default;
  virtual Vector3 GetLookAtWorldPos() const = 0;
};
