#include "core/cutoff_manager.h"

#include <algorithm>

#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(CutoffManager, _cutoffKey, _forceFromResource)

bool CutoffManager::IsCutoff(std::string_view key) const {
    const auto lower = [](std::string_view text) { return engine::ToLower(text); };
    return std::ranges::find(_cutoffKey, lower(key), lower) != _cutoffKey.end();
}

bool CutoffManager::ForceLoadFromResource(std::string_view key) const {
    return std::ranges::find(_forceFromResource, key) != _forceFromResource.end();
}

}  // namespace Orvale
