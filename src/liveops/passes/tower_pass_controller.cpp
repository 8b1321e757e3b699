#include "liveops/passes/tower_pass_controller.h"

namespace Orvale {

TowerPassController::TowerPassController() = default;
TowerPassController::~TowerPassController() = default;

}  // namespace Orvale
