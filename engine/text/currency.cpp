#include "engine/text/currency.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/text/text.h"

namespace engine {

namespace {

struct CurrencyForm {
    std::string_view code, price;  // in `price`, {0} stands for the number
};
constexpr CurrencyForm kCurrencyForms[] = {
    {"USD", "${0}"},    {"EUR", "{0} €"},   {"GBP", "£{0}"},   {"JPY", "¥{0}"},    {"KRW", "₩{0}"},
    {"CNY", "¥{0}"},    {"INR", "₹{0}"},    {"VND", "{0} ₫"},  {"THB", "฿{0}"},    {"IDR", "Rp {0}"},
    {"MYR", "RM {0}"},  {"PHP", "₱{0}"},    {"SGD", "${0}"},   {"TWD", "${0}"},    {"HKD", "HK${0}"},
    {"AUD", "${0}"},    {"NZD", "${0}"},    {"CAD", "${0}"},   {"MXN", "${0}"},    {"BRL", "R$ {0}"},
    {"CLP", "${0}"},    {"RUB", "{0} ₽"}, {"UAH", "{0} ₴"},  {"TRY", "₺{0}"},    {"PLN", "{0} zł"},
    {"CZK", "{0} Kč"},  {"HUF", "{0} Ft"},  {"SEK", "{0} kr"}, {"NOK", "{0} kr"},  {"DKK", "{0} kr"},
    {"CHF", "CHF {0}"}, {"ILS", "{0} ₪"},   {"ZAR", "R {0}"},  {"KWD", "{0} KWD"}, {"AED", "{0} AED"},
    {"SAR", "{0} SAR"}, {"EGP", "{0} EGP"},
};

struct Decimals {
    int count;
    std::string_view codes;  // of the currencies that have so many decimals
};
constexpr Decimals kUnusualDecimals[] = {
    {0,
     "XDR XUA XSU XBA XBB XBC XBD XTS XXX XAU XPD XPT XAG "
     "XOF BIF XAF CLP KMF DJF XPF GNF ISK JPY KRW PYG RWF UGX UYI VUV VND"},
    {3, "IQD BHD JOD KWD LYD OMR TND"},
    {4, "CLF"},
};

}  // namespace

int CurrencyDecimals(std::string_view code) {
    for (const Decimals& decimals : kUnusualDecimals)
        for (const std::string& listed : Split(decimals.codes, " "))
            if (EqualsIgnoringCase(listed, code)) return decimals.count;
    return 2;
}

std::string FormatCurrency(double amount, std::string_view code) {
    const auto* form = std::ranges::find_if(
        kCurrencyForms, [&](const CurrencyForm& form) { return EqualsIgnoringCase(form.code, code); });
    if (form == std::end(kCurrencyForms)) return ToText(amount, "F2");
    return Format(form->price, ToText(amount, "N" + ToText(CurrencyDecimals(code))));
}

}  // namespace engine
