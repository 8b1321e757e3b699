#include "engine/core/log.h"
#include "engine/render/picture_atlas.h"
#include "engine/ui/image.h"
#include "game/helpers/c_debug.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/bundle_util.h"
#include "ui/assets/resources_asset_handler.h"
#include "ui/framework/utilities.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/download.h"
#include "ui/parts/image_cdn_helper.h"

// How the screen manager finds pictures by their names. They are in the game's atlases, or are downloaded.
//
// Two managers have nearly the same name: this is a part of GUIManager. GuiManager is that of the older
// screens.
namespace Orvale {

namespace {

using Sprite = GUIManager::Sprite;

// Null if the atlas, or the picture in it, doesn't exist.
Sprite OutOf(const GUIManager::Atlas& atlas, std::string_view name) {
    return atlas ? atlas->Find(name) : nullptr;
}

// The same, but a missing picture is written to the log. `asker` is the function that wants the picture.
Sprite OutOf(const GUIManager::Atlas& atlas, std::string_view name, std::string_view asker) {
    const Sprite sprite = OutOf(atlas, name);
    if (!sprite) engine::log::Info(std::string(asker) + " NULL " + std::string(name));
    return sprite;
}

// In the Outbreak, an event with a campaign of its own, some pictures look different. The result is null if
// the player is somewhere else.
Sprite OfOutbreak(GUIManager::Atlas EventShortTimeController::*atlas, std::string_view name) {
    if (!EventShortTimeController::IsInSpecialSpace()) return nullptr;
    return OutOf(*EventShortTimeController::Instance.*atlas, name);
}

// Returns false if there is no `sprite`. The image is switched off then, and its picture has to be
// downloaded.
bool ShowAtOnce(engine::Image& image, const Sprite& sprite, const GUIManager::Action& onShown) {
    image.SetActive(static_cast<bool>(sprite));
    if (!sprite) return false;
    image.SetPicture(sprite);
    if (const auto indicator = image.Object().GetBelow<Download>(/*withInactive=*/true)) indicator->Disable();
    if (onShown) onShown();
    return true;
}

// The result is null if this picture hasn't been downloaded since the start of the game.
Sprite Downloaded(const std::string& name) {
    const Sprite* sprite = BundleUtil::allSpriteFromCDN().Find(name);
    return sprite ? *sprite : nullptr;
}

// The sign that shows that a picture is being downloaded. It covers `parent`, and is created if neither
// `parent` nor the image has one.
Download& IndicatorIn(engine::SceneObject& parent, const engine::Image& image, bool mirrored) {
    auto indicator = parent.GetBelow<Download>(/*withInactive=*/true);
    if (!indicator) indicator = image.Object().GetBelow<Download>(/*withInactive=*/true);
    if (!indicator)
        indicator = engine::Template::Named("Prefab/UI/Download/Download")->Clone(&parent)->Get<Download>();
    indicator->Object().SetParent(&parent, engine::SceneObject::Keep::Local);
    PimLibs::UI::UIUtilities::StretchRectTransform(indicator->Object());
    // An image that is mirrored also mirrors the sign below it. Mirrored twice, the sign looks as usual.
    indicator->Object().SetLocalScale({mirrored ? -1.0f : 1.0f, 1, 1});
    return *indicator;
}

// While the picture is downloaded, the image draws nothing. Its object has to stay active, because the
// indicator below it would not work otherwise.
void WaitEmpty(engine::Image& image) {
    image.SetEnabled(false);
    image.SetActive(true);
}

// Ends WaitEmpty: the image draws its picture, and `onShown` runs.
GUIManager::Action ThenShow(engine::Image& image, const GUIManager::Action& onShown) {
    return [image = engine::Ref(image), onShown] {
        if (image) image->SetEnabled(true);
        if (onShown) onShown();
    };
}

}  // namespace

// The log names some of these functions differently: "GetSpriteAllUICrunched" is GetSpriteCrunched.
Sprite GUIManager::GetSpriteBase(std::string_view name) const {
    return OutOf(AtlasRGBA, name, "GetSpriteBase");
}
Sprite GUIManager::GetSpriteLoading(std::string_view name) const {
    return OutOf(AtlasLoading, name, "GetSpriteLoading");
}
Sprite GUIManager::GetSpriteZombies(std::string_view name) const {
    return OutOf(AtlasZombies, name, "GetSpriteZombies");
}
Sprite GUIManager::GetSpriteCrunched(std::string_view name) const {
    return OutOf(AtlasCrunched, name, "GetSpriteAllUICrunched");
}
Sprite GUIManager::GetSpriteIngame(std::string_view name) const {
    return OutOf(AtlasIngame, name, "GetSpriteAllIngame");
}

Sprite GUIManager::GetSpriteRGBA(std::string_view name, bool checkEvent) const {
    const Sprite ofEvent = checkEvent ? OfOutbreak(&EventShortTimeController::AtlasRGBA, name) : nullptr;
    return ofEvent ? ofEvent : OutOf(AtlasRGBA, name, "GetSpriteAllUIRGBA");
}

Sprite GUIManager::GetSpriteRGB(std::string_view name) const {
    const Sprite ofEvent = OfOutbreak(&EventShortTimeController::AtlasRGB, name);
    return ofEvent ? ofEvent : OutOf(AtlasRGB, name, "GetSpriteAllUIRGB");
}

Sprite GUIManager::GetSpriteRGBAForceSpecialSpace(std::string_view name) const {
    const auto& event = EventShortTimeController::Instance;
    return event ? OutOf(event->AtlasRGBA, name) : nullptr;
}

// The background of an offer in the shop. The atlas has only two backgrounds, a short and a long one, which
// are tinted with the colour of the style.
Sprite GUIManager::GetSpriteBGItemShopBank(std::string_view name, engine::Colour& tint) const {
    struct Style {
        std::string_view name;
        bool isLong;
        std::uint32_t tint;
    };
    // "BG_GREEN_LONG" is short in spite of its name.
    constexpr Style kStyles[] = {{"BG_YELLOW_SHORT", false, 0xFFA849}, {"BG_YELLOW_NORMAL", true, 0xFFA849},
                                 {"BG_GRAY_SHORT", false, 0xFFFFFF},   {"BG_GRAY_LONG", true, 0xFFFFFF},
                                 {"BG_GREEN_SHORT", false, 0x4CFF9B},  {"BG_GREEN_LONG", false, 0x4CFF9B},
                                 {"BG_BLUE_SHORT", false, 0x40C4FF},   {"BG_BLUE_LONG", true, 0x40C4FF}};
    tint = engine::Colour::White();
    const Style* style = std::ranges::find(kStyles, name, &Style::name);
    const Sprite untinted = OutOf(AtlasRGBA, name);  // a picture of just this name needs no tint
    if (untinted || style == std::end(kStyles)) return untinted;
    tint = engine::Colour::Hex(style->tint);
    return OutOf(AtlasRGBA, style->isLong ? "bg_item_shopbank_long" : "bg_item_shopbank_short");
}

Sprite GUIManager::GetSpriteFromDataAtlas(std::string_view atlas, std::string_view name) {
    if (atlas == "EventCDN") return OutOf(GuiManager::instance()->uiAtlasEventCDN, name);
    if (atlas == "EventMystery") return nullptr;  // an older event, whose atlas the game no longer has
    return OutOf(ResourcesAssetHandler::LoadAtlas(atlas), name);
}

void GUIManager::LoadSpriteGunOrSkin(engine::Image& image, const std::string& name, const Action& onShown,
                                     bool mirrorIndicator) {
    const Sprite builtIn = OutOf(AtlasGunShop, name);
    if (ShowAtOnce(image, builtIn ? builtIn : Downloaded(name), ThenShow(image, onShown))) return;
    WaitEmpty(image);
    IndicatorIn(image.Object(), image, mirrorIndicator)
        .DownloadGunSkin(name, image, ThenShow(image, onShown));
}

void GUIManager::LoadSpriteFromBundle(engine::Image& image, const std::string& bundle,
                                      const std::string& name, const Action& onShown, bool mirrorIndicator,
                                      engine::SceneObject* indicatorParent) {
    if (ShowAtOnce(image, Downloaded(name), ThenShow(image, onShown))) return;
    WaitEmpty(image);
    IndicatorIn(indicatorParent ? *indicatorParent : image.Object(), image, mirrorIndicator)
        .DownloadAndGetSprite(bundle, name, image, ThenShow(image, onShown));
}

void GUIManager::LoadOrDownloadSkin(engine::Image& image, const std::string& name, bool clearCurrent,
                                    const Action& onShown, const Action& onFailed, float statusScale,
                                    float failureScale) {
    ImageCDNHelper::DeleteDownload(image);  // the image may still be waiting for another picture
    image.SetEnabled(true);
    const Sprite builtIn = OutOf(AtlasGunShop, name);
    if (ShowAtOnce(image, builtIn ? builtIn : Downloaded(name), onShown)) return;
    image.SetActive(true);
    if (clearCurrent) image.SetPicture(Sprite());
    ImageCDNHelper::DownloadGunSkin(image, name, onShown, onFailed, statusScale, failureScale);
}

void GUIManager::GetCDNImage(engine::Image& image, std::string_view atlas, std::string_view sprite,
                             bool clearCurrent, const Action& onShown) {
    image.SetActive(true);
    Sprite picture = GetSpriteFromDataAtlas(atlas, sprite);
    if (!picture) picture = Downloaded(std::string(sprite));
    ImageCDNHelper::DeleteDownload(image);
    image.SetEnabled(true);
    if (picture || clearCurrent) image.SetPicture(picture);
    if (!picture) return ImageCDNHelper::GetImage(image, std::string(sprite), onShown);
    if (onShown) onShown();
}

}  // namespace Orvale
