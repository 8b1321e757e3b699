#include "ui/screens/loading/load_in_battle.h"

#include <algorithm>
#include <optional>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/battles/config_special_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/loading/config_before_loading.h"
#include "engine/core/time.h"
#include "engine/scene/bones.h"
#include "engine/ui/model_view.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "loading/bundle_util.h"
#include "loading/transition_manager.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "ui/screens/loading/place_backdrop.h"
#include "ui/screens/loading/shuffled_queue.h"
#include "ui/screens/loading/view_boss.h"
#include "zombies/body/zombie_bone.h"

namespace Orvale {

DESCRIBE(LoadInBattle, ViewZombie, ViewBoss, figure, zombieName, canvasGroup, nodeStart, Description,
         WeakPoints, StrongPoints, nodeDes, line0, line1, rule, ruleName, ruleText)

namespace {

using engine::Vec2;

constexpr int kHintCount = 6;
constexpr float kRevealSeconds = 0.2f;
constexpr float kLineBend = 0.3f;  // of its way aside, before it turns

struct EnemyChoice {
    std::optional<MissionType> cacheMissionType;
    std::vector<int> listZombieIDQueue, listIndexStrongWeakPointQueue;
    std::size_t indexQueue = 0;
    ConfigBeforeLoadingRecord* record = nullptr;
    int cheatRow = -1;

