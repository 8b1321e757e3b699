#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Introduces the skin collections, which make all guns stronger: points at their button in the gun shop,
// once, as soon as they are unlocked.
class SkinCollectionFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShowSkinCollection{"first_time_unlock_skincollection"};
    static inline FirstTimeFlag FirstTimeGetFreeSkin{"first_time_get_free_skin"};  // for FreeSkinSteps

    SkinCollectionFlow();
    static bool CheckStartTutorialSkinCollection();  // whether it is time for the introduction
    void RunTutorialSkinCollection() { RunTutorial(); }

    // An older introduction of free skins. Nothing calls these two functions any more: ClaimFreeSkinFlow
    // introduces the free skins.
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
