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

// The waiting sign stands for the request: when it is gone, the answer is of no interest.
void RequestSkin(Image& target, const std::string& sprite, ImageCDNHelper::Action onSuccess,
                 ImageCDNHelper::Action onFailed, float statusScale, std::optional<float> failureScale) {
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
        if (const auto& tell = picture ? onSuccess : onFailed) tell();
    };
    DSystem::instance()->RequestDownloadSkinFromCDN(
        sprite, [finish](const std::string&) { finish(); },
        [finish](int why) {
            if (why != kComesWithAnother) finish();
        });
}

}  // namespace

void ImageCDNHelper::GetImage(Image& image, const std::string& sprite, Action onSuccess) {
    RequestSkin(image, sprite, std::move(onSuccess), {}, 1, std::nullopt);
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
