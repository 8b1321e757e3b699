#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/per_run.h"
#include "engine/data/content_bundle.h"

namespace engine {

class WebRequest;

// A content bundle on its way in: from the game's own assets, a file, the cache or a server. What comes from
// outside is opened only when its size and checksum are the expected ones.
class BundleTransfer {
public:
    struct Expected {
        int version = 0;  // under which it is cached
        std::int64_t size = 0;
        std::uint32_t checksum = 0;
    };
    static inline PerRun<float> patience{
        15};  // real seconds without a byte, after which a download has failed

    static std::shared_ptr<BundleTransfer> BuiltIn(const std::string& name);
    static std::shared_ptr<BundleTransfer> FromUserFile(const std::string& name);
    static std::shared_ptr<BundleTransfer> Download(const std::string& url, const Expected& expected);
    ~BundleTransfer();  // cancels it

    void Update();  // once a frame, until it is done
    bool IsDone() const { return bundle || !error.empty(); }
    const std::string& Error() const { return error; }
    float Progress() const;
    const std::string& Url() const { return url; }
    const std::shared_ptr<const ContentBundle>& Bundle() const { return bundle; }

private:
    bool Open(const std::string& bytes);
    void Finish();

    std::string url, error;
    Expected expected;
    std::shared_ptr<WebRequest> request;
    std::shared_ptr<const ContentBundle> bundle;
    std::size_t received = 0;
    double lastNewsAt = 0;  // in steady seconds: a headless game stops its own clocks while it waits
};

}  // namespace engine
