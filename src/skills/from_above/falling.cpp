// Older skills (docs/skills.md), mostly with things that fall from the sky: a heart, a snowman, a disc of sun
// and moon, mines and cards. launch_table.cpp says where each thing appears. Their damage stands in the row
// of the gun's skin (`gunSkills`), not in values of the skill.

#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/burst.h"
#include "terms/effect_id.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

// A thing that waits in the sky, falls, and bursts on the ground. Burst explains `appears` and the functions
// that are overridden here.
class FallingBurst : public Burst {
    DESCRIBED(Burst)
protected:
    Routine<> Appear() override {
        for (float age = 0; age < appears; age += Time::Delta()) {
            // The part of the fall that is left
            const float partLeft = 1 - Clamp01((age - appears + falls) / falls);
            body->SetLocalPosition({0, fallHeight * partLeft, 0});
            co_await NextFrame();
        }
        body->SetLocalPosition({});
    }
    float fallHeight = 12;  // metres
    float falls = 0.4f;     // the last seconds of `appears`, in which the thing falls
};
DESCRIBE(FallingBurst, fallHeight, falls)

// A large heart that stuns everybody who survives it.
class HeartDrop : public FallingBurst {
    DESCRIBED(FallingBurst)
    void Prepare() override { factor = launch->gunSkills.HeartDropDmgRate; }
    void StrikeDone(ZombieBase& enemy) override {
        launch->Hold(enemy, {.kind = Hold::Stun, .seconds = 4, .bossSeconds = 2});
    }
};
DESCRIBE(HeartDrop)

// A snowman. He strikes and freezes everybody on the field, and has another damage for those near him.
class SnowMan : public FallingBurst {
    DESCRIBED(FallingBurst)
    void Prepare() override { form = Form::Field; }
    void Strike(ZombieBase& enemy) override {
        const bool isNear = Distance(enemy.Position(), Position()) < reach;
        Hit(enemy, isNear ? launch->gunSkills.snowManDmgRate : launch->gunSkills.snowManOtherZombieDmgRate,
            {.push = 20000});  // throws dead bodies with twice the usual force
    }
    void StrikeDone(ZombieBase& enemy) override {
        launch->Hold(enemy, {.kind = Hold::Freeze, .seconds = 4, .bossSeconds = 2, .look = "Frozen"});
    }
};
DESCRIBE(SnowMan)

// A disc that is half sun and half moon. It strikes everybody on the field, those nearby with another damage,
// and leaves a fire on the ground.
class LuniSolar : public FallingBurst {
    DESCRIBED(FallingBurst)
    void Prepare() override { form = Form::Field; }
    void Strike(ZombieBase& enemy) override {
        const bool isNear = Distance(enemy.Position(), Position()) < reach;
        Hit(enemy,
            isNear ? launch->gunSkills.lunisolarDmgRate : launch->gunSkills.lunisolarOtherZombieDamageRate,
            {.push = 20000});
        Effect::Play(touch, Targets::AimPoint(enemy));
    }
    Routine<> Remain() override {
        for (int i = 0; i < ticks; ++i) {
            co_await Seconds(launch->gunSkills.lunisolarBurnInterval);
            Hit(Targets::InBall(Position(), reach), launch->gunSkills.lunisolarBurnDamageRate);
        }
    }
    int ticks = 4;      // how often the fire burns whoever stands in it
    TemplateRef touch;  // the effect on each enemy who is struck
};
DESCRIBE(LuniSolar, ticks, touch)

