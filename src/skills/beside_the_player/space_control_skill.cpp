// A zone that is invisible at first and counts down, faster with each kill. Then it opens around the player
// and stays open. Enemies who come in are hurt and slowed down. If the player would die while the zone is
// open, he survives and can't be hurt for some seconds, and the zone closes.

#include "battle/cut_scenes/cut_scene_manager.h"
#include "core/event_manager.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "game/events/zombie_events.h"
#include "game/game_hub.h"
#include "game/time_scale_manager.h"
#include "guns/gun_system.h"
#include "player/player_controller.h"
#include "skills/frame/base_skill.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct SpaceControlSkillStat {
    DESCRIBED_RECORD()
    float ActivateCountDown = 8;      // seconds until the zone opens
    float SlowRate = 0.5f;            // times an enemy's usual speed
    float SlowDuration = 3;           // seconds
    double Damage = 0.5;              // times the damage that the player's guns deal in a second
    float ImmortalDuration = 3;       // seconds without harm; with 0 the zone does not save the player
    float CountDownReduceOnKill = 1;  // seconds by which each kill shortens the countdown
};
DESCRIBE(SpaceControlSkillStat, ActivateCountDown, SlowRate, SlowDuration, Damage, ImmortalDuration,
         CountDownReduceOnKill)

class SpaceControlSkill : public BaseSkill {
    DESCRIBED(BaseSkill)
public:
    Orvale::DamageType DamageType() const override { return Orvale::DamageType::SpaceControl; }
    ePopup PopupType() const override { return ePopup::SpaceControl; }

    // Each trigger makes another zone, so several can be open at once. The HUD names the skill when a zone
    // opens.
    Ref<BaseSkill> CreateSkill(SkillManager&, const ZombieBehitEvent&) override {
        const auto zone = NewInstance().As<SpaceControlSkill>();
        zone->StartRoutine(zone->Live());
        return zone;
    }

    // The player would die now. True if the zone saves him.
    bool OnPlayerDead() override {
        if (!isOpen || _stat.ImmortalDuration <= 0 || _doneSkill) return false;
        _doneSkill = true;
        player->SetCurHP(1);
        player->Immortal(_stat.ImmortalDuration);
        StartRoutine(Close());
        return true;
    }

    void Despawn() override {
        slowMotion.End();
        GameHub::Events().RemoveEventHandler<&SpaceControlSkill::OnZombieDead>(this);
        BaseSkill::Despawn();
    }

private:
    static constexpr float kSlowMotion = 0.25f;  // times the game's usual speed
    static constexpr float kSlowMotionFor = 1;   // second of the game, which are 4 seconds for the player
    static constexpr float kOpensOrCloses = 2;   // seconds of the game that the zone grows or shrinks

    Routine<> Live() {
        isOpen = false;
        _doneSkill = false;
        _go_Effect_SpaceControl->SetActive(false);
        countDown = _stat.ActivateCountDown;
        Begin(GameHub::instance()->player.Get());  // unlike Init, this doesn't show the skill's name
        GameHub::Events().AddEventHandler<&SpaceControlSkill::OnZombieDead>(this);
        while (countDown > 0) {
            co_await NextFrame();
            if (GameHub::instance()->isGameStarted && !CutSceneManager::isPlayingCutScene())
                countDown -= Time::Delta();
        }
        isOpen = true;
        // Shows the skill's name.
        ShowPopupDamage();
        constexpr float kBelowPlayer = 0.3f;  // metres
        SetPosition(player->Position() - Vec3::Up() * kBelowPlayer);
        slowMotion.Set(kSlowMotion);
        _go_Effect_SpaceControl->SetActive(true);
        _go_Effect_SpaceControl->SetLocalScale({});
        Tween::Scale(*_go_Effect_SpaceControl, Vec3::One(), kOpensOrCloses);
        StartRoutine(StrikeWhoComes());
        co_await Seconds(kSlowMotionFor);
        slowMotion.End();
    }

    Routine<> StrikeWhoComes() {
        Contacts inside(Contacts::Again::Yes);  // enemies who leave and come back are hurt again
        while (isOpen) {
            for (const auto& enemy : inside.New(Targets::InBall(Position(), radius))) {
                launch->damage = _stat.Damage * GunSystem::instance()->GetFirePower();
                launch->Hit(*enemy, /*factor=*/1, {.from = Position()});
                launch->Hold(*enemy,
                             {.kind = Hold::Slow, .seconds = _stat.SlowDuration, .strength = _stat.SlowRate});
            }
            co_await NextFrame();
        }
    }

    // Closes the zone when the player can be hurt again.
    Routine<> Close() {
        co_await Seconds(_stat.ImmortalDuration);
        isOpen = false;
        slowMotion.Set(kSlowMotion);
        Tween::Scale(*_go_Effect_SpaceControl, /*scale=*/{}, kOpensOrCloses);
        co_await Seconds(kSlowMotionFor);
        Despawn();
    }

    void OnZombieDead(const ZombieDeadEvent&) {
        if (!isOpen) countDown -= _stat.CountDownReduceOnKill;
    }

    SpaceControlSkillStat _stat;
    float radius = 6;  // metres
    Ref<SceneObject> _go_Effect_SpaceControl;
    bool isOpen = false;
    bool _doneSkill = false;  // whether the zone has saved the player, which it does only once
    float countDown = 0;      // seconds until the zone opens
    SlowMotion slowMotion;
};
DESCRIBE(SpaceControlSkill, _stat, radius, _go_Effect_SpaceControl)

}  // namespace Orvale
