#include "effects/sound_manager.h"

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_eff.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "effects/music_source.h"
#include "engine/audio/mixer.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "game/d_system.h"
#include "game/helpers/effect_paths.h"
#include "game/user_data.h"
#include "loading/bundle_util.h"
#include "loading/loading_manager.h"

namespace Orvale {

using engine::SceneObject, engine::SoundSource;

DESCRIBE(SoundManager, SetEnableSoundBG, StopAllAudio2D)

namespace {

engine::PerRun<engine::Ref<SoundSource>> musicSource;
constexpr std::size_t kMostSources = 5;  // how often a sound can be heard at the same time
constexpr float kMusicFadeSeconds = 2;
constexpr float kNearDistance = 2;  // metres up to which a sound has its full volume
constexpr float kFarDistance = 50;  // metres from which on a sound is silent

// The flame thrower roars without a break, so its sound must not start anew with each shot.
bool IsFlameThrower(const std::string& name) {
    return name.find("Guns_FlameThrower_Shoot_0001") != name.npos;
}

// The music of the present scene, or nothing if the scene has none.
std::optional<EffectID> MusicOfScene(const DSystem& system) {
    if (system.curSceneID == SceneID::Splash || system.curSceneID == SceneID::End) return {};
    if (system.curSceneID == SceneID::Map) return EffectID::s_InMap;
    if (system.isGameEnded) return {};  // the result screen has its own music
    // `None` stands for the chosen mission type.
    const BattleConfig* battle = system.GetConfigByID(system.curBattleIDSelect, MissionType::None);
    const MissionType type = system.missiontype();
    const bool isTowerRaidOrHijack =
        type == MissionType::Extreme || type == MissionType::RaidBoss_QZ2 || type == MissionType::FarmMode;
    const bool hasBoss = (battle && battle->bossID != 0) || isTowerRaidOrHijack;
    // The first piece is the music for all bosses, although its id names only Rocky.
    return hasBoss ? EffectID::s_InBattle_Rocky : EffectID::s_InBattle_Train;
}

// The player's switch for sound effects must also silence sounds that templates play by themselves. The
// volume of the mixer does this: it applies to all sources without a group. Music and sound palettes have
// groups.
class SwitchForSounds : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override { engine::Mixer::Current().SetVolume(SoundManager::AreEffectsOn() ? 1 : 0); }
};
DESCRIBE(SwitchForSounds)

// Loads all sounds of ConfigEff, a few in each frame, so that the game doesn't freeze. A sound that
// is played before its turn is loaded at that moment.
engine::Routine<> InitSounds(SoundManager& manager) {
    constexpr float kMostInOneFrame = 5;  // seconds of sound
    float loadedSeconds = 0;
    for (const EffConfig* effect : ConfigManager::instance()->configEff()->GetAllConfig()) {
        if (effect->type != "sound") continue;
        if (const auto clip = manager.GetFreeAudioClip(effect->path)) loadedSeconds += clip->Length();
        if (loadedSeconds < kMostInOneFrame) continue;
        loadedSeconds = 0;
        co_await engine::NextFrame();
    }
}

}  // namespace

void SoundManager::OnCreate() {
    Object().Root().Persist();
    Object().Add<SwitchForSounds>();
    engine::Button::AnyClicked().Add(this, &SoundManager::OnButtonTap);
}

// Every button makes a sound: the one that its handler plays, else the button's own, else a click. The
// handler runs after this function, so a timer looks whether there was a sound.
void SoundManager::OnButtonTap(engine::Button& button) {
    const auto click = [this, soundsBefore = soundsPlayed2D, buttonSound = button.Sound()] {
        const bool hasHandlerSound = soundsPlayed2D != soundsBefore;
        if (hasHandlerSound) return;
        if (buttonSound.empty())
            PlayAudio2D(EffectID::ClickNormal);
        else
            PlayAudio2D(buttonSound);
    };
    engine::Timer::AfterReal(0, click, this);
}

void SoundManager::OnSceneStart() {
    LoadingManager::LoadingSceneEnd().Add(this, &SoundManager::SetEnableSoundBG);
}

bool SoundManager::AreEffectsOn() {
    return !DSystem::instance() || DSystem::instance()->userData->isEnableSoundEffect();
}

bool SoundManager::IsMusicOn() {
    return DSystem::instance() && DSystem::instance()->userData->isEnableSoundBG();
}

