#pragma once

#include "engine/animation/curve.h"
#include "guns/fired/fired_item.h"
#include "zombies/body/zombie_utils.h"

namespace Orvale {

enum class EffectID : int;

// What the pinwheel's saw, blades, petals and spiders share.
class PinwheelItem : public FiredItem {
    DESCRIBED(FiredItem)
protected:
    // So wide now, and wider with the way, so that it stays visible far away.
    void Grow(float least, float gain);
    // What starts before the player's eye begins small, so that it doesn't fill the picture.
    static void Unfold(engine::SceneObject& thing, float seconds);
    float Width() const { return Object().LocalScale().Length(); }

    // Hurts everybody whose chest or head is so near; gives them.
    ZombieUtils::Zombies Cut(engine::Vec3 place, float radius, double damage, bool flinches = true) const;
    // A whole hit. What is no enemy is struck, too; false for that.
    bool Strike(engine::Collider& other, double damage, DamageType type);
    static void ShowOn(const ZombieUtils::Zombies& struck, float size);
    static void Show(EffectID effect, engine::Vec3 place, float size);
    // One sound near the player, another one far from him, and both in between.
    void PlayBurst(bool isBig, float volume, float pitch) const;

    engine::Vec3 beginMovePos;

private:
    engine::Curve _bulletScale = engine::Curve::Linear();  // over a hundred metres
};

}  // namespace Orvale
