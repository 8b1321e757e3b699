#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/image.h"

namespace Orvale {

// Lies over an icon or an image whose content comes in bundles, and fetches them. It shows no progress yet.
class Download : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;
    DESCRIBED_NESTED_ENUM(MyState, int, Checking = 0, None = 1, NeedDownload = 2, Downloading = 3, Done = 4,
                          NoConnection = 5, Disconnect = 6)

    void DownloadBundle(std::vector<std::string> bundleNames, Action onDone = {});  // waits for a tap
    void DownloadGunSkin(const std::string& spriteName, engine::Ref<engine::Image> image,
                         Action onShown = {});
    void DownloadAndGetSprite(const std::string& bundle, const std::string& spriteName,
                              engine::Ref<engine::Image> image, Action onShown = {});
    bool OnDownloadClick(bool showsOfflineNotice);  // true: the tap was for the download
    bool IsDownloading() const { return MyStateVal == MyState::Downloading; }
    void Disable();  // a picture that still comes is not shown

private:
    void OnFrame() override;
    void SetMyState(MyState state);
    void WaitForSprite(const std::string& sprite, engine::Ref<engine::Image> target, Action onShown);
    void ShowSprite(const std::string& sprite);

    MyState MyStateVal = MyState::Checking;
    std::vector<std::string> BundleNames;
    std::string spriteName;
    engine::Ref<engine::Image> image;
    Action action;
};

}  // namespace Orvale
