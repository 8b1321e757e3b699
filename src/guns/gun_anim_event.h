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

// On every gun's model: its muzzle, its effects, and the look of its skin. Whatever a model leaves out is not
// played.
class GunAnimEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::SceneObject& Muzzle() const { return customPosFire ? *customPosFire : Object(); }

    void AddSkin(SkinAttachment& attachment);
    void AddFireForce();         // lets the charms swing
    void HideMesh(bool isHide);  // true shows the further meshes, whatever the name says
    void SetActiveMagEffect(bool active);
    void SetActiveFX(bool active);  // what glows while the gun is ready
    void SetFlashSize(float times) const;
    void playFXGunShell();
    void playFXShootCustom();
    void playFlameThrowerFire();
    void playeffRocketLaunch();
    void playFXShootMagnumUltimate();
    void playFXMagnumUltimate();

    engine::Ref<GunController> gunController;       // who holds it
    engine::Ref<engine::SceneObject> SpecialTrans;  // holds what only this kind of gun has
    engine::Event<bool> ActiveFX;

private:
    using Effect = engine::Ref<engine::ParticleSystem>;

    void OnSceneStart() override;
    void OnEnable() override { ShowAttachments(true); }
    void OnDisable() override { ShowAttachments(false); }
    void OnDestroy() override;
    void WearSkin(const std::string& picName, int skin);
    void ColourLightning(const std::string& info) const;
    void HangCharms(const std::string& picName, int skin);
    static void SetupParticleByDevice(engine::ParticleSystem& effect);
    void ShowAttachments(bool show);
    Effect SpawnFXShoot(const std::string& suffix) const;
    void PlayOnFiringSides(Effect GunAnimEvent::*effect) const;

    engine::Ref<engine::SceneObject> customPosFire;
    engine::Ref<engine::Visual> gunMesh, Cube;
    std::vector<engine::Ref<engine::Visual>> ortherMeshs;
    engine::Ref<engine::SceneObject> CifiEffects, BodyEffects;  // where skins put their effects
    Effect MagEffect, effectGunShell, effectFlameThrowerFire, effRocketLaunch, effectUltimateMagnum;
    std::vector<Effect> Fxs;
    std::vector<engine::Ref<engine::SceneObject>> GoFxs;

    std::vector<engine::Ref<SkinAttachment>> skinAttachments;
    Effect cachedFXShot, cachedFXShotUltimate;
};

}  // namespace Orvale
