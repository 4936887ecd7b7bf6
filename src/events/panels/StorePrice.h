#pragma once

/// What the store asks for a product. Where it has not told, the price of the sheet in dollars.
std::string StorePrice(const std::string& buyId);
