#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// An icon in the row of offers and passes at the foot of the map (UI/Screen_WorldMap/Offers.json). In each
// frame it looks whether it has something to show; while it has not, the others close up.
class MapOfferIcon : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // For all of them: in the short-time event's space, behind an offer's popup, and, for players of one A/B
    // test, before the first purchase.
    static bool AreHidden();
    bool IsShown() const { return isShown; }

protected:
    virtual bool CheckActive() = 0;  // when it is wanted, unless AreHidden()
    virtual void Refresh() {}        // in each frame in which it shows
    virtual void OnButtonIconClick() = 0;
    void OnEnable() override;
    void OnFrame() override;

    engine::Ref<engine::SceneObject> content;

private:
    void Show(bool shown);

    bool isShown = false;
};

}  // namespace Orvale
