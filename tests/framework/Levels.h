#pragma once

/// An enumeration for tests.
enum class ELevel { None = 0, Open = 1, Closed = 4 };
