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

// An icon over an enemy. It goes back to its pool when it has faded.
class IngameNotificationItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Sprite = engine::Ref<engine::Picture>;
    struct Badge {  // of a tech module
        TechEffectType type;
        Sprite background;
        engine::Colour colour;
        bool sweeps = false;
        float duration = 0;  // 0: until he dies, or it is hidden
    };

    void Pop(ZombieBase& zombie, const Sprite& sprite, bool follows);
    void Pop(engine::Vec3 screenPoint, const Sprite& sprite);  // stays there
    void Show(ZombieBase& zombie, const Sprite& sprite, const Badge& badge);
    void Hide();
    bool IsBadge(TechEffectType type) const;

private:
    void OnLateFrame() override;
    void Begin(ZombieBase* zombie, const Sprite& sprite, bool isBadge);
    void Sweep();
    void Follow();

    // Of its template
    engine::Ref<engine::Image> icon, bg, effect;  // the last one sweeps over a badge
    engine::Ref<engine::CanvasGroup> fader;
    engine::Curve scaleCurveX, scaleCurveY;  // over its life
    float posOffsetY = 60, Duration = 1;

    engine::Ref<ZombieBase> baseZb;  // whom it follows
    engine::Vec3 originPosition;     // where he stood, in the world
    engine::Vec3 screenPoint;
    float offsetNow = 0;  // posOffsetY upwards, or downwards from a bar at the screen's upper edge
    bool isBadge = false, isInWorld = false;
    int techEffectType = -1;
    float age = 0, lasts = 0;  // 0: for as long as he lives
    engine::Tween fading;
};

// The icons over enemies: what a special rule of the mission has just done, and what techs do to them.
class IngameNotification : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Sprite = IngameNotificationItem::Sprite;

    void ShowIntoxicatedIcon(ZombieBase& zombie) { ShowIconV1(zombie, IntoxicatedSprite); }
    void ShowPleasureIcon(ZombieBase& zombie) { ShowIconV1(zombie, PleasureFromPainSprite); }
    void ShowTitForTatIcon(ZombieBase& zombie) { ShowIconV1(zombie, TitForTatSprite); }
    void ShowWhyWeCarry2Gun(ZombieBase& zombie) { ShowIconV1(zombie, WhyWeCarry2Gun); }
    void ShowTelepathyIcon(ZombieBase& zombie) { ShowIconV2(zombie, TelepathySprite); }
    void ShowTheCursedBond() {}  // the player's health tells enough

    void ShowIconV1(ZombieBase& zombie, const Sprite& sprite);  // a new one each time, where he stands now
    void ShowIconV1(engine::Vec3 screenPoint, const Sprite& sprite);
    void ShowIconV2(ZombieBase& zombie, const Sprite& sprite);  // his own, which follows him
    void ShowIconTech(ZombieBase& zombie, const Sprite& sprite, const IngameNotificationItem::Badge& badge);
    void HideIconTech(TechEffectType type, const ZombieBase& zombie);
    void Despawn(IngameNotificationItem& item);

private:
    using Item = engine::Ref<IngameNotificationItem>;
    Item Spawn();
    Item OwnOf(const ZombieBase& zombie);

    engine::Ref<engine::SpawnPool> pool;
    engine::TemplateRef iconBase;
    Sprite TitForTatSprite, TelepathySprite, IntoxicatedSprite, PleasureFromPainSprite, WhyWeCarry2Gun;
    std::map<int, Item> dicIcon;  // by the enemy's uuid
};

}  // namespace Orvale
