#include "ui/framework/resource_system.h"

#include "engine/text/text.h"
#include "ui/framework/bundle_system.h"

namespace PimLibs {

// The bundle that the path's first folder names, or null if it isn't loaded. GetBundle always returns a
// record, whose Value is the loaded content or null.
std::shared_ptr<const engine::ContentBundle> ResourceSystem::LoadedBundle(std::string_view path) {
    const auto& bundles = Delivery::BundleSystem::Instance;
    const std::size_t slash = path.find('/');
    if (!Instance() || !Instance()->readsBundles || !bundles || slash == path.npos) return nullptr;
    return bundles->GetBundle(engine::ToLower(path.substr(0, slash)))->Value;
}

}  // namespace PimLibs
