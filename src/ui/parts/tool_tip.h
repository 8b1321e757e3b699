#pragma once

#include <optional>

#include "engine/ui/widgets.h"
#include "ui/parts/tool_tip_format.h"

namespace Orvale {

class GachaBoxToolTip;
class GunSkinToolTip;

// Where a card hangs, seen from its cell, for each direction in which it can open.
struct ToolTipOffset {
    constexpr ToolTipOffset(float right, float left, float top, float bottom)
        : rightX(right), leftX(left), topY(top), bottomY(bottom) {}
    constexpr ToolTipOffset(float right, float top) : ToolTipOffset(right, -right, top, -top) {}

    float rightX, leftX, topY, bottomY;
};

// The one tooltip of all reward cells. It opens toward the middle and stays on the screen. One that a press
// has opened closes when the press ends, one that came with a tap at the end of the next touch: its own
// buttons work until then.
class ToolTip : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr ToolTipOffset GUN_SKIN_REWARD_OFFSET{146, 103},
        BOX_REWARD_OFFSET{80, -75.5f, 103, -44.6f};

    static engine::Ref<ToolTip> Instance();  // made anew when it went with its screen

    // A centre of (0, 0) is the middle of the screen.
    void ShowGunSkinToolTip(engine::SceneObject& parent, engine::SceneObject& cell,
                            const ToolTipOffset& cardOffset, int gunId, int skinId, engine::Vec2 centre = {});
    void ShowBoxToolTip(engine::SceneObject& parent, engine::SceneObject& cell,
                        const ToolTipOffset& cardOffset, int boxId, engine::Vec2 centre = {});
    void ShowThingToolTip(engine::SceneObject& parent, engine::SceneObject& cell,
                          const ToolTipOffset& cardOffset, const ThingToolTip::Words& words);
    void Hide() { Object().SetActive(false); }

    std::optional<bool> InEvent;  // whether the next ShowBoxToolTip lists what the box holds in the event

private:
    void OnFrame() override;
    void OnDisable() override { Hide(); }  // it doesn't come back with its screen
    void Open(const ToolTipFormat& card, engine::SceneObject& parent, engine::SceneObject& cell,
              const ToolTipOffset& cardOffset, engine::Vec2 centre);
    void Follow();
    void KeepOnScreen(const engine::Box& card);

    engine::Ref<engine::SceneObject> _pivot, followingRT;
    engine::Ref<GunSkinToolTip> _gunSkinToolTip;
    engine::Ref<GachaBoxToolTip> _gachaBoxToolTip;
    engine::Ref<ThingToolTip> thingToolTip;
    ToolTipOffset offset{0, 0};
    engine::Vec2 screenCenter;
    bool closesNext = false;  // at the end of a touch
};

}  // namespace Orvale
