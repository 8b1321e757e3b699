#include "zombies/bosses/boss_frame.h"

#include <algorithm>

#include "battle/film/fall_film.h"
#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/enemies/config_boss_action.h"
#include "core/is_one_of.h"
#include "effects/beams/lightting_effect.h"
#include "effects/effect_pool_manager.h"
#include "effects/scenery/sc_ef_load_ef_01.h"
#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/physics/physics.h"
#include "engine/render/solids.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "terms/effect_id.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/bosses/boss_string.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

void BossFrame::Join(ZombieBase& boss) {
    auto& bosses = GameHub::instance()->listBosses;
    if (!IsOneOf(engine::Ref(&boss), bosses)) bosses.push_back(&boss);
}

// ToggleDead hides and shows the player's controls. Nobody has to be dead for it.
void BossFrame::Watch(ZombieBase& boss) {
    engine::SceneObject& head = boss.headPart ? boss.headPart->Object() : boss.Object();
    MainUIEvent::Current()->ToggleDead(/*on=*/true, /*hidePlayer=*/true, /*target=*/&head);
}

void BossFrame::BeginFight() {
    MainUIEvent::Current()->ToggleDead(/*on=*/false);
    if (GameHub::instance()->missiontype() == MissionType::RaidBoss_QZ2)
        RaidBossManager_QZ2::instance()->startCountDown = true;
}

// All bosses share this shake of the view and this sound, although they have the names of single bosses.
void BossFrame::Tread(ZombieBase& boss, float delay) {
    engine::Timer::After(
        delay,
        [] {
            GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::ButcherRun);
            SoundManager::instance()->PlayAudio2D(EffectID::TrollStep);
        },
        &boss);
}

void BossFrame::SoundBlow() { SoundManager::instance()->PlayAudio2D(EffectID::TrollAttackFinish); }

void BossFrame::Fall(ZombieBase& boss, const BossEnd& end) {
    if (RaidBossController::IsInBattle() && !GameHub::instance()->IsWin() && boss.LastShotPlayer)
        RaidbossPlayerInfo::Of(boss.LastShotPlayer->id).killBoss = true;
    GameHub::instance()->player->CameraBossDead();
    const bool isWinComing = end.result >= 0;
    if (const auto film = FallFilm::Current()) film->BossFalls(boss, isWinComing);
    if (const auto effects = boss.Get<SC_EF_LoadEF_01>()) effects->batAanim = true;  // plays them
    boss.SetAnimationSpeed(1);
    if (end.blast >= 0) boss.StartRoutine(boss.PlayBoomEffect(end.blast));
    if (end.removal >= 0) boss.DespawnAfter(end.removal);
    if (!isWinComing) return;
    // The timer belongs to the battle, because the boss's body may be gone by then.
    engine::Timer::After(
        end.result,
        [] {
            if (ZombieBase::IsInBattle()) Gameplay::instance()->DoWin();
        },
        Gameplay::instance().Get());
}

bool BossFrame::IsEscortLeft() {
    return std::ranges::any_of(ZombiePoolManager::Instance()->ZombiesActive(),
                               [](const auto& enemy) { return enemy->IsLiving() && !enemy->isDead(); });
}

bool BossFrame::MayEnter(const ZombieBase& boss, ZombieState state) {
    return !boss.isDeadAlready || state == ZombieState::Dead;
}

float BossFrame::HealthShare(ZombieBase& boss) {
    return boss.IsRaidBoss_QZ2() ? RaidBossManager_QZ2::instance()->RaidbossRatio()
                                 : static_cast<float>(boss.CurTotalHP() / boss.totalHP);
}

bool BossFrame::StrikeWithLightning(const std::string& bolt, int count, engine::Vec3 from, engine::Vec3 to) {
    const auto hit = engine::Physics::Raycast(from, to - from, Distance(from, to),
                                              engine::LayerMask::Of(DLayer::DynamicObject));
    const int boltCount = hit ? 1 : count;
    for (int i = 0; i < boltCount; ++i)
        EffectPoolManager::instance()
            ->SpawnEffAt(bolt, from)
            ->Get<LighttingEffect>()
            ->StartAction(from, hit ? hit->point : to, /*haveCore=*/true, /*isFromBoss=*/true);
    return !hit;
}

engine::Ref<ZombiePartDetectOnHit> BossFrame::OpenPartInLine(ZombieBase& boss, engine::Vec3 from,
                                                             engine::Vec3 to, float radius) {
    engine::Ref<ZombiePartDetectOnHit> nearest;
    float best = engine::kInfinity;
    const std::vector<ZombiePart> open = boss.GetWeakpointParts();
    // Several entries may stand for the same ZombiePart, for example a wing and its tip.
    for (const auto& part : boss.listParts) {
        engine::Vec3 met;
        if (!part || !IsOneOf(part->part, open) ||
            !part->fastCollider->IsCylindricalIntersect(from, to, radius, met) || Distance(from, met) >= best)
            continue;
        best = Distance(from, met);
        nearest = part;
    }
    return nearest;
}

// CheckBodyShot prefers `SpecialPart` to all other parts. An open head needs no preference, because
// CheckHeadShot looks at the head first.
bool BossFrame::CheckOpenPart(ZombieBase& boss, ZombieBase::BulletLine& line) {
    boss.SpecialPart = OpenPartInLine(boss, line.fromPoint, line.toPoint, line.radius);
    const bool hitsOpenBody = boss.SpecialPart && boss.SpecialPart != boss.headPart;
    return hitsOpenBody ? boss.CheckBodyShot(line) : boss.ZombieBase::CheckHeadShot(line);
}

void BossFrame::KeepPace(ZombieBase& boss, engine::Animator& animator) {
    boss.OnSpeedChanged.Add([&] { animator.SetSpeed(boss.moveSpeed / boss.originalSpeed); });
}

const BossActionRecord* BossFrame::NumbersOf(const ZombieBase& boss, int action) {
    const int kind = engine::Index(boss.ZOMBIE_TYPE());
    const int level = BossStringValue(boss.ZOMBIE_TYPE(), BossStr::SubBossId);
    const BossActionRecord* const found =
        ConfigManager::instance()->ConfigBossAction()->GetRecord(kind, level, action);
    if (!found)
        engine::log::Error(
            engine::Format("boss {0} has no numbers for action {1} at level {2}", kind, action, level));
    return found;
}

// A boss who is hidden after his death leaves a copy of his body for the film at the end of the battle.
void BossFrame::SetVisible(ZombieBase& boss, bool isVisible) {
    if (const auto film = FallFilm::Current(); film && !isVisible) film->KeepBody(boss);
    for (const auto& solids : boss.Object().GetAllBelow<engine::Solids>()) solids->SetEnabled(isVisible);
}

}  // namespace Orvale
