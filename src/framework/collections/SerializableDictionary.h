#pragma once

/// What content stores as two lists, "keys" and "values": any table.
template <class K, class V>
using SerializableDictionary = Table<K, V>;
