#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// An icon in the row of offers and passes at the foot of the map (UI/Screen_WorldMap/Offers.json). In each
// frame the icon checks whether it has something to offer. If not, it hides, and the other icons close the
// gap.
class MapOfferIcon : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Whether all icons of the row are hidden. This is so in the Outbreak (an event), and behind the popups
    // of packs and of the subscription. An A/B test can also hide the icons until the player has bought
    // something.
    static bool AreHidden();
    bool IsShown() const { return isShown; }

protected:
    virtual bool CheckActive() = 0;        // whether this icon has something to offer
    virtual void Refresh() {}              // runs in each frame in which the icon is visible
    virtual void OnButtonIconClick() = 0;  // opens the offer
    void OnEnable() override;
    void OnFrame() override;

    engine::Ref<engine::SceneObject> content;  // all that the player sees of the icon

private:
    void Show(bool shown);  // shows or hides the icon

    bool isShown = false;
};

}  // namespace Orvale
