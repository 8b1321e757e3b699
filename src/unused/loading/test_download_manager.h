#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// For developers: takes the DownloadManager through all that it can do, and writes to the log what held. It
// needs a content server with bundles made for it, as tests/loading/developer_tools_test.cpp has.
class TestDownloadManager : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
    engine::Routine<> Test();
};

}  // namespace Orvale
