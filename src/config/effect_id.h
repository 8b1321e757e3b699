#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// Effects and sounds: the rows of ConfigEff that code asks for by name.
DESCRIBED_ENUM(
    EffectID, int, None = 0, ShotGunHitWall = 1, GunHitWall = 2, s_player_low_health01 = 33,
    s_partEx_splash01 = 37, blizzard_shot = 38, fire_explosion = 40, lighting_explosion = 42, Headshot = 72,
    GetGift = 74, Grenades_Explose = 75, GunBulletEmpty = 76, GunEmptyReload = 77, GunHitIron = 78,
    ShotGunHitIron = 79, Spin = 80, ClickOk = 81, ClickNormal = 82, TitTitTit = 84, GunHitGround = 85,
    ShotGunHitGround = 86, BulletFreeHitMetalFar = 203, BulletFreeHitGroundFar = 204,
    BulletFreeHitWallFar = 205, TrollProtected = 216, P_Defeat = 217, P_Winner = 218, WindowBroken = 224,
    GiftReiceve = 233, UpgradeSuccess = 237, BeShoot_Howl_Skill = 251, Gun_Howl_Skill = 252,
    Mystery_Win = 257, Mystery_Win_Big = 258, Mystery_Win_Bigest = 259, HadesLava = 262, Pumpkin_Laught = 263,
    IronBeShootChainSaw = 271, SpearThunder = 275, BombLaser = 277, Lava = 278, BrokenThorIdle = 279,
    BrokenThorFocusFire = 280, BrokenThorOverheated = 281, BrokenThorHit = 282, BrokenThorDead = 283,
    BrokenThorFocusFireLoop = 284, NurseShout = 285, Blaster_ShootNormal = 511, Blaster_ShootXDmg = 512,
    Blaster_ZB_BehitNormal = 513, Blaster_ZB_BehitXDmg = 514, Blaster_XDmgReady = 515,
    Blaster_BulletTravel = 516, SurgeonLoop = 557, s_InBattle_Train = 604, s_InMap = 605, VulcanBehit = 650,
    VulcanZbBehit = 651, VulcanZbBehitDead = 652, VulcanZbBehitDeadBody = 653, VulcanZbBeStone = 654,
    BeeBehit = 700, BeeMissleBeHit = 702, MedalItemClick = 704, ParasiteDeadSound = 712, TechClick = 713,
    PinwheelBigBulletExplode = 720, PinwheelSmallBulletEnvi = 721, PinwheelSmallBulletZombie = 722,
    PinwheelSpiderExplode = 723, N_Back = 1000, N_Buy_Gun = 1001, N_Claim_Quest = 1003, N_Plus_Cash = 1008,
    N_Select_Gun = 1011, N_Select_Skin = 1012, N_Select_Tab_InShop = 1013, N_Select_UpgradeBTN = 1014,
    N_Submit_Yes = 1016, N_Start_Mission = 1018, N_Fire_Mission = 1019, N_Select_Setting = 1020,
    N_Upgrade = 1021, N_LevelUp_Booster = 1022, QueenHowl = 1023, Drop_Down = 1024, Rock_Breaking = 1025,
    s_InBattle_Rocky = 1026, Barrel_Explosion = 1027, Gas_Explosion = 1029, Spinning = 1031, SpinEnd = 1032,
    wormAttack = 1066, deerJump = 1072, deerSpecialAttack = 1074, fishJump2 = 1075, fishJump1 = 1076,
    fishAttack = 1078, JumperUp = 1117, JumperAttack = 1118, JumperAttackAgain = 1119, JumperCharge = 1120,
    spiderAttack = 1132, spiderDrop = 1134, spiderWeb = 1136, DogGrowl = 1139, DogAttackSpecial = 1140,
    DocDrink = 1142, SnailAppear = 1148, SnailRetrieve = 1152, BloodExplode3 = 1173, HumanoidSpit = 1176,
    NurseTentacleAppear = 1181, UI_text_run = 1600, UI_appear = 1601, UI_appear_1 = 1602, UI_Fire = 1603,
    UI_LightWind = 1604, GunHitWood = 3001, GunHitWater = 3002, GunHitLeaf = 3003, hitXray = 3013,
    bulletFly = 3015)

}  // namespace Orvale