// ---- Clips and sources

SoundManager::Clip SoundManager::GetCacheAudioClip(const std::string& name, const std::string& gunSoundName) {
    if (const auto known = dicAudioClip.find(name); known != dicAudioClip.end()) return known->second;
    if (name.empty()) return {};
    Clip clip = engine::Assets::Load<engine::SoundClip>(name);
    if (!clip && !gunSoundName.empty()) clip = BundleUtil::GetGunSoundFromGunBundle(gunSoundName, name);
    SetFreeAudioClip(name, clip);
    return clip;
}

SoundManager::Clip SoundManager::GetFreeAudioClip(const std::string& name, const std::string& gunSoundName) {
    // The Blaster's sounds are in its bundle, but most callers don't name the gun.
    const bool isBlasterSound = gunSoundName.empty() && name.find("Blaster") != name.npos;
    if (const Clip clip = GetCacheAudioClip(name, isBlasterSound ? "Blaster" : gunSoundName)) return clip;
    // Sounds of enemies in bundles are called "bundle|clip".
    const auto bundleAndClip = engine::Split(name, "|");
    if (bundleAndClip.size() != 2) return {};
    const Clip clip = BundleUtil::GetZombieSoundFromGunBundle(bundleAndClip[0], bundleAndClip[1]);
    if (clip) engine::log::Info("LOAD SOUND :" + name);
    SetFreeAudioClip(name, clip);
    return clip;
}

void SoundManager::SetFreeAudioClip(const std::string& name, const Clip& clip) {
    if (clip) dicAudioClip.try_emplace(name, clip);
}

SoundSource& SoundManager::GetFreeAudioSource(const std::string& nameAu) {
    Pool& pool = pools[nameAu];
    if (!pool.container) pool = {SceneObject::Create(nameAu, &Object())};
    if (pool.next >= kMostSources) pool.next = 0;
    // The pool makes its sources when they are needed for the first time.
    if (pool.next >= pool.sources.size()) {
        ++pool.next;
        return *pool.sources.emplace_back(pool.container->Add<SoundSource>());
    }
    if (IsFlameThrower(nameAu)) return *pool.sources[0];  // PlayAudio2D looks whether this one is playing
    SoundSource& source = *pool.sources[pool.next];
    ++pool.next;
    return source;
}

const std::vector<SoundManager::Source>* SoundManager::GetCacheAudioSource(const std::string& nameAu) const {
    const auto pool = pools.find(nameAu);
    return pool == pools.end() ? nullptr : &pool->second.sources;
}

void SoundManager::InitAllResource() { StartRoutine(InitSounds(*this)); }

void SoundManager::InitSoundGunAtLoad(const GunConfigRecord& gun) {
    for (const int id :
         {gun.soundReload, gun.soundShoot, gun.soundShootEnd, gun.soundShootStart, gun.soundLoad})
        InitEff(DUtil::GetPathEffByID(EffectID{id}));
}

// ---- Sounds without a place in the world

float SoundManager::PlayAudio2D(const std::string& filename, float delay, float volume, float addPitch,
                                bool mute) {
    const Clip clip = AreEffectsOn() ? GetFreeAudioClip(filename) : nullptr;
    if (!clip) return 0;
    const auto* pool = GetCacheAudioSource(filename);
    const Source first = pool && !pool->empty() ? pool->front() : nullptr;
    if (IsFlameThrower(filename) && first && first->IsPlaying()) return 0;
    SoundSource& source = GetFreeAudioSource(filename);
    source.SetMuted(mute);
    return Start(source, clip, delay, volume, addPitch, /*spatialBlend=*/0);
}

float SoundManager::PlayAudio2D(EffectID id, float delay) {
    return PlayAudio2D(DUtil::GetPathEffByID(id), delay);
}

float SoundManager::PlayAudio2D(const Clip& clip, float delay, float volume, float addPitch) {
    if (!AreEffectsOn() || !clip) return 0;
    SoundSource& source = GetFreeAudioSource(clip->Path());
    return source.IsPlaying() ? 0 : Start(source, clip, delay, volume, addPitch, /*spatialBlend=*/0);
}

void SoundManager::PlayAudio2D(const Clip& clip, const std::string& filename, float volume) {
    if (AreEffectsOn() && clip) GetFreeAudioSource(filename).PlayOnce(clip, volume);
}

