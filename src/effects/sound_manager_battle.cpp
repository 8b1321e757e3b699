// Chooses the sound for each event in a battle. The tables below contain ids; ConfigEff has the clip of each
// id.
#include <algorithm>

#include "config/tables/guns/config_weapon_anim.h"
#include "core/is_one_of.h"
#include "effects/sound_fx_controller.h"
#include "effects/sound_item_component.h"
#include "effects/sound_manager.h"
#include "effects/sound_palette.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/scene/scene.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/effect_paths.h"
#include "guns/gun_controller.h"
#include "guns/gun_loader.h"
#include "player/player_controller.h"
#include "terms/effect_type.h"
#include "terms/equipment_type_new.h"
#include "terms/skill_type.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

namespace {

// Up to seven variants of a sound. Path() takes a random one.
struct Cue {
    std::array<EffectID, 7> ids{};  // unused places contain None
    float volume = 1;
    float delay = 0;  // seconds

    explicit operator bool() const { return ids[0] != EffectID::None; }
    std::string Path() const {
        const auto count = static_cast<int>(std::ranges::find(ids, EffectID::None) - ids.begin());
        return DUtil::GetPathEffByID(ids[count > 1 ? engine::Random::Range(0, count) : 0]);
    }
};

// The sounds of a kind of enemy. An empty cue stands for the usual sound, which all enemies share.
struct EnemyVoice {
    ZombieModel model;
    Cue hit{}, death{}, appear{}, move{}, attack{};
};

// The sounds of a bullet that hits a surface.
struct SurfaceCues {
    EffectType surface;
    Cue atPlace;     // comes from the place of the hit
    EffectID plain;  // without a place
};

namespace cues {

using enum EffectID;
using Model = ZombieModel;

constexpr Cue kBodyHit{{s_zb_inj_01, s_zb_inj_02, s_zb_inj_04}, 0.5f}, kArmHit{{s_zb_inj_01}, 0.5f};
constexpr Cue kLegHit{{s_zb_inj_07, s_zb_inj_05, s_zb_inj_06}, 0.5f};
// Hits on large bodies, and on enemies who carry a parasite.
constexpr Cue kThickHit{{gunHitZb1, gunHitZb2, gunHitZb3, gunHitZb4, gunHitZb5}, 0.5f};
constexpr Cue kDeath{{s_zb_death_01, s_zb_death_02, s_zb_death_03}, 0.75f};
constexpr Cue kLeglessDeath{{s_player_death_01}, 0.75f};  // an enemy's cry, although the id names the player
constexpr Cue kAppear{{s_zb_init_01}};
constexpr Cue kWalk{{zombieWalk1, zombieWalk2, zombieWalk3, zombieWalk4, zombieWalk5}, 0.5f};
constexpr Cue kAttack{
    {s_zb_attack01, s_zb_attack02, s_zb_attack03, s_zb_attack04, s_zb_attack05, s_zb_attack06, s_zb_attack07},
    0.5f};
constexpr Cue kSkate{{femaleSkate}, 0.5f}, kTwoKnives{{ChefSlash2}};
// The doctor transforms during the battle. At level 3 he is a large monster.
constexpr Cue kGrownDoctorWalk{{DocWalk}}, kGrownDoctorAttack{{DocLv3Attack}, 1, 0.1f};
// At level 2 the nurse attacks with tentacles. The sound comes 2.5 seconds after the attack has begun.
constexpr Cue kTentacles{
    {NurseTentacleAttack1, NurseTentacleAttack2, NurseTentacleAttack3, NurseTentacleAttack4}, 1, 2.5f};
constexpr Cue kPlayerHit{
    {s_player_hit01, s_player_hit02, s_player_hit03, s_player_hit04, s_player_hit05, s_player_hit06}};

// Hits on women and their attacks have the usual sounds.
constexpr EnemyVoice Woman(Model model) {
    return {model,
            {},
            {{s_zb_death_04}, 0.75f},
            {{zombieFemaleAppear2, zombieFemaleAppear}},
            {{femaleWalk}, 0.5f}};
}

// clang-format off
constexpr EnemyVoice kVoices[] = {
    // In each row: hit, death, appear, move, attack. In each cue: the variants, the volume, the delay. Some
    // enemies use one sound for several occasions, or the sound of something else.
    {Model::ParasiteNew, {{leechBehit}, 0.75f}, {{ParasiteDeath}}, {}, {{ParasiteMove}, 0.5f}, {{ParasiteSpitVenom}, 0.5f}},
    {Model::Hedgehog, {{hedgehogDead}, 0.5f}, {{hedgehogDead}}, {}, {{hedgehogMove}}, {{hedgehogAttack}}},
    {Model::Dog, {{s_zb_inj_03}, 0.5f}, {{dogDeath}}, {{dogAppear}, 0.5f}, {{dogRun}}, {{dogAttack}}},
    {Model::Desmodus, {{Bat_Behit}, 0.75f}, {{Bat_Death}, 0.75f}, {{Bat_Appear}}, {{batFly}}, {{Bat_Attack}}},
    {Model::Crocodile, {{CrocBehit}}, {{CrocDeath}}, {{CrocAppear}}, {{CrocWalk}, 0.75f}, {{CrocAttack}}},
    {Model::Toad, {}, {{toadDeath}, 0.75f}, {{toadAppear}, 0.5f}, {{toadAppear}, 0.75f}, {{toadAttack}}},
    {.model = Model::Scientist, .appear = {{scientistAppear}, 0.5f}},
    Woman(Model::NormalFemale),
    Woman(Model::Nurse_New),
    {.model = Model::Spitter, .attack = {{VenomAttack}}},
    {Model::Leech, {{leechBehit}}, {{leechDead}}, {{leechBehit}}, {{leechMove}}, {{leechAttack}}},
    {Model::Spider, {{spiderBehit}}, {{spiderDead}}, {{spiderAppear}}, {{spiderwalk}}},
    {Model::Brute, kThickHit, {{BruteDead}}, {{BruteAppear}}, {{BruteAppear}, 0.75f}, {{BruteAttack}}},
    {Model::Bat, {{Bat_Behit}, 0.75f}, {{BatNew_Death}, 0.75f}, {{BatNew_Appear}}, {{batFly}}, {{BatNew_Attack}}},
    {.model = Model::Piranhas, .death = {{fishDead}, 0.75f}},
    {Model::Deer, {{deerBehit}}, {{dearDead}}, {}, {}, {{deerSpecialAttack}}},
    {Model::Snail, {{wormBehit}}, {{SnailDeath}}, {}, {{SnailMoving}}, {{SnailAttack}, 1, 1.25f}},
    {Model::Worm, {{wormBehit}}, {{wormDead}}, {{wormAttack}}, {{blizzard_shot}}},
    {Model::Jumper, {{JumperBehit}}, {{JumperDeath}}, {{JumperAppear}}},
    {Model::JumperElite, {{JumperBehit}}, {{JumperDeath}}, {{JumperAppear}}},
    {Model::Raven, {{ravenBehit}}, {{ravenDeath}}, {{ravenAppear}}, {{ravenFly}}},
    {.model = Model::Doctor, .move = {{zombieWalk4}}, .attack = {{s_zb_attack02}, 0.5f}},
    {Model::Beetle, {}, {{ParasiteDeadSound}}, {}, {{BeetleMoving}, 0.3f}, {{ParasiteDeadSound}}},
    {Model::Gecko, {{ChameleonBeHit}, 0.5f}, {{ChameleonBeHit}}, {{ChameleonAppear}}, {{ChameleonMove}, 0.5f}, {{ChameleonAttack}}},
    {Model::Shark, {}, {}, {{sharkJump}}, {{sharkMove}}, {{sharkAttack}}},
    {.model = Model::TwoHeads, .hit = kBodyHit, .attack = {{TwoHeadAttack1, TwoHeadAttack2, TwoHeadAttack3}, 0.5f, 0.5f}},
};
// clang-format on
constexpr Model kSilentWhenHit[] = {Model::RipperNormal, Model::RipperElite, Model::RipperBoss,
                                    Model::RipperBoss2023};

// The sounds of attacks with a weapon in the right hand (`R_`). If an enemy carries several of these weapons,
// the first one in this table counts.
constexpr std::pair<EquipmentTypeNew, Cue> kWeapons[] = {
    {EquipmentTypeNew::R_Knife, {{ChefSlash1}}},
    {EquipmentTypeNew::R_Suitcase, {{suitcaseHit}, 0.5f}},
    {EquipmentTypeNew::R_Taser, {{LaserShoot}, 0.5f}},
    {EquipmentTypeNew::R_TrafficSign, {{metalAttack}, 0.5f, 0.2f}},
};

constexpr SurfaceCues kSurfaces[] = {
    {EffectType::Wall, {{bulletHitWall1, bulletHitWall2}, 0.5f, 0.01f}, s_BulletFreeHitWall},
    {EffectType::Ground, {{bulletHitGround1, bulletHitGround2}, 2, 0.01f}, s_BulletFreeHitGround},
    {EffectType::Sand, {{bulletHitGround1, bulletHitGround2}, 2, 0.01f}, s_BulletFreeHitGround},
    {EffectType::Iron, {{BulletHitMetal1, BulletHitMetal2, BulletHitMetal3}, 1, 0.01f}, s_BulletFreeHitIron},
    {EffectType::Wood, {{BulletHitWood1, BulletHitWood2}, 0.25f, 0.01f}, BulletHitWood1},
    {EffectType::Water, {{BulletHitWater1, BulletHitWater2}, 2, 0.1f}, BulletHitWater1},
    {EffectType::Leaf, {{BulletHitLeaf1, BulletHitLeaf2, BulletHitLeaf3}, 0.5f, 0.01f}, BulletHitLeaf1},
};

}  // namespace cues

// The sound that this kind of enemy has for an occasion, such as &EnemyVoice::death, or else `usual`.
Cue OwnCue(ZombieModel model, Cue EnemyVoice::*occasion, const Cue& usual) {
    const auto* voice = std::ranges::find(cues::kVoices, model, &EnemyVoice::model);
    const bool hasOwn = voice != std::end(cues::kVoices) && voice->*occasion;
    return hasOwn ? voice->*occasion : usual;
}

// Some enemies transform during the battle. Their level tells which form they have reached, from 1 on.
bool IsAtLevel(ZombieBase& zombie, int level) {
    const auto transforming = engine::Ref(&zombie).As<ZombieNormalNew>();
    return transforming && transforming->LevelState == level;
}

bool IsGrownDoctor(ZombieBase& zombie, ZombieModel model) {
    constexpr int kGrownLevel = 3;
    return model == ZombieModel::Doctor && IsAtLevel(zombie, kGrownLevel);
}

// A hit on the head has no sound here, unless this kind of enemy has the same sound for all hits.
Cue HitCue(ZombieBase& zombie, ZombieModel model, ZombiePart part) {
    using enum ZombiePart;
    if (IsGrownDoctor(zombie, model) || zombie.hasParasite()) return cues::kThickHit;
    if (IsOneOf(model, cues::kSilentWhenHit)) return {};
    Cue byPart;
    if (IsOneOf(part, {BodyUpper, BodyBelow})) byPart = cues::kBodyHit;
    if (IsOneOf(part, {LeftArmUpper, LeftArmBelow, RightArmUpper, RightArmBelow})) byPart = cues::kArmHit;
    if (IsOneOf(part, {LeftLegUpper, LeftLegBelow, RightLegUpper, RightLegBelow})) byPart = cues::kLegHit;
    return OwnCue(model, &EnemyVoice::hit, byPart);
}

Cue MoveCue(ZombieBase& zombie, ZombieModel model) {
    if (IsGrownDoctor(zombie, model)) return cues::kGrownDoctorWalk;
    const bool isWoman = model == ZombieModel::NormalFemale || model == ZombieModel::Nurse_New;
    if (isWoman && zombie.Equipped(EquipmentTypeNew::SkatingShoes)) return cues::kSkate;
    return OwnCue(model, &EnemyVoice::move, cues::kWalk);
}

Cue AttackCue(ZombieBase& zombie, ZombieModel model) {
    constexpr int kTentacleLevel = 2;
    if (IsGrownDoctor(zombie, model)) return cues::kGrownDoctorAttack;
    if (model == ZombieModel::Nurse_New && IsAtLevel(zombie, kTentacleLevel)) return cues::kTentacles;
    if (const Cue own = OwnCue(model, &EnemyVoice::attack, /*usual=*/{})) return own;
    if (zombie.Equipped(EquipmentTypeNew::R_Knife) && zombie.Equipped(EquipmentTypeNew::L_Knife))
        return cues::kTwoKnives;
    for (const auto& [weapon, cue] : cues::kWeapons)
        if (zombie.Equipped(weapon)) return cue;
    return cues::kAttack;
}

// A random change of the pitch, from -0.1 to 0.3, so that two enemies of a kind sound different.
float VoicePitch() { return engine::Random::Range(-1.0f, 3.0f) / 10; }

void Utter(SoundManager& sounds, const Cue& cue, engine::SceneObject& zombie) {
    if (!cue) return;
    const std::string path = cue.Path();  // has to come before VoicePitch: both take random numbers
    sounds.PlayAudio3D(path, cue.delay, cue.volume, VoicePitch(), zombie, /*attach=*/false, /*loop=*/false);
}

void Attach(engine::SoundSource& loop, engine::SceneObject& zombie) {
    loop.Object().SetParent(&zombie);
    loop.SetPosition(zombie.Position());
}

// Whether a pause silences this sound without PauseAllZombieMoveSound. The noises of the place have a
// component for that, and a SoundPalette stops by itself when the time stands still.
bool HasOwnSwitch(const engine::SoundSource& source) {
    return source.Get<SoundItemComponent>() || source.Get<SoundFxController>() ||
           source.Object().GetAbove<SoundPalette>();
}

bool IsLoaded(const GunController* gun) { return gun && gun->gunLoader; }

// The path of one of the gun's sounds, such as &GunConfigRecord::soundShoot. It is empty if the gun has none.
std::string GunSound(const GunController* gun, int GunConfigRecord::*sound) {
    return IsLoaded(gun) ? DUtil::GetPathEffByID(EffectID{gun->gunLoader->configAnim->*sound}) : "";
}

}  // namespace

