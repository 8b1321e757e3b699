#pragma once

#include "engine/animation/parameter.h"

namespace Orvale {

// The names of the parameters and states in the animation controllers of enemies. Code sets the parameters,
// and the controllers choose the clips by them. A controller only declares the parameters that it uses.
struct DAnimParam {
    // ---- Parameters for bosses and the classic kinds (`src/zombies/classic`)
    static constexpr engine::NameHash StartTrigger{"Start"}, AppearTrigger{"Appear"}, WalkTrigger{"Walk"},
        RunTrigger{"Run"}, JumpTrigger{"Jump"}, DeadTrigger{"Dead"}, IdleTrigger{"Idle"},
        BehitTrigger{"Behit"}, AngryTrigger{"Angry"}, HowlTrigger{"Howl"}, Attack{"Attack"},
        AttackTypeParam{"AttackType"}, AppearTypeParam{"AppearType"}, BeHitTypeParam{"HitType"},
        DeadTypeParam{"DeadType"}, MoveParam{"Move"}, StandParam{"Stand"}, SpeedParam{"Speed"},
        DeadParam{"IsDead"}, WanderParam{"Wander"}, CancelTrigger{"Cancel"},
        RecoveryDoneTrigger{"RecoveryDone"}, StunDoneTrigger{"StunDone"}, PrepareDoneTrigger{"PrepareDone"},
        BubbleTrigger{"Bubble"};

    // ---- Parameters for the newer kinds (`ZombieNormalNew`). IsSaw tells that the player sees the enemy.
    static constexpr engine::NameHash IsImmediateStart{"IsImmediateStart"}, Appear{"Appear"},
        AppearType{"AppearType"}, EquipmentState{"EquipmentState"}, BodyState{"BodyState"},
        LevelState{"LevelState"}, IdleType{"IdleType"}, MoveSuperType{"MoveSuperType"}, MoveType{"MoveType"},
        AnimMoveMultiplier{"AnimMoveMultiplier"}, AttackType{"AttackType"}, BehitSkillType{"BehitSkillType"},
        BehitSpeed{"BehitSpeed"}, BehitOffset{"BehitOffset"}, BehitType{"BehitType"}, IsCanMove{"IsCanMove"},
        IsDead{"IsDead"}, LostLeg{"LostLeg"}, IsBehitSkill{"IsBehitSkill"},
        IsLockBehitSkill{"IsLockBehitSkill"}, IsBehit{"IsBehit"}, IsLockBehit{"IsLockBehit"},
        IsTargetReached{"IsTargetReached"}, IsCanAttack{"IsCanAttack"},
        AttackObjectInteraction{"AttackObjectInteraction"}, AnimFallingSpeed{"AnimFallingSpeed"},
        Jump{"Jump"}, WallJump{"WallJump"}, WallJumpType{"WallJumpType"}, InBlockStep{"InBlockStep"},
        IsLock{"IsLock"}, LoadingType{"LoadingType"}, IsOnNavMesh{"IsOnNavMesh"},
        CheckNavMesh{"CheckNavMesh"}, IsInSpecialAttack{"IsInSpecialAttack"},
        HaveSpecialAttack{"HaveSpecialAttack"}, IsDropEquipment{"IsDropEquipment"}, DropType{"DropType"},
        FirstAttack{"FirstAttack"}, IsAiming{"IsAiming"}, AnimAimingMultiplier{"AnimAimingMultiplier"},
        IsAttackLoop{"IsAttackLoop"}, IsAttacking{"IsAttacking"}, HaveWayPoint{"HaveWayPoint"},
        JumpSpeed{"JumpSpeed"}, AttackAgainSpeed{"AttackAgainSpeed"}, IsMoveToArea{"IsMoveToArea"},
        AlreadyLockatTarget{"AlreadyLockatTarget"}, RotateType{"RotateType"}, InAngry{"InAngry"},
        HaveAngry{"HaveAngry"}, ReadyForAppear{"ReadyForAppear"}, BrokenCeilingType{"BrokenCeilingType"},
        IsSaw{"IsSaw"}, IsDrink{"IsDrink"}, IsHanging{"IsHanging"}, IsCall{"IsCall"},
        MoveSpeedChange{"MoveSpeedChange"}, IsCanRevive{"IsCanRevive"}, Revive{"Revive"},
        StandUpFace{"StandUpFace"}, TakeOutBottle{"TakeOutBottle"}, CreateHead{"CreateHead"},
        HeadType{"HeadType"}, Start{"Start"}, BreakHead{"BreakHead"}, Parasite{"Parasite"},
        ParasiteSpeed{"ParasiteSpeed"}, Parasitic{"Parasitic"}, HasParasiticTarget{"HasParasiticTarget"},
        Throw{"Throw"}, BulletType{"BulletType"}, AnimType{"AnimType"};

    // ---- States, and transitions between two states
    static constexpr std::string_view Shoot = "Shoot", Idle = "Idle", Move = "Walk", Dead = "Dead",
                                      Behit = "Behit", Wander = "Wander", IdleToWalk = "Idle -> Walk",
                                      WalkToAttackFar = "Walk -> AttackFar",
                                      IdleToAttackFar = "Idle -> AttackFar";
};

}  // namespace Orvale
