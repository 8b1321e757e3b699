#pragma once

#include <map>

#include "engine/animation/curve.h"
#include "engine/core/tween.h"
#include "engine/scene/spawn_pool.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"

namespace Orvale {

class IngameNotification;
class ZombieBase;
enum class TechEffectType : int;

// An icon over an enemy: either a plain icon, which appears for a moment, or a badge with a coloured
// background. Afterwards it goes back to its pool.
class IngameNotificationItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Sprite = engine::Ref<engine::Picture>;
    struct Badge {  // shows what a tech module, an addition to the player's gun, does
        TechEffectType type;
        Sprite background;
        engine::Colour colour;
        bool sweeps = false;  // whether a gleam moves across the badge at the start
        // In seconds. A badge with a duration of 0 stays until the enemy dies or HideIconTech is called.
        float duration = 0;
    };

    // These three begin the icon's life. Pop shows a plain icon. Without `follows`, the icon stays where the
    // enemy is now.
    void Pop(ZombieBase& zombie, const Sprite& sprite, bool follows);
    void Pop(engine::Vec3 screenPoint, const Sprite& sprite);
    void Show(ZombieBase& zombie, const Sprite& sprite, const Badge& badge);
    void Hide();
    bool IsBadge(TechEffectType type) const;

private:
    void OnLateFrame() override;
    void Begin(ZombieBase* zombie, const Sprite& sprite, bool isBadge);
    void Sweep();
    void Follow();

    // Set by the template:
    engine::Ref<engine::Image> icon, bg, effect;  // `effect` is the gleam on a badge
    engine::Ref<engine::CanvasGroup> fader;
    engine::Curve scaleCurveX, scaleCurveY;  // the scale of a plain icon over its life
    float posOffsetY = 60;                   // from the health bar to the icon, on the canvas
    float Duration = 1;                      // seconds that a plain icon lasts

    engine::Ref<ZombieBase> baseZb;  // the enemy that the icon follows, if any
    engine::Vec3 originPosition;     // where the enemy's health bar was last, in the world
    engine::Vec3 screenPoint;
    // How far the icon is above the bar. Below a bar at the screen's upper edge, this is -posOffsetY.
    float offsetNow = 0;
    bool isBadge = false;
    bool isInWorld = false;   // whether the icon keeps its place in the world when the player looks elsewhere
    int techEffectType = -1;  // the type of the badge; -1 for a plain icon
    float age = 0, lasts = 0;  // seconds; if `lasts` is 0, the icon stays as long as the enemy lives
    engine::Tween fading;
};

// Shows icons over enemies. Some missions have a special rule, and an icon tells when the rule takes effect:
// for example when a hit heals the enemy. Other icons show what the player's tech modules do.
class IngameNotification : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Sprite = IngameNotificationItem::Sprite;

    // Each icon belongs to a rule of SpecialMissionType. At present only "Intoxicated" (the less health the
    // player has, the faster he fires) and "Pleasure from pain" (hits on the body heal) show theirs.
    void ShowIntoxicatedIcon(ZombieBase& zombie) { ShowIconV1(zombie, IntoxicatedSprite); }
    void ShowPleasureIcon(ZombieBase& zombie) { ShowIconV1(zombie, PleasureFromPainSprite); }
    void ShowTitForTatIcon(ZombieBase& zombie) { ShowIconV1(zombie, TitForTatSprite); }
    void ShowWhyWeCarry2Gun(ZombieBase& zombie) { ShowIconV1(zombie, WhyWeCarry2Gun); }
    void ShowTelepathyIcon(ZombieBase& zombie) { ShowIconV2(zombie, TelepathySprite); }
    // This rule only changes the player's own health. His health bar shows it, so there is no icon.
    void ShowTheCursedBond() {}

    // ShowIconV1 shows a new icon with each call. This icon stays where the enemy is now. With ShowIconV2, an
    // enemy has only one icon, which follows him.
    void ShowIconV1(ZombieBase& zombie, const Sprite& sprite);
    void ShowIconV1(engine::Vec3 screenPoint, const Sprite& sprite);
    void ShowIconV2(ZombieBase& zombie, const Sprite& sprite);
    // Nothing calls these two at present, because players can't get tech modules.
    void ShowIconTech(ZombieBase& zombie, const Sprite& sprite, const IngameNotificationItem::Badge& badge);
    void HideIconTech(TechEffectType type, const ZombieBase& zombie);
    void Despawn(IngameNotificationItem& item);

private:
    using Item = engine::Ref<IngameNotificationItem>;
    Item Spawn();
    Item OwnOf(const ZombieBase& zombie);  // the enemy's only icon for V2 and badges, made if it is missing

    engine::Ref<engine::SpawnPool> pool;
    engine::TemplateRef iconBase;
    Sprite TitForTatSprite, TelepathySprite, IntoxicatedSprite, PleasureFromPainSprite, WhyWeCarry2Gun;
    std::map<int, Item> dicIcon;  // by the enemy's uuid
};

}  // namespace Orvale
