#include "game/performance/quality_controller.h"

#include "engine/core/log.h"
#include "engine/render/display.h"

namespace Orvale {

DESCRIBE(QualityController, OnQualityChange)

void QualityController::OnQualityChange(int indexQuality) {
    engine::log::Info("OnQualityChange " + std::to_string(indexQuality));
    engine::Display::Settings().quality = indexQuality;
}

}  // namespace Orvale
