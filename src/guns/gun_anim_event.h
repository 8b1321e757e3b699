#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace engine {
class ParticleSystem;
class Visual;
}  // namespace engine

namespace Orvale {

class GunController;
class SkinAttachment;

// The component on every gun's model. It knows the muzzle, plays the gun's effects, and dresses the model in
// its skin. A model need not have all of these effects: those that it lacks are skipped.
class GunAnimEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::SceneObject& Muzzle() const { return customPosFire ? *customPosFire : Object(); }

    void AddSkin(SkinAttachment& attachment);  // adds a charm that hangs on the gun, and not a skin
    void AddFireForce();                       // a shot makes the charms on the gun swing
    // `true` shows the meshes in `ortherMeshs`, and `false` hides them.
    void HideMesh(bool isHide);
    void SetActiveMagEffect(bool active);  // the effect on the magazine, off while an empty gun reloads
    void SetActiveFX(bool active);  // the effects that show that the gun is loaded, off while it reloads
    void SetFlashSize(float times) const;  // 1 for the usual size of the muzzle flash
    void playFXGunShell();                 // throws out an empty cartridge
    void playFXShootCustom();              // the usual muzzle flash
    void playFlameThrowerFire();
    void playeffRocketLaunch();        // the fire of a rocket that leaves the launcher
    void playFXShootMagnumUltimate();  // the muzzle flash of a shot of the revolvers' last volley
    void playFXMagnumUltimate();       // the glow of a revolver that has one bullet left

    engine::Ref<GunController> gunController;       // empty for a model that is only shown, as in the shop
    engine::Ref<engine::SceneObject> SpecialTrans;  // the parent of the blaster's signal light and glow
    engine::Event<bool> ActiveFX;                   // sent by SetActiveFX; nothing listens to it

private:
    using Effect = engine::Ref<engine::ParticleSystem>;

    void OnSceneStart() override;
    void OnEnable() override { ShowAttachments(true); }
    void OnDisable() override { ShowAttachments(false); }
    void OnDestroy() override;
    void WearSkin(const std::string& picName, int skin);
    void ColourLightning(const std::string& info) const;
    void HangCharms(const std::string& picName, int skin);
    static void SetupParticleByDevice(engine::ParticleSystem& effect);  // fewer particles on slow devices
    void ShowAttachments(bool show);
    Effect SpawnFXShoot(const std::string& suffix) const;  // the muzzle flash; `suffix` ends its file's name
    void PlayOnFiringSides(Effect GunAnimEvent::*effect) const;

    // At present no gun's model has a `Cube`, `CifiEffects`, `MagEffect`, `Fxs` or `GoFxs`.
    engine::Ref<engine::SceneObject> customPosFire;        // the muzzle; if empty, this object is the muzzle
    engine::Ref<engine::Visual> gunMesh, Cube;             // a skin replaces the materials of both
    std::vector<engine::Ref<engine::Visual>> ortherMeshs;  // further meshes with the material of `gunMesh`
    engine::Ref<engine::SceneObject> CifiEffects, BodyEffects;  // the parents of the effects that skins bring
    Effect MagEffect, effectGunShell, effectFlameThrowerFire, effRocketLaunch, effectUltimateMagnum;
    // SetActiveFX switches these effects and objects on and off.
    std::vector<Effect> Fxs;
    std::vector<engine::Ref<engine::SceneObject>> GoFxs;

    std::vector<engine::Ref<SkinAttachment>> skinAttachments;  // the charms that hang on the gun
    Effect cachedFXShot, cachedFXShotUltimate;  // the muzzle flash, and that of the revolvers' last volley
};

}  // namespace Orvale
