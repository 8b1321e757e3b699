#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/singleton_mono.h"
#include "engine/audio/sound_source.h"
#include "engine/core/tween.h"

namespace engine {
class Button;
}

namespace Orvale {

class GunController;
class ZombieBase;
class ZombiePartDetectOnHit;
struct GunConfigRecord;
enum class EffectID : int;
enum class EffectType : int;
enum class Skill_Type : int;
enum class ZombieModel : int;
enum class ZombiePart : int;

// Plays the game's music and sounds, unless the player has switched them off. Callers name a sound by the
// path of its clip, or by its id in ConfigEff. An unknown sound is silent and no error. Each sound has up to
// five sources, which play in turn.
class SoundManager : public SingletonMono<SoundManager> {
    DESCRIBED(SingletonMono)
public:
    using Clip = engine::Ref<engine::SoundClip>;
    using Source = engine::Ref<engine::SoundSource>;

    static bool AreEffectsOn();  // the player's switch for sound effects; true while the game is starting

    // ---- Sounds without a place in the world ("2D"), equally loud everywhere. They start after `delay`
    // seconds. `addPitch` changes the pitch: 0.1 makes the sound a tenth higher. With `mute`, the sound can't
    // be heard. The result is the length of the clip in seconds, or 0 if nothing has started.
    float PlayAudio2D(const std::string& filename, float delay = 0, float volume = 1, float addPitch = 0,
                      bool mute = false);
    float PlayAudio2D(EffectID id, float delay = 0);
    // Does nothing if the clip's next source is still playing.
    float PlayAudio2D(const Clip& clip, float delay, float volume, float addPitch);
    // Plays the clip in addition to whatever the next source of `filename` is playing.
    void PlayAudio2D(const Clip& clip, const std::string& filename, float volume);
    // These return the source, so that the caller can change or stop the sound. With `isControl` the source
    // leaves its pool and belongs to the caller. Otherwise another sound may use it later.
    Source PlayAudio2DHaveControl(const std::string& filename, bool isControl, bool autoPlay = true);
    // Does nothing if the player has switched music off. The caller has to put the source into MusicGroup, or
    // the switch for sound effects would silence the music.
    Source PlayBGMusic2DHaveControl(const std::string& filename, bool isControl);
    void CacheAudio2D(const std::string& filename);  // loads the sound by playing it once without volume
    void StopAudio2D(const std::string& filename);
    void StopAllAudio2D();  // also stops the sounds that come from a place

    // ---- Sounds that come from a place in the world ("3D"). If a clip plays several times at once, all of
    // these sounds move to the place of the last one. With `attach` the sound moves together with `parent`.
    Source PlayAudio3DAtPos(const std::string& filename, float delay, float volume, float addPitch,
                            engine::Vec3 pos);
    Source PlayAudio3D(const std::string& filename, float delay, float volume, float addPitch,
                       engine::SceneObject& parent, bool attach, bool loop);

    // ---- Music
    void SetEnableSoundBG();  // plays the music of this scene, or none if the player has switched music off
    engine::Routine<> DelaySetEnableSoundBG();           // calls SetEnableSoundBG in the next frame
    void PlayBackSound();                                // plays the music of this scene and fades it in
    void SetBackSoundVolume(float volume);               // fades to this volume within two seconds
    void SetBackSoundVolume(float volume, float delay);  // begins to fade after `delay` seconds
    void StopSoundBack();                                // sets the volume to 0 at once
    void PauseSoundBack();                               // stops the music until PlayBackSound is called

    // ---- Long loops in the slots 0 to 2. PlayLoopSound does nothing while the slot is playing, even if the
    // slot plays another clip.
    void PlayLoopSound(int slot, EffectID id);
    void PlayLoopSound(int slot, const std::string& filename);
    void PlayLoopSound(int slot, const Clip& audioClip);
    void PauseLoopSound(int slot);
    void ResumeLoopSound(int slot);
    void StopLoopSound(int slot);

    // ---- All sounds at once, except the music, the loops in slots and sources that belong to a caller
    void UpdateAudioScaleTime();  // lowers the pitch of all these sounds in slow motion
    void MuteAllSound();          // sounds that start later can be heard
    void UnmuteAllSound();
    void SaveAudioConfig();  // not used
    void ResetAudio();       // not used

