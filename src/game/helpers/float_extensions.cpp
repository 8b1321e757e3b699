#include "game/helpers/float_extensions.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_shop_bank_cash_progression.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

namespace {

// `stepsInOne` is 1 / step. The variable `steps` has to stay a float: with a double, some values that lie
// halfway between two steps would be rounded the other way.
float RoundTo(float step, float stepsInOne, float value) {
    const float steps = value * stepsInOne;
    return static_cast<float>(engine::RoundToEven(steps)) * step;
}

}  // namespace

std::string FloatExtensions::ConvertSecAndMiliSec(float seconds) {
    return engine::Replace(engine::ToText(seconds, "00.00"), ".", ":");
}

float FloatExtensions::RoundToK(float value) { return RoundTo(1000, 0.001f, value); }
float FloatExtensions::RoundTo00(float value) { return RoundTo(100, 0.01f, value); }

float FloatExtensions::ScaleByProgress(float amount) {
    const int mission = GameHub::instance()->userData->battleCompleted.Max();
    // Without `forceCheck`, the mission is ignored in the Outbreak (the short-time event), and the table's
    // first factor applies. The result needs no check, as only an empty table gives null.
    const auto* step = ConfigManager::instance()->ConfigShopBankCashProgression()->GetConfigById(
        mission, /*forceCheck=*/false);
    return RoundToK(step->Multiplier * amount);
}

}  // namespace Orvale
