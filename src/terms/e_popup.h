#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The short messages that the HUD shows for a shot, a kill, money or a skill. With None the HUD chooses the
// message by the kind of damage.
DESCRIBED_ENUM(ePopup, int, HeadShort10 = 0, HeadShort20, Fatal, MultiKill, MegaKill, SubMoney, ShotOffHat,
               ShotOffShield, ArmShot, LegShot, BodyShot, ForcedDead, SubGold, HeadKill, HeadKillWorldOps,
               MultiKillWorldOps, AddMoney, AddGold, ShotPVP, HeadShotPVP, KillPVP, HeadKillPVP, Excellent,
               Burning = 23, PoseidonRage, FlameDamage, Howl, Survival, Decimator, Mortis, Cybernetik, Virus,
               Commemoration, Aristocrat, PAW, Mystic, Hades, SNSkill, Zeus, Firework, Beer, Boat,
               BabyPumpkin, Ghost, SunShine, Trapper, Christmas, NewYear, Spartan, Bomb, Lava, DeathRose,
               CylopDrone, HunterDrone, Octopus, ChainLink, Exterminatus, Hologram, SummonShadow, Bus,
               Crystal, Whirlpool, Megadolon, Incendiary, Ascended, RisingPhoenix, PhoenixExplose,
               BlasterExplode, CaterpillarDrone, Heatwave, BouncingBetty, RainingArrow, God, NavalMine,
               TrickTreat, VoidCall, ExterminatusPre, TornadoStrike, SnowMan, LuniSolar, Shuriken, RoyalFlush,
               HeartDrop, WhirlingSaw, Spear, HellBeckon, BoucingBubble, WindWall, BloodSeeker, UAVFireScout,
               Fruit, Prism, BrutalBeast, MeteorRain = 93, RockStar, SwordMaster, TempestWrath,
               ExplosiveTouch, AncientCurses, SpaceControl, PlasmaFlare, SweetEmbrace, Devotion,
               YokaiStrength, Slasher, ArcticGlacier, NewYearResolution, ScorchedEarth, ApolloDescent,
               PulseCannon, BurningLove, Thunderstruck, PotOfGold, AtomicStrike, ArcaneDetonation,
               FinalJudgement, ZeroGravity, PlagueChain, FrostNova, GravitonSurge, Necromancer, PoisonIvy,
               HolySanctuary, BioArachnid, BlackPearlEcho, BeerRushRework, DevilIncarnation, Muertos,
               Sandstorm, SummonChief, AncestorSpirit, NewDawn, Telekinesis, DragoonLore, Prisma, FallingStar,
               ChaosRealms, RisingPhoenixRework, ChaosDemonRework, Dreadway, UAVRework, SUGRework, Nightshade,
               SerpentsGaze, VampireRework, SoccerFever, RoyalRoar, PokerRework, Butcher, MechinaryCrash,
               Megalodon, SpookyClown, PumpkinSmash, DustDevil, MonkeyKing, Phosgene, Battlefury, Snowflake,
               Entropic, Selene, Cupid, Prometheus, CosmicRay, InfernosWrath, Porcelain, CyberCube, WarHowl,
               EagleValor, Poseidon, DiscoBang, NinjaWarrior, BitBlast, PurrfectShot, DeadlySaw, Muspelheim,
               MechaConstruct, Asgard, GoldenWind, Pumpider, Anubis, HeatVision, FrostBreath,
               MonstrousStrength, LimitlessPower, None = 184)

}  // namespace Orvale
