#pragma once

#include <optional>

#include "engine/ui/widgets.h"
#include "ui/parts/tool_tip_format.h"

namespace Orvale {

class GachaBoxToolTip;
class GunSkinToolTip;

// The distance from a cell to its card, for each direction in which the card can open. `rightX` counts if the
// card opens to the right, and so on.
struct ToolTipOffset {
    constexpr ToolTipOffset(float right, float left, float top, float bottom)
        : rightX(right), leftX(left), topY(top), bottomY(bottom) {}
    constexpr ToolTipOffset(float right, float top) : ToolTipOffset(right, -right, top, -top) {}

    float rightX, leftX, topY, bottomY;
};

// The tooltip of reward cells. There is only one, so a new tooltip replaces the old one. It shows one of
// three cards: for a skin, for a card box, or for anything else. How long it stays depends on how it was
// opened:
// - by the beginning of a touch: until the player lets go
// - by a tap: until the end of the next touch, so he can use the buttons on the card
class ToolTip : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The usual distances for a skin's card and for the other two, on the canvas.
    static constexpr ToolTipOffset GUN_SKIN_REWARD_OFFSET{146, 103},
        BOX_REWARD_OFFSET{80, -75.5f, 103, -44.6f};

    // The tooltip belongs to the screen on which it was shown last. If this screen is destroyed, Instance
    // makes a new tooltip.
    static engine::Ref<ToolTip> Instance();

    // Each function moves the tooltip into `parent` and opens a card beside `cell`. The card opens towards
    // `centre`, a point on the screen. A centre of (0, 0) is the middle of the screen.
    void ShowGunSkinToolTip(engine::SceneObject& parent, engine::SceneObject& cell,
                            const ToolTipOffset& cardOffset, int gunId, int skinId, engine::Vec2 centre = {});
    void ShowBoxToolTip(engine::SceneObject& parent, engine::SceneObject& cell,
                        const ToolTipOffset& cardOffset, int boxId, engine::Vec2 centre = {});
    void ShowThingToolTip(engine::SceneObject& parent, engine::SceneObject& cell,
                          const ToolTipOffset& cardOffset, const ThingToolTip::Words& words);
    void Hide() { Object().SetActive(false); }

    // Only for the next ShowBoxToolTip: whether to list the content that the box has in the Outbreak (true)
    // or in the normal game (false). Without a value, the player's current place decides.
    std::optional<bool> InEvent;

private:
    void OnFrame() override;
    void OnDisable() override { Hide(); }  // stays hidden when its screen appears again
    void Open(const ToolTipFormat& card, engine::SceneObject& parent, engine::SceneObject& cell,
              const ToolTipOffset& cardOffset, engine::Vec2 centre);
    void Follow();
    void KeepOnScreen(const engine::Box& card);

    engine::Ref<engine::SceneObject> _pivot, followingRT;  // what contains the cards, and the cell
    engine::Ref<GunSkinToolTip> _gunSkinToolTip;
    engine::Ref<GachaBoxToolTip> _gachaBoxToolTip;
    engine::Ref<ThingToolTip> thingToolTip;
    ToolTipOffset offset{0, 0};
    engine::Vec2 screenCenter;  // the `centre` of the functions above
    bool closesNext = false;    // whether the tooltip closes when the current touch ends
};

}  // namespace Orvale
