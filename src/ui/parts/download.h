#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/image.h"

namespace Orvale {

class DownloadProgress;

// Lies over an icon or an image whose content comes in bundles, and fetches them: plain bundles after a tap,
// pictures at once. Without a network it shows so, and goes on when that is back.
class Download : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;
    DESCRIBED_NESTED_ENUM(MyState, int, Checking = 0, None = 1, NeedDownload = 2, Downloading = 3, Done = 4,
                          NoConnection = 5, Disconnect = 6)
    DESCRIBED_NESTED_ENUM(MyType, int, Bundle = 0, GunSkin = 1, MissionInfo = 2)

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
    bool AreAllCached() const;
    void StartDownload();
    void UpdateProgress(float seconds);
    void DownloadDone();
    void AskAgain();
    void WaitForSprite(MyType type, const std::string& file, const std::string& sprite,
                       engine::Ref<engine::Image> target, Action onShown);
    void ShowSprite(const std::string& sprite);

    // The signs that a download is needed, and that none can come.
    engine::Ref<engine::SceneObject> TextDownload, NoConnection;
    engine::Ref<DownloadProgress> downloadProgress;

    MyState MyStateVal = MyState::Checking;
    MyType MyTypeVal = MyType::Bundle;
    std::vector<std::string> BundleNames;
    Action onDownloadDone;
    float cacheMyProgressVal = 0, counter = 0;  // seconds until a stalled one is asked for again

    std::string bundle, spriteName;
    engine::Ref<engine::Image> image;
    Action action;
};

}  // namespace Orvale
