/*
 * Prepares a battle in numbered steps, with the base class's own work done first in each.
 * Configuration comes before the model data, the zombie models are spread over steps 4 to 16, and
 * their materials follow at 40. The first scene is loaded at 90 and the crawl and fly routes are
 * set up after it, then two sets of model parts, and step 99 switches the game's state to start
 * the action.
 */
#include "unused/loading/fast_login_loading.h"

#include "battle/level/fast_collider_wall_group.h"
#include "battle/level/hole_manager.h"
#include "battle/level/route_managers.h"
#include "config/config_manager.h"
#include "engine/scene/scene.h"
#include "game/game_hub.h"
#include "zombies/body/zombie_model_data.h"
#include "zombies/classic/animation/animation_loader.h"

namespace Orvale {

namespace {

// Goes through the whole table, since a step can have several rows: 4 brings Homeless alone, 6
// brings six models, and 5 matches no row and does nothing.
void InitModelsOfStep(int step) {
    using enum ZombieModel;
    constexpr std::pair<int, ZombieModel> kModels[] = {
        {4, Homeless},   {6, Spider},      {6, Beetle},     {6, Gecko},       {6, Shark},
        {6, TwoHeads},   {6, ParasiteNew}, {7, Desmodus},   {8, Rocky},       {9, Dog},
        {10, Machinist}, {11, Nurse},      {12, Crocodile}, {12, Hedgehog},   {13, Police},
        {14, Boomer},    {15, Toad},       {16, Patient},   {16, NormalMale}, {16, NormalFemale},
        {16, Hazmat},    {16, Screamer},   {16, Beggar},    {16, Worker},     {16, MadGenius}};
    for (const auto& [itsStep, model] : kModels)
        if (itsStep == step) ZombieModelData::instance()->InitZombieModel(model);
}

}  // namespace

void FastLoginLoading::Update(int step) {
    Loading::Update(step);
    switch (step) {
        case 2:
            return ConfigManager::instance()->Init();
        case 3:
            return ZombieModelData::instance()->Init();
        case 20:
            AnimationLoader::instance()->LoadVariables();
            return;
        case 30:
            return HoleManager::instance()->Init();
        case 40:
            return ZombieModelData::instance()->InitMaterial();
        case 89:
            return FastColliderWallGroup::instance()->InitMe();
        case 90:
            engine::Scenes::Load(0);
            return;
        case 91:
            return CrawlRouteManager::instance()->Init();
        case 92:
            return FlyRouteManager::instance()->Init();
        case 97:
            return ZombiePartModelData::instance()->InitHomeless();
        case 98:
            return ZombiePartModelData::instance()->InitMachinist();
        case 99:
            return GameHub::instance()->SwitchState(GameState::GAME_STATE_ACTION_PHRASE);
        default:
            // Steps with a case of their own never get here, so a table row for 20 or 30 would be
            // ignored.
            return InitModelsOfStep(step);
    }
}

}  // namespace Orvale
