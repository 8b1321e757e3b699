#include "game/helpers/numbers.h"

#include <cmath>

#include "config/config_manager.h"
#include "config/tables/screens/config_currency.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"

namespace Orvale {

std::string DUtil::GetRaidbossPointFormat(double value) {
    constexpr std::pair<double, const char*> kUnits[] = {{1e9, "B"}, {1e6, "M"}, {1e3, "K"}};
    for (const auto& [size, unit] : kUnits)
        if (value >= size) return engine::ToText(value / size, "#.##") + unit;
    return engine::ToText(engine::RoundToEven(value));
}

std::string DUtil::FormatScoreWithUnit(float value) {
    if (value == 0) return "0";
    if (!std::isfinite(value)) return engine::ToText(std::abs(value));
    value = std::abs(value);
    int unit = -1;  // an id of ConfigCurrency, where 0 is "K"; -1 for a value below 1000, which has no unit
    for (; value >= 1000; ++unit) value /= 1000;
    float whole = std::floor(value);
    int tenths = engine::RoundToInt((value - whole) * 10);
    if (tenths == 10) {
        tenths = 0;
        ++whole;
    }
    const CurrencyRecord* symbol = ConfigManager::instance()->configCurrency()->GetRecordById(unit);
    return engine::Format("{0},{1}{2}", whole, tenths, symbol ? symbol->Symboy : "");
}

// The form "0,0" gives whole numbers with a comma between thousands.
std::string DUtil::GetStringDamage(double damage) {
    return damage < 10000 ? engine::ToText(damage) : engine::ToText(damage / 1000, "0,0") + "k";
}

std::string DUtil::ConvertFloatToString(float value) { return engine::ToText(value, "0.00"); }

int DUtil::RoundNumber(int value) {
    if (value < 100) return value;
    return value - value % (value < 1000 ? 100 : 1000);
}

}  // namespace Orvale
