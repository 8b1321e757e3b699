#include "services/ads/native_ads_display_object.h"

#include <cmath>

#include "engine/services/native_ads.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "services/ads/native_ads_placement_controller.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"

namespace Orvale {

DESCRIBE(NativeAdsDisplayObject, _placementName, _usedForBothMainAndEST, _adIcon, _adImage, _adChoicesIcon,
         _adTitle, _adPrice, _adStore, _adCallToActionButtonGO, _adStars, _canvasGroup, _maxTitleLength)

namespace {

constexpr int kAdTitleText = 102612, kAdButtonText = 102613;  // "Advertisement" and "View"

engine::Ref<engine::Picture> DrawnPicture(const engine::Ref<engine::Image>& image) {
    return image ? image->ShownPicture() : nullptr;
}

std::string TextOr(const std::string& text, int defaultText) {
    return text.empty() ? engine::ToUpper(DUtil::GetString(defaultText)) : text;
}

}  // namespace

void NativeAdsDisplayObject::OnCreate() {
    if (_canvasGroup) _canvasGroup->SetAlpha(0);
    _iconDefault = DrawnPicture(_adIcon);
    _imageDefault = DrawnPicture(_adImage);
    _adChoicesDefault = DrawnPicture(_adChoicesIcon);
}

std::string NativeAdsDisplayObject::PlacementName() const {
    const bool isOfEvent = _usedForBothMainAndEST && EventShortTimeController::IsInSpecialSpace();
    return (isOfEvent ? "EST_" : "") + _placementName;
}

void NativeAdsDisplayObject::ForceRefresh() {
    const auto& manager = NativeAdsManager::Instance;
    if (!manager || !manager->IsInitialized) return;
    StopListening();
    const std::string name = PlacementName();
    _controller = manager->ControllerOf(name);
    if (!_controller) {  // no placement has this name
        SetInvisible(true);
        return Object().Destroy();
    }
    // The player is either in the short-time event or in the usual game. Unless a place is used for both, it
    // shows its ads only in one of them.
    const bool isOfEvent = name.find("EST") != std::string::npos;
    const bool isOfOtherGame =
        !_usedForBothMainAndEST && isOfEvent != EventShortTimeController::IsInSpecialSpace();
    if (isOfOtherGame || _controller->Status == NativeAdsStatus::Locked ||
        !_controller->IsPlacementUnlocked())
        return SetInvisible(true);
    FetchAd();
    if (_controller->Data().KeepDisplay) SetInvisible(false);
    _controller->HandleEvent(NativeAdsEvent::PlacementShow);
    _controller->OnAdChange.Add(this, &NativeAdsDisplayObject::FetchAd);
    _controller->OnControllerDestroy.Add(this, &NativeAdsDisplayObject::OnControllerDestroy);
}

void NativeAdsDisplayObject::OnControllerDestroy() { Object().Destroy(); }

void NativeAdsDisplayObject::StopListening() {
    if (!_controller) return;
    _controller->OnAdChange.Remove(this, &NativeAdsDisplayObject::FetchAd);
    _controller->OnControllerDestroy.Remove(this, &NativeAdsDisplayObject::OnControllerDestroy);
}

void NativeAdsDisplayObject::OnDisable() {
    if (!_controller) return;
    StopListening();
    _controller->HandleEvent(NativeAdsEvent::PlacementHide);
}

void NativeAdsDisplayObject::SetInvisible(bool willBeInvisible) {
    if (isInvisible == willBeInvisible) return;
    isInvisible = willBeInvisible;
    if (_canvasGroup) {
        _canvasGroup->SetAlpha(isInvisible ? 0 : 1);
        _canvasGroup->SetBlocksTouches(!isInvisible);
    }
    if (willBeInvisible && _controller) _controller->HandleEvent(NativeAdsEvent::PlacementHide);
}

// ---- The ad

void NativeAdsDisplayObject::FetchAd() {
    const std::shared_ptr<engine::NativeAd> ad = _controller->CurrentAd();
    SetInvisible(!ad);
    if (!ad) return;
    std::vector<engine::SceneObject*> parts;
    const auto add = [&](const auto& widget) {
        if (widget) parts.push_back(&widget->Object());
    };
    add(_adIcon);
    add(_adImage);
    add(_adChoicesIcon);
    add(_adTitle);
    add(_adCallToActionButtonGO);
    add(_adPrice);
    add(_adStore);
    try {
        engine::NativeAds::Current().Register(*ad, parts);  // a tap on one of the parts opens the ad
        Fill(*ad);
    } catch (const std::exception& error) {
        NativeAdsManager::Note("The ad can't be shown: " + std::string(error.what()), /*isError=*/true);
    }
}

void NativeAdsDisplayObject::Fill(const engine::NativeAd& ad) {
    const auto show = [](const auto& image, const auto& pictureOfAd, const auto& defaultPicture) {
        if (image) image->SetPicture(pictureOfAd ? pictureOfAd : defaultPicture);
    };
    show(_adIcon, ad.icon, _iconDefault);
    show(_adChoicesIcon, ad.choices, _adChoicesDefault);
    show(_adImage, ad.images.empty() ? engine::Ref<engine::Picture>() : ad.images.front(), _imageDefault);

    std::u32string title = engine::ToCodePoints(ad.title);
    if (std::ssize(title) > _maxTitleLength) title = title.substr(0, _maxTitleLength) + U"...";
    if (_adTitle) _adTitle->SetText(TextOr(engine::ToUtf8(title), kAdTitleText));
    if (_adCallToActionButtonGO) _adCallToActionButtonGO->SetText(TextOr(ad.callToAction, kAdButtonText));
    if (_adPrice) _adPrice->SetText(ad.price);
    if (_adStore) _adStore->SetText(ad.store);
    ShowStars(ad.stars > 0 && ad.stars < 5 ? ad.stars : 5);  // an ad without a rating shows all stars
}

// The last star can be filled in part. After this star, one more star shows, which is empty.
void NativeAdsDisplayObject::ShowStars(double rating) {
    for (int i = 0; i < std::ssize(_adStars); ++i) {
        _adStars[i]->SetActive(std::ceil(rating) >= i);
        _adStars[i]->SetAmount(static_cast<float>(rating - i));
    }
}

// ---- Touches. During a tutorial, the ad ignores them.

void NativeAdsDisplayObject::OnFrame() {
    using enum NativeAdsForceInteractable;
    if (!_controller || isInvisible || !_canvasGroup) return;
    const bool isInTutorial = QZ2TutorialController::IsRunning() || QuickTutorial::IsPlaying();
    _canvasGroup->SetBlocksTouches(!isInTutorial && _forceInteractable != CannotInteractable);
}

}  // namespace Orvale
