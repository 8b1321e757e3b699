#pragma once

#include <string>
#include <string_view>

// Prices in the currencies of the world, by their ISO code in either letter case.
namespace engine {

// "$4.99", "4.99 €": numbers look as all in the player's language do. An unknown currency gives a plain
// "4.99".
std::string FormatCurrency(double amount, std::string_view code);

int CurrencyDecimals(std::string_view code);  // 2 for an unknown one

}  // namespace engine
