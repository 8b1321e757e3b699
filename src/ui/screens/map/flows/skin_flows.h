#pragma once

#include <string>

#include "engine/data/ordered_map.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

struct ConfigFreeSkinRecord;

// Points at the collections when the gun shop is open after they have been unlocked.
class SkinCollectionFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShowSkinCollection{"first_time_unlock_skincollection"};
    static inline FirstTimeFlag FirstTimeGetFreeSkin{"first_time_get_free_skin"};
    SkinCollectionFlow();

    // An older way to one free skin. Nothing starts it.
    static bool CheckStartTutorialGetFreeSkin();
    void RunTutorialGetFreeSkin();

private:
    bool IsOnItsScreen() const override;
    bool GatesHold() override;
    engine::Routine<> Steps() override;
};

// Leads to each skin of ConfigFreeSkin once, when it can be had.
class ClaimFreeSkinFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    using Done = engine::OrderedMap<std::string, bool>;  // by the skin's picture name
    static Done DicTutorialGetFreeSkin();
    static void SetDicTutorialGetFreeSkin(const Done& done);
    static const ConfigFreeSkinRecord* FindSkinForTutorial();

    ClaimFreeSkinFlow() : IconFlow({.hidesIcon = false, .track = "FREESKIN"}) {}
    engine::Routine<> LeadToSkin(std::string picName, int text);

private:
    void Check() override;

    const ConfigFreeSkinRecord* nextFreeSkin = nullptr;
    int searchedAt = 0;  // completed missions
};

}  // namespace Orvale
