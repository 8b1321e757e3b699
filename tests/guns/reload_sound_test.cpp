// What the hands do in a reload is heard when it is seen.
#include <cmath>

#include "config/tables/guns/config_weapon_skin.h"
#include "engine/animation/clip_player.h"
#include "engine/audio/sound_source.h"
#include "game/time_scale_manager.h"
#include "guns/hand_and_gun_anim_controller.h"
#include "tests/guns/shipped_looks.h"
#include "tests/support/gun_battle.h"

namespace {

using namespace Orvale;
using engine::Ref, engine::SoundSource;

class ReloadBattle : public test::GunBattle {
public:
    explicit ReloadBattle(const std::string& gun) {
        Equip(0, gun);
        Equip(1, gun == "AK47" ? "MP5" : "AK47");
        Begin();
        AimAtTheSky();
    }

    void BeginReload() {
        WaitUntilReady();
        FireOneBullet();
        const auto isReloading = [this] {
            Hud().ReloadBtnOnClick();
            return Gun().handStatus == TwoHandStatus::Reloading;
        };
        RunUntil(isReloading, "the reload", 5);
        Frame();
        sound = nullptr;
        for (const auto& source : engine::FindAll<SoundSource>())
            if (source->IsPlaying() && source->Clip()->Path().find("Reload") != std::string::npos)
                sound = source;
    }
    // How far the sound is from the hands, in seconds of their clip.
    float Apart() const {
        const auto* hands = Gun().animController->Find("Hand")->Get<engine::ClipPlayer>()->Find("HandReload");
        return std::abs(hands->time - sound->PlayTime());
    }
    float MostApart(float seconds) {
        float most = 0;
        const float end = engine::Time::UnscaledNow() + seconds;
        while (engine::Time::UnscaledNow() < end && sound->IsPlaying() &&
               Gun().handStatus == TwoHandStatus::Reloading) {
            most = std::max(most, Apart());
            Frame();
        }
        return most;
    }

    Ref<SoundSource> sound;
};

class ReloadSound : public testing::TestWithParam<std::string> {};

TEST_P(ReloadSound, KeepsStepWithTheHands) {
    if (GetParam() == "BrokenThor") return;  // it cools down
    constexpr float kUnheard = 0.05f;
    ReloadBattle game(GetParam());
    game.BeginReload();
    ASSERT_TRUE(game.sound);
    EXPECT_LT(game.MostApart(5), kUnheard);

    const_cast<WeaponSkinRecord*>(game.Gun().CurrentSkin())->reloadBonus = 0.3f;
    game.BeginReload();
    EXPECT_LT(game.MostApart(0.3f), kUnheard);
    TimeScaleManager::SetTimeScale(0.3f);
    EXPECT_LT(game.MostApart(1), kUnheard) << "in slow motion";
    TimeScaleManager::ResumeTimeScale();
    game.Play("tap pauseBtn\nwait for Resume\nwait 1 seconds\ntap Resume\nwait 2 frames");
    EXPECT_TRUE(game.sound->IsPlaying());
    EXPECT_LT(game.MostApart(5), kUnheard) << "after a pause";

    game.BeginReload();
    game.Hud().BtnChangeGunOnClick();
    game.Run(0.15f);
    EXPECT_FALSE(game.sound->IsPlaying() && game.sound->Clip()->Path().find("Reload") != std::string::npos);
}

INSTANTIATE_TEST_SUITE_P(All, ReloadSound, testing::ValuesIn(test::ShippedGuns()),
                         [](const auto& info) { return info.param; });

}  // namespace
