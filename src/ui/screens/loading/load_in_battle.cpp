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

constexpr int kHintCount = 6;           // a row has room for three strong points and three weak points
constexpr float kRevealSeconds = 0.2f;  // how long the cover fades out when the enemy can be shown
constexpr int kNoCheatRow = -1;
// The line from the hint's panel to the enemy begins horizontally. After this part of the horizontal distance
// it bends towards the point on the enemy.
constexpr float kLineBend = 0.3f;

// The enemy and the hint that the loading screen and the mission card have chosen. It outlives both screens,
// so that the next battle shows something else.
struct EnemyChoice {
    // Each kind of mission has a table of its own. When the player changes to another kind, the lists are
    // made anew.
    std::optional<MissionType> cacheMissionType;
    // The enemies of the table. An enemy who has been shown moves to the end.
    std::vector<int> listZombieIDQueue;
    // For each place in this queue, the index of the hint that was shown last; -1 at first.
    std::vector<int> listIndexStrongWeakPointQueue;
    std::size_t indexQueue = 0;                   // the place of the chosen enemy
    ConfigBeforeLoadingRecord* record = nullptr;  // the chosen enemy's row
    int cheatRow = kNoCheatRow;                   // the row that a developer has chosen

    int& HintIndex() { return listIndexStrongWeakPointQueue.at(indexQueue); }
    // A row needn't have all six hints. If there is no hint at the current index, this function goes on to
    // the next one, or with a `direction` of -1 to the one before. It returns false if the row has no hints.
    // OnFrame raises the index from 5 to 6. From there this function goes on to 1, so hint 0 is left out.
    bool FindHint(int direction) {
        for (int tries = 0; tries <= kHintCount; ++tries) {
            if (record->IndexAvaliable(HintIndex())) return true;
            HintIndex() = (HintIndex() + direction + kHintCount) % kHintCount;
        }
        return false;
    }
};
engine::PerRun<EnemyChoice> enemyChoice;

// The battle that the player has chosen, or else the first battle.
const BattleConfig* ChosenBattle() {
    constexpr int kFirstBattle = 1;
    return DSystem::instance()->GetConfigByID(std::max(DSystem::instance()->curBattleIDSelect, kFirstBattle));
}

// The tower keeps the waves of all floors in one table. Other missions tell in which table their waves are.
std::vector<int> EnemiesOf(const BattleConfig& battle) {
    ConfigManager& tables = *ConfigManager::instance();
    const bool isTower = DSystem::instance()->missiontype() == MissionType::Extreme;
    const ConfigMission* missions =
        isTower ? tables.configMission() : tables.GetConfigMission(battle.SpawnV2, battle.missionID);
    return missions->GetAllZombieId(battle.missionID);
}

// The line is a thin box, which is as long as the distance and turned towards `to`.
void DrawLine(engine::Box& line, Vec2 from, Vec2 to) {
    line.SetOffset((from + to) / 2);
    line.SetWidth(Distance(from, to));
    line.Object().SetLocalAngles(
        {0, 0, std::atan2(to.y - from.y, to.x - from.x) * engine::kDegreesPerRadian});
}

}  // namespace