// With a `spatialBlend` of 0 the sound is equally loud everywhere; with 1 it comes from the source's place.
float SoundManager::Start(SoundSource& source, const Clip& clip, float delay, float volume, float addPitch,
                          float spatialBlend) {
    source.SetClip(clip);
    source.SetVolume(volume);
    source.SetPitch(1 + addPitch);
    source.SetSpatialBlend(spatialBlend);
    source.PlayAfter(delay);
    if (spatialBlend == 0) ++soundsPlayed2D;
    return clip->Length();
}

SoundManager::Source SoundManager::Prepare2D(const std::string& filename, bool isControl) {
    const Clip clip = GetFreeAudioClip(filename);
    if (!clip) return {};
    const Source source = GetFreeAudioSource(filename);
    if (isControl) std::erase(pools[filename].sources, source);
    source->SetClip(clip);
    source->SetSpatialBlend(0);
    return source;
}

SoundManager::Source SoundManager::PlayAudio2DHaveControl(const std::string& filename, bool isControl,
                                                          bool autoPlay) {
    const Source source = AreEffectsOn() ? Prepare2D(filename, isControl) : nullptr;
    if (source && autoPlay) source->Play();
    return source;
}

SoundManager::Source SoundManager::PlayBGMusic2DHaveControl(const std::string& filename, bool isControl) {
    const Source source = IsMusicOn() ? Prepare2D(filename, isControl) : nullptr;
    if (source) source->Play();
    return source;
}

void SoundManager::CacheAudio2D(const std::string& filename) {
    PlayAudio2D(filename, /*delay=*/0, /*volume=*/0);
}

void SoundManager::StopAudio2D(const std::string& filename) {
    if (const auto* pool = GetCacheAudioSource(filename))
        for (const Source& source : *pool)
            if (source && source->IsPlaying()) source->Stop();
}

void SoundManager::StopAllAudio2D() {
    for (const auto& [name, pool] : pools) StopAudio2D(name);
}

// ---- Sounds that come from a place

SoundManager::Source SoundManager::PlayAudio3DAtPos(const std::string& filename, float delay, float volume,
                                                    float addPitch, engine::Vec3 pos) {
    const Clip clip = AreEffectsOn() ? GetFreeAudioClip(filename) : nullptr;
    if (!clip) return {};
    // "Free|" keeps these sources apart from those of PlayAudio2D, which have no place.
    SoundSource& source = GetFreeAudioSource("Free|" + filename);
    // The source may still be below the object of its last sound. If that object is switched off, the source
    // would be silent.
    if (!source.IsActive()) source.Object().SetParent(&Object());
    source.SetPosition(pos);
    source.SetLooping(false);
    source.SetDistances(kNearDistance, kFarDistance);
    Start(source, clip, delay, volume, addPitch, /*spatialBlend=*/1);
    return source;
}

SoundManager::Source SoundManager::PlayAudio3D(const std::string& filename, float delay, float volume,
                                               float addPitch, SceneObject& parent, bool attach, bool loop) {
    const Source source = PlayAudio3DAtPos(filename, delay, volume, addPitch, parent.Position());
    if (!source) return {};
    if (attach) source->Object().SetParent(&parent);
    source->SetLooping(loop);
    return source;
}

// ---- Music

engine::Ref<SoundSource> MusicSource() { return *musicSource; }

engine::Ref<engine::MixerGroup> MusicGroup() {
    static engine::PerRun<engine::Ref<engine::MixerGroup>> group;
    if (!*group) group = engine::Assets::Make<engine::MixerGroup>();
    return *group;
}

void SoundManager::SetEnableSoundBG() {
    if (!IsMusicOn()) return StopSoundBack();
    if (!bgAuSourceSound) {
        // The source begins with any music. PlayBackSound then gives it that of this scene.
        bgAuSourceSound =
            PlayBGMusic2DHaveControl(DUtil::GetPathEffByID(EffectID::s_InMap), /*isControl=*/true);
        *musicSource = bgAuSourceSound;
        if (bgAuSourceSound) bgAuSourceSound->SetGroup(MusicGroup());
        StopSoundBack();  // volume 0, from which PlayBackSound fades the music in
    }
    PlayBackSound();
}

engine::Routine<> SoundManager::DelaySetEnableSoundBG() {
    co_await engine::NextFrame();
    SetEnableSoundBG();
}

