// Tools with effects and sounds of their own: a drill, a flask, a submachine gun and a taser. The enemy does
// the damage. These classes only show his attack, and the rows of the tools add to his damage.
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

engine::PerRun<int> gunShotsAimed, arcsAimed;  // how often BesideTarget was called for guns and for tasers

float ToolPitch() { return engine::Random::Range(-1.0f, 3.0f) / 10; }  // a little different each time

// A place to the right or to the left of the player's head, in turn. He would see a shot that flies straight
// at his eye only as a dot.
Vec3 BesideTarget(const SceneObject& target, int& shotsAimed) {
    constexpr float kAside = 0.1f, kBehind = 0.1f;  // metres
    const bool isRight = shotsAimed % 2 == 0;
    ++shotsAimed;
    return target.ToWorld({isRight ? kAside : -kAside, 0, -kBehind});
}

}  // namespace

// The enemy drills for some seconds. Then the drill is worn out and falls.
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
    float lasts = 4;  // seconds of drilling without a break after which the drill is worn out
    engine::Subscription burnOut;
};
DESCRIBE(EquipmentNew_Drill, Particles, SFX_attack, lasts)

// A flask, from which the doctor drinks.
class EquipmentNew_LaboratoryContainer final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
    void BeginEffectDrink() override { EffectDrink->Play(); }
    void EndEffectDrink() override { EffectDrink->Stop(); }
    void Dead() override {
        EndEffectDrink();
        EquipmentNew::Dead();
    }
    void OnContactEnter(const engine::Contact&) override {
        constexpr EffectID kBottleDrop{1141};  // a row of ConfigEff
        SoundManager::instance()->PlayAudio3D(DUtil::GetPathEffByID(kBottleDrop), /*delay=*/0,
                                              /*volume=*/0.5f, ToolPitch(), Object(), /*attach=*/false,
                                              /*loop=*/false);
    }

    Ref<engine::ParticleSystem> EffectDrink;
};
DESCRIBE(EquipmentNew_LaboratoryContainer, EffectDrink)

// A submachine gun. UpdateAttack shows the shots that miss, and AttackDone the one that hits.
class EquipmentNew_MP5 final : public EquipmentNew {
    DESCRIBED(EquipmentNew)
    void Init(int ID, ZombieEquipmentNew& holder) override {
        myCounter = 0;
        EquipmentNew::Init(ID, holder);
    }
    void UpdateAttack(float normalizedTime) override {
        const bool isTooEarly = normalizedTime < firingNormalizedTime.x;
        const bool isTooLate = normalizedTime > firingNormalizedTime.y;
        if (isTooEarly || isTooLate) return;
        myCounter += Time::Delta();
        if (myCounter < interval) return;
        myCounter = 0;
        FakeShot();
    }
    void AttackDone(SceneObject& target) override {
        const Vec3 aim = BesideTarget(target, *gunShotsAimed);
        flash->Object().LookAt(aim);
        bulletTrail->Object().LookAt(aim);
        FakeShot();
    }
    // Only looks and sounds like a shot. The damage is done by the enemy.
    void FakeShot() {
        constexpr EffectID kShot{44};  // a row of ConfigEff
        SoundManager::instance()->PlayAudio2D(kShot);
        flash->Play();
        bulletTrail->Emit(1);
    }

    Ref<engine::ParticleSystem> flash, bulletTrail;
    float interval = 0.1f, myCounter = 0;  // seconds between two shots, and since the last one
    // When the shots begin and end, as parts of the attack's clip.
    engine::Vec2 firingNormalizedTime{0.36f, 0.46f};
};
DESCRIBE(EquipmentNew_MP5, flash, bulletTrail, interval, firingNormalizedTime)

// The taser's flash. It grows towards the player in the first quarter of its time, and fades in the last.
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
        constexpr float kQuarters = 4;  // 4 * share reaches 1 after a quarter of the time
        counter += Time::Delta();
        const float share = counter / TimePlay;  // the part of TimePlay that has passed, from 0 to 1
        Calcular(share, Lerp(Position(), des, engine::Clamp01(kQuarters * share)));
        lineRenderer->SetWidth(
            engine::Curve::Constant(width * engine::Clamp01(kQuarters * std::min(share, 1 - share))));
        if (share >= 1 / kQuarters && !hasStruck) {
            hasStruck = true;
            Strike();
        }
        if (share < 1) return;
        Object().SetActive(false);
        equipmentNew_Taser->AnimDone();
    }
    // Bends the flash ("calcular" means "to calculate"): the three curves move the spline's two middle nodes.
    void Calcular(float share, Vec3 curDes) {
        Glow->SetPosition(curDes);
        const Vec3 from = Position(), way = curDes - from;
        const Vec3 lift = Vec3::Up() * (way.Length() * verticalMutiply.At(share));
        spline->nodes[1]->SetPosition(from + way * pos1Bias.At(share) + lift);
        spline->nodes[2]->SetPosition(from + way * pos2Bias.At(share) + lift);
        spline->nodes[3]->SetPosition(curDes);
        const auto steps = static_cast<std::size_t>(std::nearbyint(1 / interval));
        for (std::size_t i = 0; i <= steps; ++i)
            lineRenderer->SetPoint(i,
                                   i < steps ? spline->PositionAt(static_cast<float>(i) * interval) : curDes);
    }
    // Shakes the camera and shows the hit on the screen, but only if the target is the player himself, and
    // not a beacon or his double.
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
    // The height of both middle nodes and their distances from the taser, as parts of the flash's length.
    engine::Curve verticalMutiply, pos1Bias, pos2Bias;
    float interval = 0.1f;              // the part of the spline between two points of the line
    float TimePlay = 1, width = 0.06f;  // seconds and metres
    float counter = 0;                  // seconds since the flash began
    Vec3 des;                           // where the flash ends when it has grown
    bool hasStruck = false;
};
DESCRIBE(Taser_Light, equipmentNew_Taser, lineRenderer, Glow, spline, verticalMutiply, pos1Bias, pos2Bias,
         interval, TimePlay, width)

// A taser. The enemy can use it only once: it falls when its flash is over.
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
