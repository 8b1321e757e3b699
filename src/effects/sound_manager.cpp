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
constexpr std::size_t kMostSources = 5;
constexpr float kMusicFadeSeconds = 2;
constexpr float kNearDistance = 2, kFarDistance = 50;

// One roar that never starts anew while it lasts.
bool IsFlameThrower(const std::string& name) {
    return name.find("Guns_FlameThrower_Shoot_0001") != name.npos;
}

std::optional<EffectID> MusicOfScene(const DSystem& system) {
    if (system.curSceneID == SceneID::Splash || system.curSceneID == SceneID::End) return {};
    if (system.curSceneID == SceneID::Map) return EffectID::s_InMap;
    if (system.isGameEnded) return {};  // the result has a tune of its own
    const BattleConfig* battle = system.GetConfigByID(system.curBattleIDSelect, MissionType::None);
    const MissionType type = system.missiontype();
    const bool hasBoss = (battle && battle->bossID != 0) || type == MissionType::Extreme ||
                         type == MissionType::RaidBoss_QZ2 || type == MissionType::FarmMode;
    return hasBoss ? EffectID::s_InBattle_Rocky : EffectID::s_InBattle_Train;
}

// Silences what templates play too, except music and palettes, which have groups.
class SwitchForSounds : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override { engine::Mixer::Current().SetVolume(SoundManager::AreEffectsOn() ? 1 : 0); }
};
DESCRIBE(SwitchForSounds)

// A few in each frame. Who plays one before its turn brings it himself.
engine::Routine<> InitSounds(SoundManager& manager) {
    constexpr float kInOneFrame = 5;  // seconds of sound
    float seconds = 0;
    for (const EffConfig* effect : ConfigManager::instance()->configEff()->GetAllConfig()) {
        if (effect->type != "sound") continue;
        if (const auto clip = manager.GetFreeAudioClip(effect->path)) seconds += clip->Length();
        if (seconds < kInOneFrame) continue;
        seconds = 0;
        co_await engine::NextFrame();
    }
}

}  // namespace

void SoundManager::OnCreate() {
    Object().Root().Persist();
    Object().Add<SwitchForSounds>();
    engine::Button::AnyClicked().Add(this, &SoundManager::OnButtonTap);
}

// A button whose handler makes no sound clicks by itself.
void SoundManager::OnButtonTap(engine::Button& button) {
    const auto click = [this, before = soundsPlayed2D, own = button.Sound()] {
        if (soundsPlayed2D == before) own.empty() ? PlayAudio2D(EffectID::ClickNormal) : PlayAudio2D(own);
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
    const bool isBlasters = gunSoundName.empty() && name.find("Blaster") != name.npos;
    if (const Clip clip = GetCacheAudioClip(name, isBlasters ? "Blaster" : gunSoundName)) return clip;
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
    if (pool.next >= pool.sources.size()) {
        ++pool.next;
        return *pool.sources.emplace_back(pool.container->Add<SoundSource>());
    }
    return *pool.sources[IsFlameThrower(nameAu) ? 0 : pool.next++];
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

// ---- Everywhere alike

float SoundManager::PlayAudio2D(const std::string& filename, float delay, float volume, float addPitch,
                                bool mute) {
    const Clip clip = AreEffectsOn() ? GetFreeAudioClip(filename) : nullptr;
    if (!clip) return 0;
    const auto* pool = GetCacheAudioSource(filename);
    const Source first = pool && !pool->empty() ? pool->front() : nullptr;
    if (IsFlameThrower(filename) && first && first->IsPlaying()) return 0;
    SoundSource& source = GetFreeAudioSource(filename);
    source.SetMuted(mute);
    return Start(source, clip, delay, volume, addPitch, 0);
}

float SoundManager::PlayAudio2D(EffectID id, float delay) {
    return PlayAudio2D(DUtil::GetPathEffByID(id), delay);
}

float SoundManager::PlayAudio2D(const Clip& clip, float delay, float volume, float addPitch) {
    if (!AreEffectsOn() || !clip) return 0;
    SoundSource& source = GetFreeAudioSource(clip->Path());
    return source.IsPlaying() ? 0 : Start(source, clip, delay, volume, addPitch, 0);
}

void SoundManager::PlayAudio2D(const Clip& clip, const std::string& filename, float volume) {
    if (AreEffectsOn() && clip) GetFreeAudioSource(filename).PlayOnce(clip, volume);
}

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

void SoundManager::CacheAudio2D(const std::string& filename) { PlayAudio2D(filename, 0, 0); }

void SoundManager::StopAudio2D(const std::string& filename) {
    if (const auto* pool = GetCacheAudioSource(filename))
        for (const Source& source : *pool)
            if (source && source->IsPlaying()) source->Stop();
}

void SoundManager::StopAllAudio2D() {
    for (const auto& [name, pool] : pools) StopAudio2D(name);
}

// ---- From a place

SoundManager::Source SoundManager::PlayAudio3DAtPos(const std::string& filename, float delay, float volume,
                                                    float addPitch, engine::Vec3 pos) {
    const Clip clip = AreEffectsOn() ? GetFreeAudioClip(filename) : nullptr;
    if (!clip) return {};
    SoundSource& source = GetFreeAudioSource("Free|" + filename);
    // What it was last attached to may be switched off by now.
    if (!source.IsActive()) source.Object().SetParent(&Object());
    source.SetPosition(pos);
    source.SetLooping(false);
    source.SetDistances(kNearDistance, kFarDistance);
    Start(source, clip, delay, volume, addPitch, 1);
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
        *musicSource = bgAuSourceSound =
            PlayBGMusic2DHaveControl(DUtil::GetPathEffByID(EffectID::s_InMap), true);
        if (bgAuSourceSound) bgAuSourceSound->SetGroup(MusicGroup());
        StopSoundBack();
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

void SoundManager::StopSoundBack() {
    if (bgAuSourceSound) bgAuSourceSound->SetVolume(0);
    tweenBgAuSourceSound.Kill();
}

void SoundManager::PauseSoundBack() {
    if (bgAuSourceSound) bgAuSourceSound->Pause();
}

// ---- Long loops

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
    std::vector<Source> all;
    for (const auto& [name, pool] : pools)
        for (const Source& source : pool.sources)
            if (source && source->Clip()) all.push_back(source);
    return all;
}

void SoundManager::UpdateAudioScaleTime() {
    for (const Source& source : PooledSources()) source->SetPitch(engine::Time::Scale());
}

void SoundManager::MuteAllSound() {
    listAudioMuted = PooledSources();
    std::erase_if(listAudioMuted, [](const Source& source) { return source->IsMuted(); });
    for (const Source& source : listAudioMuted) {
        source->SetMuted(true);
        source->SetPitch(engine::Time::Scale());
    }
}

void SoundManager::UnmuteAllSound() {
    for (const Source& source : std::exchange(listAudioMuted, {})) {
        if (!source) continue;
        source->SetMuted(false);
        // Nothing would set the pitch again after a pause.
        source->SetPitch(engine::Time::Scale() > 0 ? engine::Time::Scale() : 1);
    }
}

// The mixer has no settings that could change meanwhile, so only the music has to come back.
void SoundManager::SaveAudioConfig() { hasSavedConfig = true; }

void SoundManager::ResetAudio() {
    if (hasSavedConfig) SetEnableSoundBG();
}

}  // namespace Orvale
