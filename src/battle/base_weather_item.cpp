#include "battle/base_weather_item.h"

namespace Orvale {

DESCRIBE(BaseWeatherItem)

}  // namespace Orvale
