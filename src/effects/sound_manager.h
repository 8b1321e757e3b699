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

// Plays the game's music and sounds, unless the player has switched them off. A sound is called by the path
// of its clip, or by its id in ConfigEff; one that is found nowhere is silence.
class SoundManager : public SingletonMono<SoundManager> {
    DESCRIBED(SingletonMono)
public:
    using Clip = engine::Ref<engine::SoundClip>;
    using Source = engine::Ref<engine::SoundSource>;

    static bool AreEffectsOn();  // what the player has set; true before there is one

    // ---- Everywhere alike, after a delay in seconds. They give the length of the clip, 0 when nothing
    // started.
    float PlayAudio2D(const std::string& filename, float delay = 0, float volume = 1, float addPitch = 0,
                      bool mute = false);
    float PlayAudio2D(EffectID id, float delay = 0);
    // Not while the clip is still playing; the next one plays it once more over itself.
    float PlayAudio2D(const Clip& clip, float delay, float volume, float addPitch);
    void PlayAudio2D(const Clip& clip, const std::string& filename, float volume);
    // With `isControl` the source leaves its pool and is the caller's.
    Source PlayAudio2DHaveControl(const std::string& filename, bool isControl, bool autoPlay = true);
    Source PlayBGMusic2DHaveControl(const std::string& filename, bool isControl);
    void CacheAudio2D(const std::string& filename);
    void StopAudio2D(const std::string& filename);
    void StopAllAudio2D();

    // ---- From a place. All plays of one clip come from where the last one was put.
    Source PlayAudio3DAtPos(const std::string& filename, float delay, float volume, float addPitch,
                            engine::Vec3 pos);
    Source PlayAudio3D(const std::string& filename, float delay, float volume, float addPitch,
                       engine::SceneObject& parent, bool attach, bool loop);

    // ---- Music
    void SetEnableSoundBG();  // follows the player's switch and the scene
    engine::Routine<> DelaySetEnableSoundBG();
    void PlayBackSound();
    void SetBackSoundVolume(float volume);  // within two seconds
    void SetBackSoundVolume(float volume, float delay);
    void StopSoundBack();
    void PauseSoundBack();

    // ---- Long loops in the slots 0 to 2. One that is playing goes on, whatever is asked for.
    void PlayLoopSound(int slot, EffectID id);
    void PlayLoopSound(int slot, const std::string& filename);
    void PlayLoopSound(int slot, const Clip& audioClip);
    void PauseLoopSound(int slot);
    void ResumeLoopSound(int slot);
    void StopLoopSound(int slot);

    // ---- All pooled sources
    void UpdateAudioScaleTime();  // their pitch follows the time scale
    void MuteAllSound();
    void UnmuteAllSound();
    void SaveAudioConfig();
    void ResetAudio();

    // ---- Clips and sources
    Clip GetFreeAudioClip(const std::string& name, const std::string& gunSoundName = {});
    Clip GetCacheAudioClip(const std::string& name, const std::string& gunSoundName = {});
    void SetFreeAudioClip(const std::string& name, const Clip& clip);
    engine::SoundSource& GetFreeAudioSource(const std::string& nameAu);
    const std::vector<Source>* GetCacheAudioSource(const std::string& nameAu) const;
    void InitAllResource();
    void InitEff(const std::string& path) { GetFreeAudioClip(path); }
    void InitSoundGunAtLoad(const GunConfigRecord& configAnim);

    // ---- Guns, abilities and the player
    void GunShootStart(const GunController* gun);
    void GunShoot(const GunController* gun);
    void GunShootEnd(const GunController* gun);
    void GunBulletEmpty(const GunController* gun);
    void GunEmptyReload(const GunController* gun);
    Source GunReload(const GunController* gun);  // holds the clip, but does not play it
    Source GunLoad(const GunController* gun);
    void SkillShot(Skill_Type type);
    void SkillHit(Skill_Type type);
    void PlayerBehit();
    void UpdateSoundHPPlayer(float percent);  // the heartbeat, never over itself
    void PlayHeadShotSound();

    // ---- Enemies and what bullets strike
    void ZombieAppear(ZombieModel model, engine::SceneObject& zombie);
    void ZombieBeHit(ZombiePartDetectOnHit* detector, ZombieModel model);
    void ZombieAttack(ZombieBase& zombie, ZombieModel model);
    void ZombieDead(bool isStand, ZombiePart part, bool isBrokenThor, ZombieModel model,
                    engine::SceneObject* zombie);
    void ZombieExplosivePart(ZombiePart part);
    void ZombieBeginMove(ZombieBase& zombie, ZombieModel model);
    void ZombieStopMove(const ZombieBase& zombie);
    void RemoveLoopSoundZombie(const ZombieBase& zombie);
    void PauseAllZombieMoveSound();
    void ResumeAllZombieMoveSound();
    void BulletFreeHit(EffectType surface);
    void BulletFreeHit(EffectType surface, engine::Vec3 pos);
    void WindowBroken();

    // These happen in silence.
    void SkillFire() {}
    void FenceBehit() {}
    void FenceDead() {}
    void PlayerLowHP() {}
    void PlayerDead() {}

private:
    // The sources of one sound, used in turn: so many of it can be heard at once.
    struct Pool {
        engine::Ref<engine::SceneObject> container;
        std::vector<Source> sources;
        std::size_t next = 0;
    };

    void OnCreate() override;
    void OnButtonTap(engine::Button& button);
    void OnSceneStart() override;
    static bool IsMusicOn();
    Source Prepare2D(const std::string& filename, bool isControl);
    float Start(engine::SoundSource& source, const Clip& clip, float delay, float volume, float addPitch,
                float spatialBlend);
    std::vector<Source> PooledSources() const;  // those that have a clip

    std::unordered_map<std::string, Clip> dicAudioClip;
    std::map<std::string, Pool> pools;
    Source bgAuSourceSound;
    engine::Tween tweenBgAuSourceSound;
    std::array<Source, 3> aSLoopSound;
    std::vector<Source> listAudioMuted;
    bool hasSavedConfig = false;
    int soundsPlayed2D = 0;

    Source hsAuSourceSound;
    float timeRecheck = -1;  // real seconds
    std::map<engine::Ref<const ZombieBase>, Source> dicZombieBaseAudioSourceLoop;
    std::vector<Source> audioSourcesPaused;
};

}  // namespace Orvale