void SoundManager::PlayBackSound() {
    if (!bgAuSourceSound) return;
    const std::optional<EffectID> music = MusicOfScene(*DSystem::instance());
    if (!music) return StopSoundBack();
    bgAuSourceSound->SetClip(GetFreeAudioClip(DUtil::GetPathEffByID(*music)));
    bgAuSourceSound->SetLooping(true);
    SetBackSoundVolume(1);
    if (!bgAuSourceSound->IsPlaying()) bgAuSourceSound->Play();
}

void SoundManager::SetBackSoundVolume(float volume) {
    if (!IsMusicOn() || !bgAuSourceSound) return;
    tweenBgAuSourceSound.Kill();
    const auto fade = [music = bgAuSourceSound, from = bgAuSourceSound->Volume(), volume](float t) {
        music->SetVolume(engine::Lerp(from, volume, t));
    };
    tweenBgAuSourceSound =
        engine::Tween::Run(*bgAuSourceSound, kMusicFadeSeconds, fade).Ease(engine::Ease::Linear);
}

void SoundManager::SetBackSoundVolume(float volume, float delay) {
    engine::Timer::After(
        delay, [this, volume] { SetBackSoundVolume(volume); }, this);
}

// The music is silent, but goes on. PauseSoundBack stops it at its place.
void SoundManager::StopSoundBack() {
    if (bgAuSourceSound) bgAuSourceSound->SetVolume(0);
    tweenBgAuSourceSound.Kill();
}

void SoundManager::PauseSoundBack() {
    if (bgAuSourceSound) bgAuSourceSound->Pause();
}

// ---- Loops in numbered slots

void SoundManager::PlayLoopSound(int slot, EffectID id) { PlayLoopSound(slot, DUtil::GetPathEffByID(id)); }

void SoundManager::PlayLoopSound(int slot, const std::string& filename) {
    PlayLoopSound(slot, GetFreeAudioClip(filename));
}

void SoundManager::PlayLoopSound(int slot, const Clip& audioClip) {
    if (!AreEffectsOn()) return;
    Source& source = aSLoopSound.at(slot);
    if (!source)
        source = SceneObject::Create("Sound/spin_" + std::to_string(slot), &Object())->Add<SoundSource>();
    if (source->IsPlaying()) return;
    source->SetClip(audioClip);
    source->SetLooping(true);
    source->SetVolume(1);
    source->Play();
}

void SoundManager::PauseLoopSound(int slot) {
    if (const Source& source = aSLoopSound.at(slot)) source->Pause();
}

void SoundManager::ResumeLoopSound(int slot) {
    if (const Source& source = aSLoopSound.at(slot); source) source->Resume();
}

void SoundManager::StopLoopSound(int slot) {
    if (const Source& source = aSLoopSound.at(slot)) source->Stop();
}

// ---- All pooled sources

std::vector<SoundManager::Source> SoundManager::PooledSources() const {
    std::vector<Source> sources;
    for (const auto& [name, pool] : pools)
        for (const Source& source : pool.sources)
            if (source && source->Clip()) sources.push_back(source);
    return sources;
}

void SoundManager::UpdateAudioScaleTime() {
    for (const Source& source : PooledSources()) source->SetPitch(engine::Time::Scale());
}

void SoundManager::MuteAllSound() {
    listAudioMuted = PooledSources();
    std::erase_if(listAudioMuted, [](const Source& source) { return source->IsMuted(); });
    for (const Source& source : listAudioMuted) {
        source->SetMuted(true);
        source->SetPitch(engine::Time::Scale());  // the muted clip goes on, as fast as the game
    }
}

void SoundManager::UnmuteAllSound() {
    for (const Source& source : std::exchange(listAudioMuted, {})) {
        if (!source) continue;
        source->SetMuted(false);
        // In a pause the time scale is 0. The pitch must not stay at 0, because nothing sets it after the
        // pause.
        source->SetPitch(engine::Time::Scale() > 0 ? engine::Time::Scale() : 1);
    }
}

// Nothing calls these two functions. The engine's mixer has no settings that would have to be saved, so
// ResetAudio only starts the music again.
void SoundManager::SaveAudioConfig() { hasSavedConfig = true; }

void SoundManager::ResetAudio() {
    if (hasSavedConfig) SetEnableSoundBG();
}

}  // namespace Orvale