// ---- Guns, abilities and the player

void SoundManager::GunShootStart(const GunController* gun) {
    PlayAudio2D(GunSound(gun, &GunConfigRecord::soundShootStart));
}

void SoundManager::GunShootEnd(const GunController* gun) {
    PlayAudio2D(GunSound(gun, &GunConfigRecord::soundShootEnd));
}

// A double of the player, such as the hologram, shoots more quietly than the player himself. "XDmg" is a
// charged bolt of the Blaster.
void SoundManager::GunShoot(const GunController* gun) {
    if (!IsLoaded(gun)) return;
    const bool isMain = gun->playerController->IsMain();
    const float volume = isMain ? 1 : 0.4f;
    if (isMain && gun->IsBlasterGun())
        PlayAudio2D(gun->BlasterXdmgStatus() ? EffectID::Blaster_ShootXDmg : EffectID::Blaster_ShootNormal);
    else
        PlayAudio2D(GunSound(gun, &GunConfigRecord::soundShoot), /*delay=*/0, volume);
}

void SoundManager::GunBulletEmpty(const GunController* gun) {
    if (IsLoaded(gun)) PlayAudio2D(EffectID::GunBulletEmpty);
}

void SoundManager::GunEmptyReload(const GunController* gun) {
    if (IsLoaded(gun)) PlayAudio2D(EffectID::GunEmptyReload);
}

