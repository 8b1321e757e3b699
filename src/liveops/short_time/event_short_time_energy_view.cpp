#include "liveops/short_time/event_short_time_energy_view.h"

namespace Orvale {

DESCRIBE(EventShortTimeEnergyView, Energy, OnBuyEnergyClick)

}  // namespace Orvale
