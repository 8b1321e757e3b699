#pragma once

#include "engine/animation/curve.h"
#include "guns/fired/fired_item.h"
#include "zombies/body/zombie_utils.h"

namespace Orvale {

enum class EffectID : int;

// The base class of all that the pinwheel sends out: the saw, the petals that fly off when the saw bursts,
// the blades and the spiders.
class PinwheelItem : public FiredItem {
    DESCRIBED(FiredItem)
protected:
    // Lets the item grow on its way, so that the player still sees it from afar. Its size is `least` plus
    // `gain` times the value of `_bulletScale`.
    void Grow(float least, float gain);
    // Lets `thing` begin small and reach its full size after `seconds`. Otherwise it would fill the picture,
    // because it starts right before the player's eye.
    static void Unfold(engine::SceneObject& thing, float seconds);
    float Width() const { return Object().LocalScale().Length(); }  // grows with the item; 1.7 at size 1

    // Hurts each enemy whose chest lies within `radius` metres of `place`, and gives these enemies.
    // `flinches` tells whether they show the clip of a hit.
    ZombieUtils::Zombies Cut(engine::Vec3 place, float radius, double damage, bool flinches = true) const;
    // Hits what the item has run into. Gives true for an enemy, also for a dead one, and false for anything
    // else, such as a barrel, which is hit all the same.
    bool Strike(engine::Collider& other, double damage, DamageType type);
    // Shows the effect of a cut on each of these enemies. In both functions, `size` is 1 for the usual size.
    static void ShowOn(const ZombieUtils::Zombies& struck, float size);
    static void Show(EffectID effect, engine::Vec3 place, float size);
    // A burst has one sound for near the player and one for far away. In between both are mixed.
    void PlayBurst(bool isBig, float volume, float pitch) const;

    engine::Vec3 beginMovePos;  // where the item's way began; Grow measures from here

private:
    // The growth over the way: 0 is the start, and 1 a hundred metres from there.
    engine::Curve _bulletScale = engine::Curve::Linear();
};

}  // namespace Orvale