SoundManager::Source SoundManager::GunReload(const GunController* gun) {
    return PlayAudio2DHaveControl(GunSound(gun, &GunConfigRecord::soundReload), /*isControl=*/false,
                                  /*autoPlay=*/false);
}

SoundManager::Source SoundManager::GunLoad(const GunController* gun) {
    return PlayAudio2DHaveControl(GunSound(gun, &GunConfigRecord::soundLoad), /*isControl=*/false,
                                  /*autoPlay=*/false);
}

void SoundManager::SkillShot(Skill_Type type) {
    if (type == Skill_Type::Fire) PlayAudio2D(EffectID::fire_shot);
    if (type == Skill_Type::Ice) PlayAudio2D(EffectID::blizzard_shot);
}

void SoundManager::SkillHit(Skill_Type type) {
    if (type == Skill_Type::Fire) PlayAudio2D(EffectID::fire_explosion);
    if (type == Skill_Type::Ice) PlayAudio2D(EffectID::blizzard_explosion);
}

void SoundManager::PlayerBehit() { PlayAudio2D(cues::kPlayerHit.Path()); }

// The HUD calls this again and again while the player's health is low. A heartbeat begins only when the last
// one is over.
void SoundManager::UpdateSoundHPPlayer(float) {
    const float now = engine::Time::UnscaledNow();
    if (now <= timeRecheck) return;
    const float length = PlayAudio2D(EffectID::s_player_low_health01);
    timeRecheck = now + length;
}

