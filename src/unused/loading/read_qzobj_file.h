#pragma once

#include <memory>
#include <string>

#include "engine/data/content_bundle.h"
#include "engine/scene/component.h"

namespace Orvale {

// For developers: writes a text out of a packaged bundle to the log.
class ReadQzobjFile : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::string bundleName, fileName;  // without extensions
    std::shared_ptr<const engine::ContentBundle> assetBundle;

private:
    void OnSceneStart() override;
};

}  // namespace Orvale
