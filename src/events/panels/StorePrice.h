#pragma once

/// Returns the price of a product as text. If the store hasn't sent it yet, returns the dollar price of the config
/// sheet.
std::string StorePrice(const std::string& buyId);