void SoundManager::PlayHeadShotSound() {
    if (!AreEffectsOn()) return;
    if (!hsAuSourceSound)
        hsAuSourceSound = Prepare2D(DUtil::GetPathEffByID(EffectID::Headshot), /*isControl=*/true);
    if (!hsAuSourceSound || hsAuSourceSound->IsPlaying()) return;
    hsAuSourceSound->SetVolume(0.75f);
    hsAuSourceSound->PlayAfter(0.1f);  // seconds
}

// ---- Enemies

void SoundManager::ZombieAppear(ZombieModel model, engine::SceneObject& zombie) {
    Utter(*this, OwnCue(model, &EnemyVoice::appear, cues::kAppear), zombie);
}

void SoundManager::ZombieBeHit(ZombiePartDetectOnHit* detector, ZombieModel model) {
    if (!detector) return;
    if (const auto zombie = detector->zombieBase())
        Utter(*this, HitCue(*zombie, model, detector->part), zombie->Object());
}

void SoundManager::ZombieAttack(ZombieBase& zombie, ZombieModel model) {
    Utter(*this, AttackCue(zombie, model), zombie.Object());
}

void SoundManager::ZombieDead(bool isStand, ZombiePart, bool isBrokenThor, ZombieModel model,
                              engine::SceneObject* zombie) {
    if (isBrokenThor)
        PlayAudio2D(EffectID::BrokenThorDead);
    else if (zombie)
        Utter(*this, OwnCue(model, &EnemyVoice::death, isStand ? cues::kDeath : cues::kLeglessDeath),
              *zombie);
}

