#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What kind of damage a hit does. This can be the quality of a shot, such as Headshot, or the skill or the
// ammunition that caused the damage. The tables of skins and the content bundles of skills use these names,
// so they can't be changed. The class of each skill from MeteorRain on has the same name as its value here.
DESCRIBED_ENUM(
    DamageType, int, Normal = 0, Critical = 1, Excellent = 2, Fire = 3, Lightning = 4, Howl = 5,
    WildLotus = 6, Survival = 7, Decimator = 8, Mortis = 9, Cybernetik = 10, Virus = 11, Aristocrat = 12,
    Commemoration = 13, PAW = 14, Mystic = 15, Hades = 16, SNSkill = 17, Zeus = 18, Firework = 19,
    BeerRush = 20, Boat = 21, BabyPumpkin = 22, Ghost = 23, SunShine = 24, Trapper = 25, Deer = 26,
    DeathTimer = 27, Spartan = 28, Bomb = 29, Lava = 30, DeathRose = 31, DeathRoseSaw = 32, Octopus = 33,
    OctopusExplode = 34, ChainLink = 35, ChainLinkExplode = 36, Exterminatus = 37, SummonShadow = 38,
    Bus1 = 39, Bus2 = 40, Headshot = 41, CritHeadshot = 42, Skill = 43, Heal = 44, Crystal = 45,
    WhirlPool = 46, Megadolon = 47, Ascended = 48, Incendiary = 49, BlasterExplode = 50, RisingPhoenix = 51,
    PhoenixExploes = 52, SmokeHorizon = 53, HeatWave = 54, ShoutBonus = 55, BouncingBetty = 56,
    RainingArrow = 57, God = 58, NavalMine = 59, TrickTreat = 60, VoidCall = 61, ExterminatusPre = 62,
    TornadoStrike = 63, SnowMan = 64, LuniSolar = 65, Shuriken = 66, RoyalFlush = 67, HeartDrop = 68,
    WhirlingSaw = 69, AmmoIncendiaryDebuff = 70, AmmoCryoDebuff = 71, AmmoCorrosiveDebuff = 72,
    AmmoElectricDebuff = 73, Spear = 74, HellBeckon = 75, BoucingBubble = 76, WindWall = 77, BloodSeeker = 78,
    UAVFireScout = 79, Fruit = 80, Prism = 81, BrutalBeast = 82, MeteorRain = 83, RockStar = 84,
    SwordMaster = 85, TempestWrath = 86, ExplosiveTouch = 87, AncientCurses = 88, SpaceControl = 89,
    PlasmaFlare = 90, SweetEmbrace = 91, Block = 92, Devotion = 93, YokaiStrength = 94, Slasher = 95,
    ArcticGlacier = 96, NewYearResolution = 97, ScorchedEarth = 98, ApolloDescent = 99, PulseCannon = 100,
    BurningLove = 101, Thunderstruck = 102, PotOfGold = 103, AtomicStrike = 104, ArcaneDetonation = 105,
    FinalJudgement = 106, ZeroGravity = 107, PlagueChain = 108, FrostNova = 109, GravitonSurge = 110,
    Necromancer = 111, PoisonIvy = 112, HolySanctuary = 113, BioArachnid = 114, AmmoDoomDebuff = 115,
    BlackPearlEcho = 116, BeerRushRework = 117, DevilIncarnation = 118, Muertos = 119, Sandstorm = 120,
    SummonChief = 121, AncestorSpirit = 122, NewDawn = 123, Telekinesis = 124, DragoonLore = 125,
    Prisma = 126, FallingStar = 127, ChaosRealms = 128, RisingPhoenixRework = 129, ChaosDemonRework = 130,
    Dreadway = 131, UAVRework = 132, SUGRework = 133, Nightshade = 134, SerpentsGaze = 135,
    VampireRework = 136, SoccerFever = 137, RoyalRoar = 138, PokerRework = 139, Butcher = 140,
    MechinaryCrash = 141, Megalodon = 142, SpookyClown = 143, PumpkinSmash = 144, DustDevil = 145,
    MonkeyKing = 146, Phosgene = 147, Battlefury = 148, Snowflake = 149, Entropic = 150, Selene = 151,
    Cupid = 152, Prometheus = 153, CosmicRay = 154, InfernosWrath = 155, Porcelain = 156, CyberCube = 157,
    WarHowl = 158, EagleValor = 159, Poseidon = 160, DiscoBang = 161, NinjaWarrior = 162, BitBlast = 163,
    PurrfectShot = 164, DeadlySaw = 165, Muspelheim = 166, MechaConstruct = 167, Asgard = 168,
    GoldenWind = 169, Pumpider = 170, Anubis = 171, HeatVision = 172, FrostBreath = 173,
    MonstrousStrength = 174, LimitlessPower = 175)

}  // namespace Orvale
