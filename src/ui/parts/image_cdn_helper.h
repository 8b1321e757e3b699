#pragma once

#include <functional>
#include <string>

#include "engine/ui/image.h"

namespace Orvale {

// Puts a skin's picture on an image once it is downloaded. Meanwhile a sign spins on it. Of several requests
// for one image the last counts.
struct ImageCDNHelper {
    using Action = std::function<void()>;

    static void GetImage(engine::Image& image, const std::string& sprite, Action onSuccess = {});
    // This one also puts a sign on the image when it fails.
    static void DownloadGunSkin(engine::Image& image, const std::string& sprite, Action onSuccess,
                                Action onFailed, float statusScale = 1, float failureScale = 1);
    static void DeleteDownload(engine::Image& image);

    static constexpr const char *kWaitingObj = "waitingObjByCDNHelper",
                                *kFailedObj = "downloadFailedObjByCDNHelper";
};

// Gives the image on its object a picture out of a bundle.
class ImageSpriteFromBundle : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;

    std::string bundleName, spriteName;
};

}  // namespace Orvale