void SoundManager::ZombieExplosivePart(ZombiePart) { PlayAudio2D(EffectID::s_partEx_splash01); }

// Starts the sound of an enemy's steps, a loop that lasts until ZombieStopMove. An enemy keeps his source for
// the next time.
void SoundManager::ZombieBeginMove(ZombieBase& zombie, ZombieModel model) {
    if (GameHub::instance() && GameHub::instance()->IsGameEnd()) return;  // the result screen is open
    std::erase_if(dicZombieBaseAudioSourceLoop,
                  [](const auto& entry) { return !entry.first || !entry.second; });
    const float addPitch = VoicePitch();
    const auto known = dicZombieBaseAudioSourceLoop.find(&zombie);
    if (known != dicZombieBaseAudioSourceLoop.end()) {
        engine::SoundSource& loop = *known->second;
        if (!AreEffectsOn()) return;
        Attach(loop, zombie.Object());
        loop.SetPitch(1 + addPitch);
        loop.SetLooping(true);  // another sound with the same clip may have used this source without a loop
        if (!loop.IsPlaying()) loop.Play();
        return;
    }
    const Cue cue = MoveCue(zombie, model);
    const Source loop = PlayAudio3D(cue.Path(), /*delay=*/0, cue.volume, addPitch, zombie.Object(),
                                    /*attach=*/true, /*loop=*/true);
    // The source may have played the steps of another enemy before. That enemy must not stop it any more.
    std::erase_if(dicZombieBaseAudioSourceLoop, [&](const auto& entry) { return entry.second == loop; });
    dicZombieBaseAudioSourceLoop[&zombie] = loop;
}

