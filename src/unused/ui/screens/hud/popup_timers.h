#pragma once

#include "engine/ui/widget.h"

namespace Orvale {

class ShotPopup;

// Fades a popup's widget within a second, and moves it as its type says.
class AutoDestroy : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(eType, int, PlayerBehit = 0, Skull = 1, Gift = 2, GameMoney = 3, Fatal = 4,
                          Multi = 5)

    void Enable(engine::Vec3 position) { posWorld = position, enable = true; }

private:
    void OnSceneStart() override;
    void OnFrame() override;

    eType etype = eType::PlayerBehit;
    bool enable = false;
    engine::Ref<engine::ColouredWidget> widget;
    engine::Colour startColour;
    engine::Vec3 startScale, posWorld;
    float t = 1;
};

// Gives a popup back after a while.
class AutoDespawn : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(ShotPopup& owner);

private:
    engine::Routine<> Live(engine::Ref<ShotPopup> owner);

    float timeAlive = 1;
};

}  // namespace Orvale
