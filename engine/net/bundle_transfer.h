#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/per_run.h"
#include "engine/data/content_bundle.h"

namespace engine {

class WebRequest;

// Gets a content bundle from the game's own assets, from the player's folder, or from a server. Only a
// download takes time: the other transfers are done at once.
class BundleTransfer {
public:
    // What the game's list of bundles says about a file. A download that differs is refused.
    struct Expected {
        int version = 0;        // a cached file of another version is not used
        std::int64_t size = 0;  // bytes
        std::uint32_t checksum = 0;
    };
    // A download fails after so many real seconds in which no byte has arrived.
    static inline PerRun<float> patience{15};

    static std::shared_ptr<BundleTransfer> BuiltIn(const std::string& name);
    static std::shared_ptr<BundleTransfer> FromUserFile(const std::string& name);
    // Takes the bundle from the cache if the expected version is there, else from the server.
    static std::shared_ptr<BundleTransfer> Download(const std::string& url, const Expected& expected);
    ~BundleTransfer();  // cancels a download that is not done

    void Update();  // to be called in each frame until the transfer is done
    bool IsDone() const { return bundle || !error.empty(); }
    const std::string& Error() const { return error; }  // empty unless the transfer has failed
    float Progress() const;                             // from 0 to 1
    const std::string& Url() const { return url; }      // the bundle's name if it is no download
    const std::shared_ptr<const ContentBundle>& Bundle() const { return bundle; }  // null until it is there

private:
    bool Open(const std::string& bytes);  // checks the bytes and sets `bundle`, or else `error`
    void Finish();                        // takes over the server's complete answer

    std::string url, error;
    Expected expected;
    std::shared_ptr<WebRequest> request;
    std::shared_ptr<const ContentBundle> bundle;
    std::size_t received = 0;  // bytes
    // When the last bytes arrived. Counted by SteadySeconds, because a game without a screen stops its own
    // clocks while it waits for a server.
    double lastNewsAt = 0;
};

}  // namespace engine
