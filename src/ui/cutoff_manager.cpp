#include "ui/cutoff_manager.h"

#include <algorithm>

#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(CutoffManager, _cutoffKey, _forceFromResource)

void CutoffManager::OnCreate() {
    for (std::string& key : _cutoffKey) key = engine::ToLower(key);
}

bool CutoffManager::IsCutoff(std::string_view key) const {
    return std::ranges::find(_cutoffKey, engine::ToLower(key)) != _cutoffKey.end();
}

bool CutoffManager::ForceLoadFromResource(std::string_view key) const {
    return std::ranges::find(_forceFromResource, key) != _forceFromResource.end();
}

}  // namespace Orvale
