#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/data/content_bundle.h"
#include "ui/framework/systems.h"

namespace PimLibs {

struct DownloadBundle {
    std::string Name;
    std::shared_ptr<const engine::ContentBundle> Value;  // none until it is loaded
};

// The framework's own content bundles. The game has none: its content comes through DownloadManager.
class BundleSystem : public SystemOf<BundleSystem> {
public:
    void Setup() override {}
    DownloadBundle& GetBundle(const std::string& name) {  // made when missing, with nothing loaded
        DownloadBundle& bundle = bundles[name];
        bundle.Name = name;
        return bundle;
    }

private:
    std::map<std::string, DownloadBundle> bundles;
};

}  // namespace PimLibs
