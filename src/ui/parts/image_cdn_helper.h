#pragma once

#include <functional>
#include <string>

#include "engine/ui/image.h"

namespace Orvale {

// Downloads the picture of a skin and puts it on an image. During the download, the image has a rotating
// sign. If an image gets several requests, only the last one counts.
struct ImageCDNHelper {
    using Action = std::function<void()>;

    static void GetImage(engine::Image& image, const std::string& sprite, Action onSuccess = {});
    // Does the same, but if the download fails, another sign on the image tells so. `statusScale` is the
    // scale of the rotating sign, and `failureScale` that of the other.
    static void DownloadGunSkin(engine::Image& image, const std::string& sprite, Action onSuccess,
                                Action onFailed, float statusScale = 1, float failureScale = 1);
    static void DeleteDownload(engine::Image& image);  // removes the signs, and drops the last request

    // The names of the signs' objects.
    static constexpr const char *kWaitingObj = "waitingObjByCDNHelper",
                                *kFailedObj = "downloadFailedObjByCDNHelper";
};

// A component for a template: gives the image on its object a picture out of a bundle.
class ImageSpriteFromBundle : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;

    std::string bundleName, spriteName;
};

}  // namespace Orvale
