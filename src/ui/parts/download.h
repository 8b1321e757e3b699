#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/image.h"

namespace Orvale {

class DownloadProgress;

// A sign over an icon or an image whose content has to be downloaded. It also downloads the content: a
// feature's bundles after a tap, and pictures at once. Without a network the sign tells so. When the network
// is back, the download goes on.
class Download : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;
    // Checking: nothing was requested yet. None: nothing has to be downloaded. NoConnection: offline before
    // the download. Disconnect: the download was interrupted.
    DESCRIBED_NESTED_ENUM(MyState, int, Checking = 0, None = 1, NeedDownload = 2, Downloading = 3, Done = 4,
                          NoConnection = 5, Disconnect = 6)
    // What is downloaded: a feature's bundles, a gun's or skin's picture, or a picture out of any other
    // bundle.
    DESCRIBED_NESTED_ENUM(MyType, int, Bundle = 0, GunSkin = 1, MissionInfo = 2)

    // Only shows the sign, if the bundles are missing. OnDownloadClick begins the download, and `onDone` is
    // called after it. Without a download, `onDone` is never called.
    void DownloadBundle(std::vector<std::string> bundleNames, Action onDone = {});
    // These two functions download a picture at once, and then put it on the image.
    void DownloadGunSkin(const std::string& spriteName, engine::Ref<engine::Image> image,
                         Action onShown = {});
    void DownloadAndGetSprite(const std::string& bundle, const std::string& spriteName,
                              engine::Ref<engine::Image> image, Action onShown = {});
    // To be called when the player taps the icon. The result is true if the content isn't there yet: then the
    // tap only concerns the download, and must not open the feature.
    bool OnDownloadClick(bool showsOfflineNotice);
    bool IsDownloading() const { return MyStateVal == MyState::Downloading; }
    void Disable();  // hides the sign; a picture that is still being downloaded won't be shown

private:
    void OnFrame() override;
    void SetMyState(MyState state);  // also shows the new state on the sign
    bool AreAllCached() const;
    void StartDownload();                // of bundles
    void UpdateProgress(float seconds);  // since the last call
    void DownloadDone();
    void AskAgain();  // requests the content again
    // Waits for nothing: notes which picture is wanted, and updates the sign.
    void WaitForSprite(MyType type, const std::string& file, const std::string& sprite,
                       engine::Ref<engine::Image> target, Action onShown);
    void ShowSprite(const std::string& sprite);

    engine::Ref<engine::SceneObject> TextDownload;  // shown when a download is needed
    engine::Ref<engine::SceneObject> NoConnection;  // shown when there is no network
    engine::Ref<DownloadProgress> downloadProgress;

    MyState MyStateVal = MyState::Checking;
    MyType MyTypeVal = MyType::Bundle;
    std::vector<std::string> BundleNames;  // the files, with their extension
    Action onDownloadDone;
    float cacheMyProgressVal = 0;  // the progress in the last frame, from 0 to 1
    float counter = 0;             // seconds until a download without progress counts as stalled

    // For a picture: the bundle that contains it, its name, the image that shows it, and what follows.
    std::string bundle, spriteName;
    engine::Ref<engine::Image> image;
    Action action;
};

}  // namespace Orvale
