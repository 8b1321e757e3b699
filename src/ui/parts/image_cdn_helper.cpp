#include "ui/parts/image_cdn_helper.h"

#include <optional>

#include "engine/scene/template.h"
#include "game/d_system.h"
#include "loading/bundle_util.h"
#include "ui/gui_manager.h"

namespace Orvale {

using engine::Image, engine::Ref, engine::SceneObject;

DESCRIBE(ImageSpriteFromBundle, bundleName, spriteName)

namespace {

Ref<SceneObject> PutSign(Image& image, const char* path, const char* name, float scale) {
    const auto sign = engine::Template::Named(path)->Clone(&image.Object());
    sign->SetName(name);
    sign->SetLocalScale(engine::Vec3::One() * scale);
    return sign;
}

// While the picture is downloaded, the image is off and has a waiting sign. A newer request for the image
// removes this sign. The answer to the older request then does nothing. Without a `failureScale`, no sign
// tells of a failure.
void RequestSkin(Image& target, const std::string& sprite, ImageCDNHelper::Action onSuccess,
                 ImageCDNHelper::Action onFailed, float statusScale, std::optional<float> failureScale) {
    // With this reason, the "failure" is none: an earlier request already downloads the picture. When that
    // download ends, this request gets its answer, too.
    constexpr int kComesWithAnother = 0;
    ImageCDNHelper::DeleteDownload(target);
    const auto sign = PutSign(target, "Prefab/UI/Download/Waiting", ImageCDNHelper::kWaitingObj, statusScale);
    target.SetEnabled(false);
    const auto finish = [=, image = Ref(target)] {
        if (!sign) return;
        sign->DestroyNow();
        const Ref<engine::Picture>* picture = BundleUtil::allSpriteFromCDN().Find(sprite);
        if (picture) image->SetPicture(*picture);
        if (!picture && failureScale)
            PutSign(*image, "Prefab/UI/Download/Failed", ImageCDNHelper::kFailedObj, *failureScale);
        image->SetEnabled(static_cast<bool>(image->ShownPicture()));
        const ImageCDNHelper::Action& callback = picture ? onSuccess : onFailed;
        if (callback) callback();
    };
    DSystem::instance()->RequestDownloadSkinFromCDN(
        sprite, [finish](const std::string&) { finish(); },
        [finish](int reason) {
            if (reason != kComesWithAnother) finish();
        });
}

}  // namespace

void ImageCDNHelper::GetImage(Image& image, const std::string& sprite, Action onSuccess) {
    constexpr float kUsualScale = 1;
    RequestSkin(image, sprite, std::move(onSuccess), /*onFailed=*/{}, kUsualScale,
                /*failureScale=*/std::nullopt);
}

void ImageCDNHelper::DownloadGunSkin(Image& image, const std::string& sprite, Action onSuccess,
                                     Action onFailed, float statusScale, float failureScale) {
    RequestSkin(image, sprite, std::move(onSuccess), std::move(onFailed), statusScale, failureScale);
}

void ImageCDNHelper::DeleteDownload(Image& image) {
    for (const char* name : {kWaitingObj, kFailedObj})
        if (const auto sign = image.Object().Find(name)) sign->DestroyNow();
}

void ImageSpriteFromBundle::OnEnable() {
    if (const auto image = Get<Image>())
        GUIManager::instance()->LoadSpriteFromBundle(*image, bundleName, spriteName);
}

}  // namespace Orvale
