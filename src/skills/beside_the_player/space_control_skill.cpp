// A zone that counts down beside the player, faster with each kill, and opens around him. Enemies who come in
// are hurt and slow, and the first time that the player dies while it is open it brings him back to life.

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
    float ActivateCountDown = 8;
    float SlowRate = 0.5f, SlowDuration = 3;
    double Damage = 0.5;         // times what his guns do in a second
    float ImmortalDuration = 3;  // 0: it saves nobody
    float CountDownReduceOnKill = 1;
};
DESCRIBE(SpaceControlSkillStat, ActivateCountDown, SlowRate, SlowDuration, Damage, ImmortalDuration,
         CountDownReduceOnKill)

class SpaceControlSkill : public BaseSkill {
    DESCRIBED(BaseSkill)
public:
    Orvale::DamageType DamageType() const override { return Orvale::DamageType::SpaceControl; }
    ePopup PopupType() const override { return ePopup::SpaceControl; }

    // A new zone each time. It shows its name when it opens.
    Ref<BaseSkill> CreateSkill(SkillManager&, const ZombieBehitEvent&) override {
        const auto zone = NewInstance().As<SpaceControlSkill>();
        zone->StartRoutine(zone->Live());
        return zone;
    }

    bool OnPlayerDead() override {
        if (!isOpen || _stat.ImmortalDuration <= 0 || std::exchange(_doneSkill, true)) return false;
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
    Routine<> Live() {
        isOpen = _doneSkill = false;
        _go_Effect_SpaceControl->SetActive(false);
        countDown = _stat.ActivateCountDown;
        Begin(GameHub::instance()->player.Get());
        GameHub::Events().AddEventHandler<&SpaceControlSkill::OnZombieDead>(this);
        while (countDown > 0) {
            co_await NextFrame();
            if (GameHub::instance()->isGameStarted && !CutSceneManager::isPlayingCutScene())
                countDown -= Time::Delta();
        }
        isOpen = true;
        ShowPopupDamage();
        SetPosition(player->Position() - Vec3::Up() * 0.3f);
        slowMotion.Set(0.25f);
        _go_Effect_SpaceControl->SetActive(true);
        _go_Effect_SpaceControl->SetLocalScale({});
        Tween::Scale(*_go_Effect_SpaceControl, Vec3::One(), 2);
        StartRoutine(StrikeWhoComes());
        co_await Seconds(1);
        slowMotion.End();
    }

    Routine<> StrikeWhoComes() {
        Contacts inside(Contacts::Again::Yes);
        while (isOpen) {
            for (const auto& enemy : inside.New(Targets::InBall(Position(), radius))) {
                launch->damage = _stat.Damage * GunSystem::instance()->GetFirePower();
                launch->Hit(*enemy, 1, {.from = Position()});
                launch->Hold(*enemy,
                             {.kind = Hold::Slow, .seconds = _stat.SlowDuration, .strength = _stat.SlowRate});
            }
            co_await NextFrame();
        }
    }

    Routine<> Close() {
        co_await Seconds(_stat.ImmortalDuration);
        isOpen = false;
        slowMotion.Set(0.25f);
        Tween::Scale(*_go_Effect_SpaceControl, {}, 2);
        co_await Seconds(1);
        Despawn();
    }

    void OnZombieDead(const ZombieDeadEvent&) {
        if (!isOpen) countDown -= _stat.CountDownReduceOnKill;
    }

    SpaceControlSkillStat _stat;
    float radius = 6;
    Ref<SceneObject> _go_Effect_SpaceControl;
    bool isOpen = false, _doneSkill = false;
    float countDown = 0;
    SlowMotion slowMotion;
};
DESCRIBE(SpaceControlSkill, _stat, radius, _go_Effect_SpaceControl)

}  // namespace Orvale