    int& HintIndex() { return listIndexStrongWeakPointQueue.at(indexQueue); }
    // From the current one on; false when the record has none.
    bool FindHint(int direction) {
        for (int tries = 0; tries <= kHintCount; ++tries) {
            if (record->IndexAvaliable(HintIndex())) return true;
            HintIndex() = (HintIndex() + direction + kHintCount) % kHintCount;
        }
        return false;
    }
};
engine::PerRun<EnemyChoice> enemyChoice;

const BattleConfig* ChosenBattle() {
    return DSystem::instance()->GetConfigByID(std::max(DSystem::instance()->curBattleIDSelect, 1));
}

std::vector<int> EnemiesOf(const BattleConfig& battle) {
    ConfigManager& tables = *ConfigManager::instance();
    const bool isTower = DSystem::instance()->missiontype() == MissionType::Extreme;
    const ConfigMission* missions =
        isTower ? tables.configMission() : tables.GetConfigMission(battle.SpawnV2, battle.missionID);
    return missions->GetAllZombieId(battle.missionID);
}

void DrawLine(engine::Box& line, Vec2 from, Vec2 to) {
    line.SetOffset((from + to) / 2);
    line.SetWidth(Distance(from, to));
    line.Object().SetLocalAngles(
        {0, 0, std::atan2(to.y - from.y, to.x - from.x) * engine::kDegreesPerRadian});
}

}  // namespace

ConfigBeforeLoadingRecord* LoadInBattle::GetConfigBeforeLoadingRecord() {
    EnemyChoice& choice = *enemyChoice;
    const ConfigBeforeLoading& table = *ConfigManager::instance()->ConfigBeforeLoading();
    const BattleConfig* battle = ChosenBattle();
    if (table.records.empty() || !battle) return choice.record = nullptr;
    std::vector<int>& queue = choice.listZombieIDQueue;
    if (std::exchange(choice.cacheMissionType, DSystem::instance()->missiontype()) !=
        DSystem::instance()->missiontype()) {
        std::vector<int> enemies;
        for (const auto* record : table) enemies.push_back(record->ZombieID);
        queue = ShuffledQueue(std::move(enemies));
        choice.listIndexStrongWeakPointQueue.assign(queue.size(), -1);
        choice.indexQueue = 0;
    }
    if (choice.cheatRow >= 0) {
        choice.record = table.records.at(choice.cheatRow);
        choice.indexQueue = std::ranges::find(queue, choice.record->ZombieID) - queue.begin();
        return choice.record;
    }
    if ((choice.record = table.GetConfigBeforeLoadingByID(battle->battleInfoID))) return choice.record;
    const std::vector<int> enemies = EnemiesOf(*battle);
    const auto first = std::ranges::find_first_of(queue, enemies);
    if (first != queue.end()) choice.indexQueue = first - queue.begin();
    return choice.record = table.GetConfigBeforeLoadingByZombieIDID(queue[choice.indexQueue]);
}

engine::TemplateRef LoadInBattle::PortraitOf(const ZombieRecord& zombie) {
    if (const auto portrait = engine::Template::Named("Prefab/Portrait/" + zombie.name)) return portrait;
    if (zombie.bundleName.empty()) return engine::Template::Named(zombie.resourcesPath);
    return BundleUtil::LoadGameObjectFromBundle(zombie.bundleName, zombie.prefabName);
}

int LoadInBattle::Show() {
    enemyChoice->cheatRow = -1;
    const BattleConfig* battle = ChosenBattle();
    if (battle) PlaceBackdrop::ComeTo(*battle);
    const ConfigBeforeLoading& table = *ConfigManager::instance()->ConfigBeforeLoading();
    const auto* own =
        battle && !table.records.empty() ? table.GetConfigBeforeLoadingByID(battle->battleInfoID) : nullptr;
    if (own && own->UseConfigAfterLoading != 0) return own->UseConfigAfterLoading;
    Object().SetActive(true);
    ChooseEnemy();
    ShowRule(battle);
    return 0;
}

void LoadInBattle::ShowRule(const BattleConfig* battle) {
    const SpecialMissionRecord* record =
        battle ? ConfigManager::instance()->configSpecialMission()->GetConfigById(battle->type) : nullptr;
    rule->SetActive(record);
    if (!record) return;
    ruleName->SetText(DUtil::GetString(record->nameid));
    ruleName->SetColour(engine::Colour::Parse(record->color).value_or(engine::Colour::White()));
    ruleText->SetText(DUtil::GetString(record->desid));
}

void LoadInBattle::Hide() {
    Object().SetActive(false);
    figure->SetTemplate(nullptr);
}

void LoadInBattle::ChooseEnemy() {
    const BattleConfig* battle = ChosenBattle();
    const bool hasBoss = battle && battle->bossID != 0;
    const ConfigBeforeLoadingRecord* record = hasBoss ? nullptr : GetConfigBeforeLoadingRecord();
    zombie = DSystem::instance()->GetConfigZombie()->GetZombieRecord(hasBoss  ? battle->bossID
                                                                     : record ? record->ZombieID
                                                                              : 0);
    ViewBoss->Object().SetActive(hasBoss);
    if (hasBoss) {
        if (const auto& cover = TransitionManager::instance()) cover->SetupDefaultFadingTexture(nullptr);
        ViewBoss->Init(*battle);
    }
    ViewZombie->SetActive(false);
    zombieName->SetText(zombie && !hasBoss ? ZombiePortrait::NameOf(*zombie) : "");
    figure->SetTemplate(nullptr);
    canvasGroup->SetAlpha(hasBoss ? 0 : 1);  // a boss's panel needs no figure
    isFigureShown = false;
    HintTarget.clear();
}

void LoadInBattle::OnFrame() {
    if (isFigureShown) {
        canvasGroup->SetAlpha(
            std::max(canvasGroup->Alpha() - engine::Time::UnscaledDelta() / kRevealSeconds, 0.0f));
        return UpdateCallOut();
    }
    if (!zombie || !ZombiePortrait::Show(*figure, *zombie)) return;
    figure->SetStands(!engine::FindBone(PortraitOf(*zombie)->Content(), "WingL"));
    isFigureShown = true;
    if (ViewBoss->Object().IsActiveSelf()) return;
    EnemyChoice& choice = *enemyChoice;
    if (choice.cheatRow < 0) ++choice.HintIndex();
    ShowHint();
    MoveToEnd(choice.listZombieIDQueue, choice.listZombieIDQueue[choice.indexQueue]);
}

void LoadInBattle::ShowHint() {
    EnemyChoice& choice = *enemyChoice;
    if (!choice.FindHint(1)) return;
    const int hint = choice.HintIndex();
    ViewZombie->SetActive(true);
    HintTarget = ZombieBone::NameInSkeleton(choice.record->GetZombieBoneNameByIndex(hint));
    leftRight = std::clamp(choice.record->GetLeftOrRightByIndex(hint), 0, 1);
    for (const auto& mark : StrongPoints) mark->SetActive(hint % 2 == 0);
    for (const auto& mark : WeakPoints) mark->SetActive(hint % 2 == 1);
    for (const auto& text : Description)
        text->SetText(DUtil::GetString(choice.record->GetKeyResourceStringByIndex(hint)));
    for (const auto& side : nodeStart) side->Object().SetActive(side == nodeStart[leftRight]);
}

// All of it is placed from the middle of the screen.
void LoadInBattle::UpdateCallOut() {
    const std::optional<Vec2> bone = HintTarget.empty() ? std::nullopt : figure->PlaceOf(HintTarget);
    for (const auto& part : {nodeDes, line0, line1}) part->Object().SetActive(bone.has_value());
    if (!bone) return;
    const Vec2 start = nodeStart[leftRight]->Offset(), end = figure->Box().Offset() + *bone;
    const Vec2 bend{start.x + (end.x - start.x) * kLineBend, start.y};
    nodeDes->SetOffset(end);
    DrawLine(*line0, end, bend);
    DrawLine(*line1, bend, start);
}

std::pair<int, int> LoadInBattle::CheatRow(int direction) {
    EnemyChoice& choice = *enemyChoice;
    if (!DSystem::instance()->isUseCheat || !choice.record) return {};
    const auto& rows = ConfigManager::instance()->ConfigBeforeLoading()->records;
    choice.cheatRow = std::clamp(choice.cheatRow + direction, 0, static_cast<int>(rows.size()) - 1);
    ChooseEnemy();
    choice.HintIndex() = 0;
    choice.FindHint(1);
    return {choice.record->BattleInfoID, choice.HintIndex()};
}

int LoadInBattle::CheatText(int direction) {
    EnemyChoice& choice = *enemyChoice;
    if (!choice.record) return 0;
    if (DSystem::instance()->isUseCheat) {
        choice.HintIndex() = (choice.HintIndex() + direction + kHintCount) % kHintCount;
        if (choice.FindHint(direction)) ShowHint();
    }
    return choice.HintIndex();
}

}  // namespace Orvale
