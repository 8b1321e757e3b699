// Older skills whose thing falls from the sky.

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

// Falls from `height` metres until it bursts.
class FallingBurst : public Burst {
    DESCRIBED(Burst)
protected:
    Routine<> Appear() override {
        for (float age = 0; age < appears; age += Time::Delta()) {
            const float left = 1 - Clamp01((age - appears + falls) / falls);
            body->SetLocalPosition({0, fallHeight * left, 0});
            co_await NextFrame();
        }
        body->SetLocalPosition({});
    }
    float fallHeight = 12, falls = 0.4f;  // metres, and seconds of `appears`
};
DESCRIBE(FallingBurst, fallHeight, falls)

// Whoever survives it sees stars: 4 seconds, a boss 2.
class HeartDrop : public FallingBurst {
    DESCRIBED(FallingBurst)
    void Prepare() override { factor = launch->gunSkills.HeartDropDmgRate; }
    void StrikeDone(ZombieBase& enemy) override {
        launch->Hold(enemy, {.kind = Hold::Stun, .seconds = 4, .bossSeconds = 2});
    }
};
DESCRIBE(HeartDrop)

// Strikes the whole field, those near it harder, and freezes all.
class SnowMan : public FallingBurst {
    DESCRIBED(FallingBurst)
    void Prepare() override { form = Form::Field; }
    void Strike(ZombieBase& enemy) override {
        const bool isNear = Distance(enemy.Position(), Position()) < reach;
        Hit(enemy, isNear ? launch->gunSkills.snowManDmgRate : launch->gunSkills.snowManOtherZombieDmgRate,
            {.push = 20000});
    }
    void StrikeDone(ZombieBase& enemy) override {
        launch->Hold(enemy, {.kind = Hold::Freeze, .seconds = 4, .bossSeconds = 2, .look = "Frozen"});
    }
};
DESCRIBE(SnowMan)

// Strikes the whole field, and leaves a fire that burns on.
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
    int ticks = 4;
    TemplateRef touch;
};
DESCRIBE(LuniSolar, ticks, touch)

// Two mines rise from the ground, wait, and burst in the air.
class BouncingBetty : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float WaitTime = 1.75f, ExplosinRadius = 7;

    Routine<> Live() override {
        const float scale = launch->target->traits->isHuge ? 2 : 1;
        SetTurn(Rotation::Look((Position() - launch->player->Position()).Flat()));
        Place(scale, -0.5f);
        co_await GoUp(scale, 0, 1);
        co_await Seconds(WaitTime);
        co_await GoUp(scale, 1.4f * scale, 5);
        launch->player->CameraGrenadesExplose();
        Effect::Play(ring, Position());
        for (const auto& betty : {betty1, betty2}) {
            const Vec3 centre = betty->Position() + Vec3::Up() * 2;
            betty->SetActive(false);
            Effect::Play(blast, betty->Position())->SetSize(scale);
            Hit(Targets::InBall(centre, ExplosinRadius), 1, {.from = centre});
        }
        co_await Seconds(1);
    }
    void Place(float scale, float height) {
        float side = 0.75f * scale;
        for (const auto& betty : {betty1, betty2}) {
            betty->SetActive(true);
            betty->SetLocalPosition({std::exchange(side, -side), height, 0});
        }
    }
    Routine<> GoUp(float scale, float height, float speed) {
        SoundManager::instance()->PlayAudio2D(EffectID{1100});
        for (float now = betty1->LocalPosition().y; now < height; now += speed * Time::Delta()) {
            Place(scale, now);
            co_await NextFrame();
        }
    }
    Ref<SceneObject> betty1, betty2;
    TemplateRef blast, ring;
};
DESCRIBE(BouncingBetty, betty1, betty2, blast, ring)

// Cards fall one after another into a rain that wears down whoever stands among them. The last is the ace.
class RoyalFlush : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        SetTurn(Rotation::Look((launch->player->Position() - Position()).Flat()));
        isOver = false;
        for (const auto& card : cards)
            card->SetLocalPosition({card->LocalPosition().x, 9, card->LocalPosition().z});
        StartRoutine(Rain());
        co_await Seconds(0.25f);
        for (const auto& card : cards) co_await Drop(card, card == cards.back());
        isOver = true;
        co_await Seconds(1.5f);
    }
    Routine<> Rain() {
        const GunSkills& gun = launch->gunSkills;
        for (int tick = 0; tick < 7 && !isOver; ++tick) {
            co_await Seconds(gun.royalFlushDmgInterval);
            Hit(Targets::InBall(Position(), 4), gun.royalFlushDmgRate, {.push = 0});
        }
    }
    Routine<> Drop(Ref<SceneObject> card, bool isAce) {
        co_await Seconds(isAce ? 0.4f : 0.25f);
        for (float height = 9; height > 0;) {
            height = std::max(0.0f, height - fallingSpeed * Time::Delta());
            card->SetLocalPosition({card->LocalPosition().x, height, card->LocalPosition().z});
            co_await NextFrame();
        }
        const GunSkills& gun = launch->gunSkills;
        const Vec3 place = card->Position();
        Effect::Play(blast, place)->SetSize(isAce ? 1.6f : 1);
        if (isAce) launch->player->CameraGrenadesExplose();
        Hit(Targets::InBall(place, isAce ? 5.5f : 3.5f),
            isAce ? gun.royalFlushACEDamageRate : gun.royalFlushJQKDamageRate, {.from = place, .push = 5000});
    }
    std::vector<Ref<SceneObject>> cards;
    TemplateRef blast;
    float fallingSpeed = 24;
    bool isOver = false;
};
DESCRIBE(RoyalFlush, cards, blast, fallingSpeed)

}  // namespace Orvale
