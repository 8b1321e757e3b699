#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "meta/cards/battle/card_activity.h"

namespace Orvale {

// A row of the perk list: the name of a card that is acting.
class PerkIngameElement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetPerkInfo(Orvale::CardActivity& activity);
    engine::Tween FadeOut();
    void Clear(engine::Vec3 parkPosition);
    void SetPositionLeft() { SetSide(true); }
    void SetPositionRight() { SetSide(false); }
    bool HasEnded() const;
    static bool IsPerk(CardStat stat);  // gets a row

    engine::Ref<Orvale::CardActivity> CardActivity;  // none: the row is free
    CardStat stat = CardStat::FireRate;
    engine::Ref<engine::SceneObject> CurAnchor;  // its slot
    bool IsIdle = true;                          // not fading
    engine::Tween TweenMotion;

private:
    void SetSide(bool isLeft);

    engine::Ref<engine::Label> txtPerkName;
    std::vector<engine::Ref<engine::Image>> imgBG;
};

}  // namespace Orvale