// The enemy is chosen in this order:
// - the enemy of the row that a developer has chosen;
// - the enemy whom the table names for this battle;
// - from the queue, the first enemy who takes part in this battle;
// - the enemy who is now at the last chosen place of the queue.
ConfigBeforeLoadingRecord* LoadInBattle::GetConfigBeforeLoadingRecord() {
    EnemyChoice& choice = *enemyChoice;
    const ConfigBeforeLoading& table = *ConfigManager::instance()->ConfigBeforeLoading();
    const BattleConfig* battle = ChosenBattle();
    if (table.records.empty() || !battle) {
        choice.record = nullptr;
        return nullptr;
    }
    std::vector<int>& queue = choice.listZombieIDQueue;
    const MissionType missionType = DSystem::instance()->missiontype();
    const bool isOtherTable = choice.cacheMissionType != missionType;
    choice.cacheMissionType = missionType;
    if (isOtherTable) {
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
    choice.record = table.GetConfigBeforeLoadingByID(battle->battleInfoID);
    // Here `indexQueue` still belongs to the enemy who was chosen before. So OnFrame uses his hint index, and
    // moves him to the end of the queue.
    if (choice.record) return choice.record;
    const std::vector<int> enemies = EnemiesOf(*battle);
    const auto first = std::ranges::find_first_of(queue, enemies);
    if (first != queue.end()) choice.indexQueue = first - queue.begin();
    choice.record = table.GetConfigBeforeLoadingByZombieIDID(queue[choice.indexQueue]);
    return choice.record;
}

engine::TemplateRef LoadInBattle::PortraitOf(const ZombieRecord& zombie) {
    if (const auto portrait = engine::Template::Named("Prefab/Portrait/" + zombie.name)) return portrait;
    if (zombie.bundleName.empty()) return engine::Template::Named(zombie.resourcesPath);
    return BundleUtil::LoadGameObjectFromBundle(zombie.bundleName, zombie.prefabName);
}

int LoadInBattle::Show() {
    enemyChoice->cheatRow = kNoCheatRow;
    const BattleConfig* battle = ChosenBattle();
    if (battle) PlaceBackdrop::ComeTo(*battle);
    const ConfigBeforeLoading& table = *ConfigManager::instance()->ConfigBeforeLoading();
    const auto* rowOfBattle =
        battle && !table.records.empty() ? table.GetConfigBeforeLoadingByID(battle->battleInfoID) : nullptr;
    if (rowOfBattle && rowOfBattle->UseConfigAfterLoading != 0) return rowOfBattle->UseConfigAfterLoading;
    Object().SetActive(true);
    ChooseEnemy();
    ShowRule(battle);
    return 0;
}

// Battles of some types have a rule of their own: in some of them, for example, each shot costs health. The
// screen explains the rule.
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

// Only chooses the enemy. OnFrame shows him as soon as his model has been loaded.
void LoadInBattle::ChooseEnemy() {
    const BattleConfig* battle = ChosenBattle();
    const bool hasBoss = battle && battle->bossID != 0;
    const ConfigBeforeLoadingRecord* record = hasBoss ? nullptr : GetConfigBeforeLoadingRecord();
    int enemyId = record ? record->ZombieID : 0;  // no enemy has the id 0
    if (hasBoss) enemyId = battle->bossID;
    zombie = DSystem::instance()->GetConfigZombie()->GetZombieRecord(enemyId);
    ViewBoss->Object().SetActive(hasBoss);
    if (hasBoss) {
        // A boss's page appears out of a black screen. Other battles have a picture there.
        if (const auto& cover = TransitionManager::instance()) cover->SetupDefaultFadingTexture(nullptr);
        ViewBoss->Init(*battle);
    }
    ViewZombie->SetActive(false);
    zombieName->SetText(zombie && !hasBoss ? ZombiePortrait::NameOf(*zombie) : "");
    figure->SetTemplate(nullptr);
    canvasGroup->SetAlpha(hasBoss ? 0 : 1);  // a boss's page can be read before his model is there
    isFigureShown = false;
    HintTarget.clear();
}

void LoadInBattle::OnFrame() {
    if (isFigureShown) {
        const float step = engine::Time::UnscaledDelta() / kRevealSeconds;
        canvasGroup->SetAlpha(std::max(canvasGroup->Alpha() - step, 0.0f));
        return UpdateCallOut();
    }
    const bool isModelLoaded = zombie && ZombiePortrait::Show(*figure, *zombie);
    if (!isModelLoaded) return;
    // Enemies stand on the lower edge of the figure's box. Those with wings are shown in its middle.
    const bool canFly = engine::FindBone(PortraitOf(*zombie)->Content(), "WingL");
    figure->SetStands(!canFly);
    isFigureShown = true;
    if (ViewBoss->Object().IsActiveSelf()) return;  // a boss's page has no hint
    EnemyChoice& choice = *enemyChoice;
    const bool isChosenByDeveloper = choice.cheatRow >= 0;
    if (!isChosenByDeveloper) ++choice.HintIndex();
    ShowHint();
    // Only the enemies change their places in the queue. A hint index belongs to a place, not to an enemy.
    MoveToEnd(choice.listZombieIDQueue, choice.listZombieIDQueue[choice.indexQueue]);
}

void LoadInBattle::ShowHint() {
    EnemyChoice& choice = *enemyChoice;
    if (!choice.FindHint(/*direction=*/1)) return;
    const int hint = choice.HintIndex();
    ViewZombie->SetActive(true);
    HintTarget = ZombieBone::NameInSkeleton(choice.record->GetZombieBoneNameByIndex(hint));
    leftRight = std::clamp(choice.record->GetLeftOrRightByIndex(hint), 0, 1);
    const bool isStrongPoint = hint % 2 == 0;  // the hints of a row alternate: strong, weak, strong and so on
    for (const auto& title : StrongPoints) title->SetActive(isStrongPoint);
    for (const auto& title : WeakPoints) title->SetActive(!isStrongPoint);
    for (const auto& text : Description)
        text->SetText(DUtil::GetString(choice.record->GetKeyResourceStringByIndex(hint)));
    for (const auto& panel : nodeStart) panel->Object().SetActive(panel == nodeStart[leftRight]);
}

void LoadInBattle::UpdateCallOut() {
    // All positions here are offsets from the middle of the screen. Only `bone` is relative to the figure.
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
    choice.FindHint(/*direction=*/1);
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
