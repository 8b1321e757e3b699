#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Points at the collections in the gun shop, once, when the first of them is complete.
class SkinCollectionFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShowSkinCollection{"first_time_unlock_skincollection"};
    static inline FirstTimeFlag FirstTimeGetFreeSkin{"first_time_get_free_skin"};

    SkinCollectionFlow();
    static bool CheckStartTutorialSkinCollection();
    void RunTutorialSkinCollection() { RunTutorial(); }

    // Nothing starts this one: the free skins are introduced by ClaimFreeSkinFlow.
    static bool CheckStartTutorialGetFreeSkin();
    void RunTutorialGetFreeSkin();

private:
    void Check() override;
    engine::Routine<> Steps() override;
    engine::Routine<> FreeSkinSteps();
    static engine::Routine<> WaitWeaponShop();
    static engine::Routine<> WaitReceiveSkinComplete();
};

}  // namespace Orvale