void SoundManager::ZombieStopMove(const ZombieBase& zombie) {
    const auto loop = dicZombieBaseAudioSourceLoop.find(&zombie);
    if (loop == dicZombieBaseAudioSourceLoop.end() || !loop->second) return;
    loop->second->Pause();
    std::erase(audioSourcesPaused, loop->second);
    // All sources of a clip are on one object, which may have followed the enemy who stops. If others still
    // walk with this clip, the object has to move to one of them.
    const auto goesOn = [this](const Source& steps) {
        return steps && (steps->IsPlaying() || Orvale::IsOneOf(steps, audioSourcesPaused));
    };
    for (const auto& [other, steps] : dicZombieBaseAudioSourceLoop)
        if (other && goesOn(steps) && &steps->Object() == &loop->second->Object())
            return Attach(*steps, other->Object());
    // The source leaves the enemy's body. Otherwise, the steps would start by themselves when the pool of
    // enemies uses the body again.
    loop->second->Object().SetParent(&Object());
}

void SoundManager::RemoveLoopSoundZombie(const ZombieBase& zombie) {
    dicZombieBaseAudioSourceLoop.erase(&zombie);
}

// Pauses all loops of the battle, not only steps: also those of tools, drones and skills. Loops that are
// silent now, such as the steps of enemies who stand still, must not start at the end of the pause, so they
// stay out of the list. A second call adds to the list of the first.
void SoundManager::PauseAllZombieMoveSound() {
    std::erase(audioSourcesPaused, nullptr);
    for (const Source& loop : engine::FindAll<engine::SoundSource>()) {
        const bool isHeard = loop->IsLooping() && loop->IsPlaying();
        if (!isHeard || loop == bgAuSourceSound || HasOwnSwitch(*loop)) continue;
        loop->Pause();
        audioSourcesPaused.push_back(loop);
    }
}

void SoundManager::ResumeAllZombieMoveSound() {
    for (const Source& loop : std::exchange(audioSourcesPaused, {}))
        if (loop) loop->Resume();
}

// ---- What bullets strike

void SoundManager::BulletFreeHit(EffectType surface) {
    constexpr float kDelay = 0.05f;  // seconds
    for (const SurfaceCues& known : cues::kSurfaces)
        if (known.surface == surface) PlayAudio2D(known.plain, kDelay);
}

void SoundManager::BulletFreeHit(EffectType surface, engine::Vec3 pos) {
    for (const SurfaceCues& known : cues::kSurfaces) {
        if (known.surface != surface) continue;
        const Cue& cue = known.atPlace;
        const std::string path = cue.Path();
        PlayAudio3DAtPos(path, cue.delay, cue.volume, engine::Random::Range(-1.0f, 1.0f) / 10, pos);
    }
}

void SoundManager::WindowBroken() {
    const std::string path = DUtil::GetPathEffByID(EffectID::WindowBroken);
    CDebug::Log("play sound: " + path);
    PlayAudio2D(path);
}

}  // namespace Orvale
