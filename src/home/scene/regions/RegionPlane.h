#pragma once

/// Marks an object of a region.
class RegionPlane : public Component {};
