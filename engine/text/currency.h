#pragma once

#include <string>
#include <string_view>

// Prices in the currencies of the world, by their ISO code in either letter case.
namespace engine {

// Gives a text such as "$4.99" or "4.99 €". The marks for thousands and decimals are those of the player's
// language (SetNumberMarks). For an unknown currency the text is the number alone, with two decimals and a
// point.
std::string FormatCurrency(double amount, std::string_view code);

int CurrencyDecimals(std::string_view code);  // 2 for an unknown currency

}  // namespace engine
