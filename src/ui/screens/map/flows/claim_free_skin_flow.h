#pragma once

#include "engine/data/value.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

struct ConfigFreeSkinRecord;

// Leads from the map to the claim button of each skin of ConfigFreeSkin, once, when its mission is won.
class ClaimFreeSkinFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    ClaimFreeSkinFlow();

    static engine::Value DicTutorialGetFreeSkin();  // by the skin's picture name: true once it was queued
    static void SetDicTutorialGetFreeSkin(const engine::Value& done);

private:
    void Check() override;
    static const ConfigFreeSkinRecord* FindSkinForTutorial();
    static void CompleteTutorial(const std::string& picName);
    engine::Routine<> RunTutorialGetFreeSkin(const ConfigFreeSkinRecord* skin);
    engine::Routine<> PointAtSkin(const ConfigFreeSkinRecord* skin);

    const ConfigFreeSkinRecord* nextFreeSkin = nullptr;
    bool hasSearched = false;
};

}  // namespace Orvale