    // ---- Clips and sources. `gunSoundName` is the gun whose bundle contains the clip. In contrast to
    // GetFreeAudioClip, GetCacheAudioClip doesn't find the sounds in the bundles of enemies.
    Clip GetFreeAudioClip(const std::string& name, const std::string& gunSoundName = {});
    Clip GetCacheAudioClip(const std::string& name, const std::string& gunSoundName = {});
    // Remembers the clip under this name, unless the name has a clip already.
    void SetFreeAudioClip(const std::string& name, const Clip& clip);
    // The source whose turn it is. In spite of the name, this source can still be playing.
    engine::SoundSource& GetFreeAudioSource(const std::string& nameAu);
    // All sources of this sound, or null if the sound was never played.
    const std::vector<Source>* GetCacheAudioSource(const std::string& nameAu) const;
    void InitAllResource();                                            // loads all sounds of ConfigEff
    void InitEff(const std::string& path) { GetFreeAudioClip(path); }  // loads this sound
    void InitSoundGunAtLoad(const GunConfigRecord& configAnim);        // loads the sounds of this gun

    // ---- Guns, abilities and the player
    void GunShootStart(const GunController* gun);
    void GunShoot(const GunController* gun);
    void GunShootEnd(const GunController* gun);
    void GunBulletEmpty(const GunController* gun);  // the player pulls the trigger without any ammunition
    void GunEmptyReload(const GunController* gun);  // the player reloads without any ammunition
    // These two functions only return a source with the clip. The gun plays the clip itself.
    Source GunReload(const GunController* gun);
    Source GunLoad(const GunController* gun);  // the player changes to this gun
    // The shot of an ability, and its blast. Only fire and ice have sounds here.
    void SkillShot(Skill_Type type);
    void SkillHit(Skill_Type type);
    void PlayerBehit();                       // an enemy hits the player
    void UpdateSoundHPPlayer(float percent);  // the heartbeat of low health; `percent` is ignored
    void PlayHeadShotSound();

    // ---- Enemies and what bullets strike. `model` is the kind of enemy, which chooses the sound.
    void ZombieAppear(ZombieModel model, engine::SceneObject& zombie);
    // `detector` is the part of his body that was hit. Without a part there is no sound.
    void ZombieBeHit(ZombiePartDetectOnHit* detector, ZombieModel model);
    void ZombieAttack(ZombieBase& zombie, ZombieModel model);
    // `isStand` tells whether the enemy still had both legs; `isBrokenThor`, whether the lightning of the gun
    // BrokenThor killed him. `part` is ignored.
    void ZombieDead(bool isStand, ZombiePart part, bool isBrokenThor, ZombieModel model,
                    engine::SceneObject* zombie);
    void ZombieExplosivePart(ZombiePart part);  // a part of the body bursts; the sound is always the same
    void ZombieBeginMove(ZombieBase& zombie, ZombieModel model);
    void ZombieStopMove(const ZombieBase& zombie);
    // Lets the enemy choose the sound of his steps again, for example after he has transformed. The old sound
    // goes on.
    void RemoveLoopSoundZombie(const ZombieBase& zombie);
    // In spite of their names, these two functions pause and resume all loops of the battle.
    void PauseAllZombieMoveSound();
    void ResumeAllZombieMoveSound();
    // A bullet hits the scenery. With `pos`, the sound comes from there.
    void BulletFreeHit(EffectType surface);
    void BulletFreeHit(EffectType surface, engine::Vec3 pos);
    void WindowBroken();

    // These events have no sound.
    void SkillFire() {}
    void FenceBehit() {}
    void FenceDead() {}
    void PlayerLowHP() {}
    void PlayerDead() {}

private:
    // The sources of one sound. They are used in turn, so that the sound can be heard several times at once.
    struct Pool {
        engine::Ref<engine::SceneObject> container;  // the object with all of these sources
        std::vector<Source> sources;
        std::size_t next = 0;  // the source to use next
    };

    void OnCreate() override;
    void OnButtonTap(engine::Button& button);
    void OnSceneStart() override;
    static bool IsMusicOn();
    Source Prepare2D(const std::string& filename, bool isControl);  // a source with the clip, not yet playing
    float Start(engine::SoundSource& source, const Clip& clip, float delay, float volume, float addPitch,
                float spatialBlend);
    std::vector<Source> PooledSources() const;  // all sources in `pools` that have played something

    std::unordered_map<std::string, Clip> dicAudioClip;
    std::map<std::string, Pool> pools;
    Source bgAuSourceSound;              // the music
    engine::Tween tweenBgAuSourceSound;  // fades the music
    std::array<Source, 3> aSLoopSound;   // the source of each loop slot
    std::vector<Source> listAudioMuted;  // the sources that MuteAllSound has muted
    bool hasSavedConfig = false;
    int soundsPlayed2D = 0;  // how many sounds without a place have started so far

    Source hsAuSourceSound;  // the sound of headshots
    float timeRecheck = -1;  // when the next heartbeat can begin, in real seconds since the game's start
    std::map<engine::Ref<const ZombieBase>, Source> dicZombieBaseAudioSourceLoop;  // the steps of each enemy
    std::vector<Source> audioSourcesPaused;  // the loops that PauseAllZombieMoveSound has paused
};

}  // namespace Orvale
