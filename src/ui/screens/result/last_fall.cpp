#include "ui/screens/result/last_fall.h"

#include "engine/animation/clip.h"
#include "engine/core/per_run.h"
#include "engine/core/tween.h"
#include "engine/render/foreground.h"
#include "engine/scene/bones.h"
#include "engine/scene/scene.h"
#include "engine/ui/model_view.h"
#include "game/d_system.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "ui/screens/loading/load_in_battle.h"

namespace Orvale {

DESCRIBE(LastFall, casings)

namespace {

engine::PerRun<const ZombieRecord*> lastKilled;

}  // namespace

void LastFall::Note(const ZombieRecord& killed) { *lastKilled = &killed; }

void LastFall::OnEnable() {
    engine::ModelView& figure = *Get<engine::ModelView>();
    const DSystem& game = *DSystem::instance();
    const bool isAlive = game.missiontype() == MissionType::RaidBoss_QZ2 ||  // nobody kills a raid's boss,
                         game.missiontype() == MissionType::FarmMode;        // nor a car
    figure.SetEnabled(game.IsWin() && !isAlive && *lastKilled && ZombiePortrait::Show(figure, **lastKilled));
    casings->SetActive(figure.IsEnabled());
    if (const auto hands = engine::FindFirst<engine::Foreground>(); hands && game.IsWin())
        hands->Object().SetActive(false);
    if (!figure.IsEnabled()) return;
    const engine::TemplateRef enemy = LoadInBattle::PortraitOf(**lastKilled);
    if (engine::FindBone(enemy->Content(), "ThighL"))
        figure.SetClip(engine::Assets::Load<engine::Clip>("Animation/Result/Fall"));
    else  // it has a body of its own, and tips over as a whole
        engine::Tween::TurnAngles(Object(), {0, 0, 60}, 8).Ease(engine::Ease::OutExpo);
}

}  // namespace Orvale
