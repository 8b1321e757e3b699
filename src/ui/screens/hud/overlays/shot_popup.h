#pragma once

#include <array>
#include <map>
#include <set>
#include <vector>

#include "engine/scene/template.h"
#include "engine/ui/canvas_particles.h"
#include "terms/equipment_type.h"

namespace engine {
class Image;
class Label;
class SpawnPool;
}  // namespace engine

namespace Orvale {

enum class ePopup : int;

// The name of a skill or a special hit beside the crosshair, and the time that a skill has left. A name that
// comes again and again is shown once in some seconds. Those that are shown lie below each other.
class ShotPopup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void ShowMe();
    // The badge tells nothing but its kind: the other parameters have no effect.
    void CreateShotEffect(ePopup value, engine::Vec3 pos = {}, int number = 0,
                          EquipmentType equipmentType = {});
    void CreateShotEffect2(ePopup value);  // at once
    void CreateParticleForSkill(ePopup popupType, const engine::TemplateRef& badge, float localPosY);
    void ClearParticles();

    void CreateEffectTimer(float seconds);
    void EndEffectTimer() { remainTime = 0.001f; }

    engine::Ref<engine::SceneObject> SpawnEffect(int index, engine::Vec3 position,
                                                 const engine::Rotation& turn);
    void Despawn(engine::SceneObject& effect);

private:
    struct Line {
        engine::Ref<engine::CanvasParticles> badge;
        float since = 0;
    };

    void OnFrame() override;
    void UpdateCooldown(bool isShown);
    Line& LineFor(const engine::CanvasParticles& badge);
    engine::Ref<engine::CanvasParticles> BadgeOf(ePopup kind);

    engine::Ref<engine::SpawnPool> behitPool;
    std::vector<engine::TemplateRef> listParticleSystem;
    engine::Ref<engine::SceneObject> rootParticle, cooldown;
    engine::Ref<engine::CanvasParticles> plainBadge;  // what the badges of the fixed kinds are copies of
    engine::Ref<engine::Image> progressBar;
    engine::Ref<engine::Label> txtCooldown;

    std::set<ePopup> waiting;
    std::map<std::string, float> lastShown;  // by its text: some skills have two kinds
    std::map<ePopup, engine::Ref<engine::CanvasParticles>> skillPopups, fixedPopups;
    std::array<Line, 3> lines;
    float remainTime = 0, cooldownTime = 0;
};

}  // namespace Orvale