// Two mines rise out of the ground, wait, jump up and explode in the air.
class BouncingBetty : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float WaitTime = 1.75f;    // seconds on the ground before the jump
    static constexpr float ExplosinRadius = 7;  // metres

    Routine<> Live() override {
        constexpr float kBuried = -0.5f, kOnGround = 0, kJumpHeight = 1.4f;  // metres
        constexpr float kRiseSpeed = 1, kJumpSpeed = 5;                      // metres a second
        constexpr float kBlastAbove = 2;  // metres from a mine to the middle of its reach
        const float scale = launch->target->traits->isHuge ? 2 : 1;
        SetTurn(Rotation::Look((Position() - launch->player->Position()).Flat()));
        Place(scale, kBuried);
        co_await GoUp(scale, kOnGround, kRiseSpeed);
        co_await Seconds(WaitTime);
        co_await GoUp(scale, kJumpHeight * scale, kJumpSpeed);
        launch->player->CameraGrenadesExplose();  // shakes the camera
        Effect::Play(ring, Position());
        for (const auto& betty : {betty1, betty2}) {
            const Vec3 centre = betty->Position() + Vec3::Up() * kBlastAbove;
            betty->SetActive(false);
            Effect::Play(blast, betty->Position())->SetSize(scale);
            Hit(Targets::InBall(centre, ExplosinRadius), /*factor=*/1, {.from = centre});
        }
        co_await Seconds(1);
    }
    // Puts one mine to the right of the middle, and one to the left.
    void Place(float scale, float height) {
        float side = 0.75f * scale;
        for (const auto& betty : {betty1, betty2}) {
            betty->SetActive(true);
            betty->SetLocalPosition({side, height, 0});
            side = -side;
        }
    }
    Routine<> GoUp(float scale, float height, float speed) {
        constexpr EffectID kMinesRise{1100};  // the number of a sound that has no name in EffectID
        SoundManager::instance()->PlayAudio2D(kMinesRise);
        for (float now = betty1->LocalPosition().y; now < height; now += speed * Time::Delta()) {
            Place(scale, now);
            co_await NextFrame();
        }
    }
    Ref<SceneObject> betty1, betty2;
    TemplateRef blast, ring;
};
DESCRIBE(BouncingBetty, betty1, betty2, blast, ring)

// Five large cards fall one after another, from the ten to the ace, and explode. Until the last card has
// fallen, everybody who stands near the cards takes a little damage again and again.
class RoyalFlush : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float kFallHeight = 9;  // metres

    Routine<> Live() override {
        SetTurn(Rotation::Look((launch->player->Position() - Position()).Flat()));
        isOver = false;
        for (const auto& card : cards)
            card->SetLocalPosition({card->LocalPosition().x, kFallHeight, card->LocalPosition().z});
        StartRoutine(HurtAgainAndAgain());
        co_await Seconds(0.25f);
        for (const auto& card : cards) co_await Drop(card, /*isAce=*/card == cards.back());
        isOver = true;
        co_await Seconds(1.5f);  // while the last effects fade
    }
    Routine<> HurtAgainAndAgain() {
        constexpr int kMostTicks = 7;
        constexpr float kReach = 4;  // metres
        const GunSkills& gun = launch->gunSkills;
        for (int tick = 0; tick < kMostTicks && !isOver; ++tick) {
            co_await Seconds(gun.royalFlushDmgInterval);
            Hit(Targets::InBall(Position(), kReach), gun.royalFlushDmgRate, {.push = 0});
        }
    }
    // The ace comes after a longer pause, and its explosion is larger.
    Routine<> Drop(Ref<SceneObject> card, bool isAce) {
        co_await Seconds(isAce ? 0.4f : 0.25f);
        for (float height = kFallHeight; height > 0;) {
            height = std::max(0.0f, height - fallingSpeed * Time::Delta());
            card->SetLocalPosition({card->LocalPosition().x, height, card->LocalPosition().z});
            co_await NextFrame();
        }
        const GunSkills& gun = launch->gunSkills;
        const Vec3 place = card->Position();
        Effect::Play(blast, place)->SetSize(isAce ? 1.6f : 1);
        if (isAce) launch->player->CameraGrenadesExplose();
        const float reach = isAce ? 5.5f : 3.5f;  // metres
        // The rate for jack, queen and king counts for the ten, too.
        const float factor = isAce ? gun.royalFlushACEDamageRate : gun.royalFlushJQKDamageRate;
        Hit(Targets::InBall(place, reach), factor, {.from = place, .push = 5000});
    }
    std::vector<Ref<SceneObject>> cards;
    TemplateRef blast;
    float fallingSpeed = 24;  // metres a second
    bool isOver = false;      // all cards have fallen
};
DESCRIBE(RoyalFlush, cards, blast, fallingSpeed)

}  // namespace Orvale
