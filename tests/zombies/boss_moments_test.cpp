// What a fight with a boss tells the player: a shield at the crosshair for shots that take nothing, and a
// sound for his entrance and for each blow. And nothing of the place hides what he has to hit.
#include <algorithm>
#include <array>
#include <map>
#include <string>

#include "debug/bot/player_auto_play.h"
#include "engine/audio/sound_source.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/scene.h"
#include "tests/support/arena.h"
#include "ui/screens/hud/widgets/auto_aim_panel.h"

namespace Orvale::test {
namespace {

using Boss = engine::Ref<ZombieBase>;

// Neither by the player's voice, nor the place, nor what all enemies cry, nor a mere step.
bool IsBossHeard() {
    constexpr std::array kOthers{"Sound/Ambience", "Sound/Battle", "Sound/Boss/Step",
                                 "Sound/Lamp",     "Sound/Music",  "Sound/Zombie"};
    return std::ranges::any_of(engine::FindAll<engine::SoundSource>(), [&](const auto& source) {
        return source->IsPlaying() && source->Clip() &&
               std::ranges::none_of(
                   kOthers, [&](const char* folder) { return source->Clip()->Path().starts_with(folder); });
    });
}

engine::SceneObject& MarkNamed(const char* name) {
    const auto all = engine::FindAll<AutoAimPanel>(true);
    return (*std::ranges::find(all, name, [](const auto& mark) { return mark->Name(); }))->Object();
}

class BossMoments : public testing::TestWithParam<int> {
protected:
    BossMoments() {
        game.Equip(0, "AK47");
        game.StartBattle(GetParam());
        game.RunUntil([this] { return (boss = DSystem::instance()->boss()) && boss->isStartedAction; },
                      "the boss");
    }

    // Alone with him. Each third of the time he is weaker.
    template <class Action>
    void Fight(float seconds, const Action& eachFrame) {
        constexpr float kFrame = 1 / 30.0f;
        for (const double health : {1.0, 0.55, 0.2})
            for (float time = 0; time < seconds / 3; time += kFrame) {
                boss->SetCurTotalHP(boss->totalHP * health);
                game.Player().SetCurHP(game.Player().maxHP());
                for (const Boss& enemy : ZombiePoolManager::Instance()->ZombiesActive())
                    if (!enemy->IsBoss() && !enemy->isDead()) enemy->DeadImmediately();
                engine::FrameLoop::Step(kFrame);
                eachFrame();
            }
    }

    GunBattle game{"mission11"};
    Boss boss;
};

TEST_P(BossMoments, AreHeard) {
    constexpr float kShortestEntrance = 1;
    const float begin = engine::Time::Now();
    bool isEntering = true, hasEntered = false;
    int blows = 0, silent = 0;
    Fight(120, [&] {
        isEntering &= boss->isImmune() || engine::Time::Now() < begin + kShortestEntrance;
        hasEntered |= isEntering && IsBossHeard();
        if (game.Player().CurrentHpRate() == 1) return;
        ++blows;
        silent += !IsBossHeard();
    });
    EXPECT_TRUE(hasEntered) << "in silence";
    EXPECT_GT(blows, 0);
    EXPECT_EQ(silent, 0) << "of " << blows;
}

TEST_P(BossMoments, TellWhetherAShotCounts) {
    engine::SceneObject &cross = MarkNamed("hitZombiePanel"), &shield = MarkNamed("hitShieldPanel");
    int shots = 0, vainCrosses = 0, wrongShields = 0;
    Fight(120, [&] {
        game.AimAt(boss->bodyPart->fastCollider->GetWorldCenter());
        game.Gun().curRadius = 0;
        cross.SetActive(false), shield.SetActive(false);
        const double health = boss->CurTotalHP();
        const float armour = boss->ShownArmour();
        game.Hud().FireDoneEvent(game.Player());
        const bool isHurt = boss->CurTotalHP() < health,
                   isSoaked = (armour > 0 && armour < 1) || !boss->GetWeakpointParts().empty();
        ++shots;
        vainCrosses += cross.IsActiveSelf() && !isHurt && !isSoaked;
        wrongShields += shield.IsActiveSelf() && isHurt;
    });
    EXPECT_LT(vainCrosses, shots / 20);
    EXPECT_LT(wrongShields, shots / 20);
}

// Two hits a second are enough for the snake: who bites goes into cover, and another comes.
TEST_P(BossMoments, LieOpenInSight) {
    struct Frames {
        int open = 0, hidden = 0;
    };
    std::map<std::string, Frames> parts;
    const auto look = [&](const engine::Ref<ZombiePartDetectOnHit>& part) {
        if (!part) return;
        Frames& frames = parts[part->Object().Path()];
        ++frames.open;
        frames.hidden += !PlayerAutoPlay::Of(game.Player()).CanShootZombiePart(part, {});
    };
    Fight(120, [&] {
        if (boss->isImmune() || boss->IsOutOfReach()) return;
        const auto first = boss->OpenPart();
        look(first);
        for (const auto& collider : boss->GetWeakPointColliers())
            if (const auto part = collider->Get<ZombiePartDetectOnHit>(); part != first) look(part);
        if (first && engine::Time::Frame() % 15 == 0) Arena::Hit(*boss, first->part, 1);
    });
    EXPECT_FALSE(parts.empty());
    for (const auto& [name, frames] : parts) EXPECT_LE(2 * frames.hidden, frames.open) << name;
}

INSTANTIATE_TEST_SUITE_P(, BossMoments,
                         testing::Values(15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 78, 80));

}  // namespace
}  // namespace Orvale::test
