// Things that show and sound what their wearer does with them. The harm is his: they only add to his blow.
#include "effects/sound_manager.h"
#include "engine/animation/curve.h"
#include "engine/animation/spline.h"
#include "engine/audio/sound_source.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/render/line.h"
#include "engine/render/particle_system.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"
#include "game/user_data.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/player_behit.h"
#include "zombies/gear/equipment_new.h"

namespace Orvale {

using engine::Ref, engine::SceneObject, engine::Time, engine::Vec3;

namespace {

engine::PerRun<int> gunShotsAimed, arcsAimed;

float ToolPitch() { return engine::Random::Range(-1.0f, 3.0f) / 10; }

// Past the target's right and left ear in turn: what comes straight at the eye is only a dot.
Vec3 BesideTarget(const SceneObject& target, int& CounterLeftRight) {
    return target.ToWorld({CounterLeftRight++ % 2 == 0 ? 0.1f : -0.1f, 0, -0.1f});
}

}  // namespace

class EquipmentNew_Drill final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
    void Init(int ID, ZombieEquipmentNew& holder) override {
        EquipmentNew::Init(ID, holder);
        EndAttackLoop();
        SFX_attack->SetPitch(1 + ToolPitch());
    }
    void BeginAttackLoop() override {
        Particles->SetActive(true);
        const GameHub& game = *GameHub::instance();
        if (game.userData->isEnableSoundEffect() && !game.IsGameEnd()) SFX_attack->Play();
        burnOut = engine::Timer::After(
            lasts, [this] { AnimDone(); }, this);
    }
    void EndAttackLoop() override {
        Particles->SetActive(false);
        SFX_attack->Stop();
        burnOut.Dispose();
    }
    void AnimDone() override { ForcedDropItem(); }

    Ref<SceneObject> Particles;
    Ref<engine::SoundSource> SFX_attack;
    float lasts = 4;  // seconds of drilling in one go
    engine::Subscription burnOut;
};
DESCRIBE(EquipmentNew_Drill, Particles, SFX_attack, lasts)

class EquipmentNew_LaboratoryContainer final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
    void BeginEffectDrink() override { EffectDrink->Play(); }
    void EndEffectDrink() override { EffectDrink->Stop(); }
    void Dead() override {
        EndEffectDrink();
        EquipmentNew::Dead();
    }
    void OnContactEnter(const engine::Contact&) override {
        constexpr EffectID kBottleDrop{1141};
        SoundManager::instance()->PlayAudio3D(DUtil::GetPathEffByID(kBottleDrop), 0, 0.5f, ToolPitch(),
                                              Object(), false, false);
    }

    Ref<engine::ParticleSystem> EffectDrink;
};
DESCRIBE(EquipmentNew_LaboratoryContainer, EffectDrink)

class EquipmentNew_MP5 final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
    void Init(int ID, ZombieEquipmentNew& holder) override {
        myCounter = 0;
        EquipmentNew::Init(ID, holder);
    }
    void UpdateAttack(float normalizedTime) override {
        if (normalizedTime < firingNormalizedTime.x || normalizedTime > firingNormalizedTime.y ||
            (myCounter += Time::Delta()) < interval)
            return;
        myCounter = 0;
        FakeShot();
    }
    void AttackDone(SceneObject& target) override {
        const Vec3 aim = BesideTarget(target, *gunShotsAimed);
        flash->Object().LookAt(aim);
        bulletTrail->Object().LookAt(aim);
        FakeShot();
    }
    void FakeShot() {
        constexpr EffectID kShot{44};
        SoundManager::instance()->PlayAudio2D(kShot);
        flash->Play();
        bulletTrail->Emit(1);
    }

    Ref<engine::ParticleSystem> flash, bulletTrail;
    float interval = 0.1f, myCounter = 0;
    engine::Vec2 firingNormalizedTime{0.36f, 0.46f};
};
DESCRIBE(EquipmentNew_MP5, flash, bulletTrail, interval, firingNormalizedTime)

// The taser's arc. In the first quarter of its time it reaches out, in the last it fades.
class Taser_Light final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play(SceneObject& aim) {
        target = aim;
        des = BesideTarget(aim, *arcsAimed);
        counter = 0;
        hasStruck = false;
        Object().SetActive(true);
    }

private:
    void OnLateFrame() override {
        const float share = (counter += Time::Delta()) / TimePlay;
        Calcular(share, Lerp(Position(), des, engine::Clamp01(4 * share)));
        lineRenderer->SetWidth(
            engine::Curve::Constant(width * engine::Clamp01(4 * std::min(share, 1 - share))));
        if (share >= 0.25f && !std::exchange(hasStruck, true)) Strike();
        if (share < 1) return;
        Object().SetActive(false);
        equipmentNew_Taser->AnimDone();
    }
    void Calcular(float share, Vec3 curDes) {
        Glow->SetPosition(curDes);
        const Vec3 from = Position(), way = curDes - from,
                   lift = Vec3::Up() * (way.Length() * verticalMutiply.At(share));
        spline->nodes[1]->SetPosition(from + way * pos1Bias.At(share) + lift);
        spline->nodes[2]->SetPosition(from + way * pos2Bias.At(share) + lift);
        spline->nodes[3]->SetPosition(curDes);
        const auto steps = static_cast<std::size_t>(std::nearbyint(1 / interval));
        for (std::size_t i = 0; i <= steps; ++i)
            lineRenderer->SetPoint(i,
                                   i < steps ? spline->PositionAt(static_cast<float>(i) * interval) : curDes);
    }
    void Strike() {
        if (!target || target->Layer() != engine::Index(DLayer::Player)) return;
        GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::Center);
        if (const auto& overlay = GuiManager::instance()->playerBehitController->playerBehit)
            overlay->CreateBehitEffect(ePlayerBehit::Center, AnimAttackType::TaserGun);
    }

    Ref<EquipmentNew> equipmentNew_Taser;
    Ref<engine::Line> lineRenderer;
    Ref<SceneObject> Glow, target;
    Ref<engine::Spline> spline;  // of four nodes
    engine::Curve verticalMutiply, pos1Bias, pos2Bias;
    float interval = 0.1f, TimePlay = 1, width = 0.06f, counter = 0;
    Vec3 des;
    bool hasStruck = false;
};
DESCRIBE(Taser_Light, equipmentNew_Taser, lineRenderer, Glow, spline, verticalMutiply, pos1Bias, pos2Bias,
         interval, TimePlay, width)

// Good for one shot.
class EquipmentNew_Taser final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
    void Init(int ID, ZombieEquipmentNew& holder) override {
        EquipmentNew::Init(ID, holder);
        taser_Light->Object().SetActive(false);
    }
    void AttackDone(SceneObject& target) override { taser_Light->Play(target); }
    void AnimDone() override { ForcedDropItem(); }

    Ref<Taser_Light> taser_Light;
};
DESCRIBE(EquipmentNew_Taser, taser_Light)

}  // namespace Orvale
