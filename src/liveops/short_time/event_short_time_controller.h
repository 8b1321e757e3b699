#pragma once

#include <string>

#include "engine/core/per_run.h"
#include "engine/render/picture.h"
#include "engine/scene/component.h"
#include "ui/framework/view_types.h"

namespace engine {
class PictureAtlas;
}

namespace Orvale {

// The event that takes the player to a space of its own for a few days, with its own guns, cards and money.
class EventShortTimeController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, DownloadFirstBundle = 1, CheckingEvent = 2,
                          WaitingDownloadBundle = 3, InNormalSpaceEvent = 4, ShowIntroduce = 5,
                          InSpecialSpaceEvent = 6, CollectReward = 7, EndEvent = 8, WatingToNextEvent = 9,
                          WaitingEventLocal = 10)

    static inline engine::Ref<EventShortTimeController> Instance;
    static inline engine::PerRun<bool> ForceNormalSpace;  // rewards being shown go to the normal game

    // While the player is in that space, everything that the event has a copy of uses the copy.
    static bool IsInSpecialSpace();
    static bool IsHaveBackkey() { return false; }  // the event has no screens yet that take the back key
    static void OnBackUGUI(ViewLayerType layer);   // the back key, while it has it

    // Its things as packs show them. No event has any yet.
    static std::string GetTokenBoosterDesString() { return {}; }
    static engine::Ref<engine::Picture> GetEventSpecialSprite(const std::string&) { return nullptr; }
    static std::string EST_TOKEN_SPRITE_NAME_THEME() { return "EST_Token"; }

    static bool HaveFreeSpinFeature();
    static bool SpinAvailable();  // in its space, he can pay for a spin of its wheel or machine

    // Rewards in cards grow with the level of the boxes.
    static int GetSpinnerMultipliedCardCount(int cardCount);
    static int GetMilestoneRewardMultipliedCardCount(int cardCount);

    MyState CurMyState = MyState::None;
    int EventForm = 0;  // of the event that runs: 2 has a wheel, 3 a spin machine
    engine::Ref<engine::Component> UIIntroduce;  // the panel that leads into its space
    engine::Ref<engine::PictureAtlas> AtlasRGBA, AtlasRGB;  // its own pictures

private:
    void OnCreate() override { Instance = this; }
};

}  // namespace Orvale
