#include "effects/ef_gun_sound_ring_01.h"

#include <utility>

#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "liveops/event_statics.h"
#include "loading/bundle_util.h"

namespace Orvale {

using engine::Colour;

DESCRIBE(EF_GunSoundRing_01, MainPar, Poss, Enagy, speed, ParCount, ParDistance, ParSize, delay, testPlay,
         Play)

namespace {

const std::string kSoundBreaker = "SoundBreaker";

int SoundBreakerSkin() {
    const SkinData* skins = GameHub::instance()->userData->GunSkinData().Find(kSoundBreaker);
    return skins ? skins->CurrentIndex : 0;
}

Colour ColourOfSkin(int skin) {
    if (skin == 1) return Colour::Hex(0x00FFFF);
    return Colour::Hex(skin == 3 ? 0xFFEB04 : 0xFF0000);
}

}  // namespace

void EF_GunSoundRing_01::OnSceneStart() {
    const int skin = SoundBreakerSkin();
    if (skin <= 0) return;
    const std::vector<int>* ofEvents = EventStatics::RingMaterialInfo->Find(kSoundBreaker);
    const bool isOfEvent = ofEvents && IsOneOf(skin, *ofEvents);
    const auto material = BundleUtil::LoadMaterial(engine::Format(
        "{0}/IceFog 2_{1}", isOfEvent ? "DataEvents" : "Guns/SoundBreaker/Skins/Materials", skin));
    if (material) MainPar->SetMaterial(material);
}

void EF_GunSoundRing_01::Play() {
    playing = true;
    tempCount = -delay;
    if (Enagy) SetGlow(Colour::Black());
}

void EF_GunSoundRing_01::OnFrame() {
    if (std::exchange(testPlay, false)) {
        MainPar->Clear();
        Play();
    }
    if (!playing) return;
    timeDelta += TimeScaleManager::ScaleDeltaTime();
    if (timeDelta <= speed) return;
    timeDelta = 0;
    if (tempCount >= ParCount) {
        playing = false;
        SetGlow(Colour::White());
    } else if (tempCount++ >= 0) {
        AddRing();
    }
}

void EF_GunSoundRing_01::AddRing() {
    const Colour colour = ColourOfSkin(SoundBreakerSkin());
    for (const auto& point : Poss) {
        engine::Vec3 place = point->LocalPosition();
        place.z = ParDistance * static_cast<float>(tempCount);
        MainPar->Emit({.place = place, .life = 1000, .size = ParSize, .colour = colour});
    }
    const float glow = static_cast<float>(tempCount) / static_cast<float>(ParCount) * 0.5f;
    SetGlow({glow, glow, glow, 1});
}

void EF_GunSoundRing_01::SetGlow(const Colour& colour) {
    Enagy->Get<engine::Visual>()->OwnMaterial().Set("_EmisColor", colour);
}

}  // namespace Orvale
