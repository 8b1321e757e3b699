#include "liveops/short_time/event_short_time_energy_controller.h"

namespace Orvale {

EventShortTimeEnergyController::~EventShortTimeEnergyController() = default;

}  // namespace Orvale
