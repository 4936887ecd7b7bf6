#pragma once

/// Marks objects in region prefabs. No code reads this mark.
class RegionPlane : public Component {};
