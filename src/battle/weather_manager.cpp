/*
 * Keeps an unparsed copy of the current battle's weather text from Init until Reset.
 */
#include "battle/weather_manager.h"

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"

namespace Orvale {

DESCRIBE(WeatherManager)

void WeatherManager::Init() { config = Gameplay::instance()->currBattle->strSetWeather; }
// The argument makes no difference here.
void WeatherManager::Reset(bool) { config.clear(); }

}  // namespace Orvale
