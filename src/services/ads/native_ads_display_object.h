#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace engine {
struct NativeAd;
}

namespace Orvale {

class NativeAdsPlacementController;

// Only CannotInteractable has an effect: the ad then ignores touches.
DESCRIBED_ENUM(NativeAdsForceInteractable, int, None = 0, Interactable = 1, CannotInteractable = 2)

// Shows a native ad inside of a screen, and is invisible while there is no ad. The ads are switched off at
// the moment; see NativeAdsManager.
class NativeAdsDisplayObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::string PlacementName() const;  // the name by which NativeAdsManager knows this place
    void ForceRefresh();                // looks for an ad as if the screen had just opened
    bool IsInvisible() const { return isInvisible; }
    void SetForceInteractable(NativeAdsForceInteractable forceStatus) { _forceInteractable = forceStatus; }

    std::string _placementName;
    // Whether the screen also appears in the short-time event (EST). There, "EST_" comes before the name.
    bool _usedForBothMainAndEST = false;

private:
    void OnCreate() override;
    void OnEnable() override { ForceRefresh(); }
    void OnFrame() override;
    void OnDisable() override;
    void StopListening();
    void FetchAd();  // shows the controller's current ad, or hides the place if there is none
    void Fill(const engine::NativeAd& ad);
    void ShowStars(double rating);
    void SetInvisible(bool willBeInvisible);
    void OnControllerDestroy();

    // The widgets for the parts of an ad. A screen may lack some of them.
    engine::Ref<engine::Image> _adIcon, _adImage;
    engine::Ref<engine::Image> _adChoicesIcon;  // the small sign that marks the whole as an ad
    engine::Ref<engine::Label> _adTitle, _adPrice, _adStore;
    engine::Ref<engine::Button> _adCallToActionButtonGO;
    std::vector<engine::Ref<engine::Image>> _adStars;
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    int _maxTitleLength = 25;  // characters; a longer title is cut

    // The pictures from the screen's file, for ads without pictures of their own.
    engine::Ref<engine::Picture> _iconDefault, _imageDefault, _adChoicesDefault;
    engine::Ref<NativeAdsPlacementController> _controller;  // loads the ads for this place
    NativeAdsForceInteractable _forceInteractable = NativeAdsForceInteractable::None;
    bool isInvisible = true;
};

}  // namespace Orvale
