#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace engine {
struct NativeAd;
}

namespace Orvale {

class NativeAdsPlacementController;

DESCRIBED_ENUM(NativeAdsForceInteractable, int, None = 0, Interactable = 1, CannotInteractable = 2)

// The place of an ad inside a screen, invisible while there is none. Widgets that a slot doesn't have are
// left out.
class NativeAdsDisplayObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::string PlacementName() const;
    void ForceRefresh();
    bool IsInvisible() const { return isInvisible; }
    void SetForceInteractable(NativeAdsForceInteractable forceStatus) { _forceInteractable = forceStatus; }

    std::string _placementName;
    bool _usedForBothMainAndEST = false;  // the short-time event has a placement of its own for it

private:
    void OnCreate() override;
    void OnEnable() override { ForceRefresh(); }
    void OnFrame() override;
    void OnDisable() override;
    void StopListening();
    void FetchAd();
    void Fill(const engine::NativeAd& ad);
    void ShowStars(double rating);
    void SetInvisible(bool next);
    void OnControllerDestroy();

    engine::Ref<engine::Image> _adIcon, _adImage, _adChoicesIcon;
    engine::Ref<engine::Label> _adTitle, _adPrice, _adStore;
    engine::Ref<engine::Button> _adCallToActionButtonGO;  // with its text
    std::vector<engine::Ref<engine::Image>> _adStars;
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    int _maxTitleLength = 25;

    engine::Ref<engine::Picture> _iconDefault, _imageDefault, _adChoicesDefault;  // as the screen was drawn
    engine::Ref<NativeAdsPlacementController> _controller;
    NativeAdsForceInteractable _forceInteractable = NativeAdsForceInteractable::None;
    bool isInvisible = true;
};

}  // namespace Orvale
