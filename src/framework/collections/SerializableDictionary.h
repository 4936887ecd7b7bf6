#pragma once

/// A table that asset files store as two lists, "keys" and "values".
template <class K, class V>
using SerializableDictionary = Table<K, V>;
