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

// Shows the names of skills and special hits beside the crosshair, as short badges. Up to three badges lie
// one below the other. The same name shows only once in six seconds. A ring below shows the time that a skill
// has left.
class ShotPopup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void ShowMe();  // called for a new battle: all names can show again
    // Shows a badge in the next frame, unless its name has shown a short time ago. All parameters but the
    // first are ignored.
    void CreateShotEffect(ePopup value, engine::Vec3 pos = {}, int number = 0,
                          EquipmentType equipmentType = {});
    void CreateShotEffect2(ePopup value);  // shows a badge at once, and in any case
    // Gives a skill a badge of its own. `localPosY` is the badge's height.
    void CreateParticleForSkill(ePopup popupType, const engine::TemplateRef& badge, float localPosY);
    void ClearParticles();  // removes all badges

    void CreateEffectTimer(float seconds);          // starts the ring
    void EndEffectTimer() { remainTime = 0.001f; }  // the ring vanishes in the next frame

    // Show and remove an effect at the place of a hit. `index` is that in `listParticleSystem`. Nothing calls
    // these two functions.
    engine::Ref<engine::SceneObject> SpawnEffect(int index, engine::Vec3 position,
                                                 const engine::Rotation& turn);
    void Despawn(engine::SceneObject& effect);

private:
    struct Line {
        engine::Ref<engine::CanvasParticles> badge;  // the last badge on this line
        float since = 0;                             // the game time at which it appeared
    };

    void OnFrame() override;
    void UpdateCooldown(bool isShown);  // updates the ring; in spite of the name, the skill still works
    Line& LineFor(const engine::CanvasParticles& badge);
    engine::Ref<engine::CanvasParticles> BadgeOf(ePopup kind);  // null for kinds without a badge

    engine::Ref<engine::SpawnPool> behitPool;
    std::vector<engine::TemplateRef> listParticleSystem;
    engine::Ref<engine::SceneObject> rootParticle, cooldown;  // the badges; the ring for a skill's time
    engine::Ref<engine::CanvasParticles> plainBadge;          // the original of `fixedPopups`
    engine::Ref<engine::Image> progressBar;
    engine::Ref<engine::Label> txtCooldown;

    std::set<ePopup> waiting;  // what CreateShotEffect was asked for since the last frame
    // The game time at which each text has last shown. Some skills have two kinds of badges with the same
    // text.
    std::map<std::string, float> lastShown;
    // The badges that skills bring themselves, and those for all other kinds.
    std::map<ePopup, engine::Ref<engine::CanvasParticles>> skillPopups, fixedPopups;
    std::array<Line, 3> lines;               // the topmost first
    float remainTime = 0, cooldownTime = 0;  // seconds: what a skill has left, and what it had at first
};

}  // namespace Orvale
