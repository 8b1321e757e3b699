#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "effects/text_change_eff.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/save/save_text.h"
#include "game/user_data.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/quest_manager.h"
#include "terms/quest_type.h"
#include "ui/actions/gear_actions.h"
#include "ui/game_director.h"

namespace Orvale {

namespace {
constexpr std::size_t kGiftCodesKept = 100;
constexpr int kFirstEventBoxIcon = 5000;  // the icon of an event's box has this number plus the box's own
}  // namespace

void DSystem::AddCounted(int& count, int value, bool invi, int& shown) {
    if (!invi) shown = value;
    count = engine::AddClamped(count, value);
    isGameResourceChanged = true;
}

void DSystem::AddWheelTicket(int value, bool invi, TradeFeature) {
    AddCounted(userData->EST_WheelTicket, value, invi, TextChangeEff::Slots().estWheelTicket);
    ESTWheelTicketChange();
}

void DSystem::AddESTCoin(int value, bool invi, TradeFeature) {
    AddCounted(userData->EST_coin, value, invi, TextChangeEff::Slots().estCoin);
    ESTCoinChange();
}

void DSystem::AddESTToken(int value, bool invi, TradeFeature) {
    userData->EST_totalToken = engine::ToInt(userData->EST_totalToken + std::max<double>(value, 0));
    AddCounted(userData->EST_currentToken, value, invi, TextChangeEff::Slots().estToken);
    ESTTokenChange();
}

void DSystem::AddHijackTicket(int value, bool invi, TradeFeature, float destroyTime) {
    AddCounted(userData->hijackTicket, value, invi, TextChangeEff::Slots().hijackTicket);
    HijackTicketChange(destroyTime);
}

void DSystem::AddRaidBossTicket(int value, bool invi, TradeFeature, float destroyTime) {
    AddCounted(userData->raidBossTicket, value, invi, TextChangeEff::Slots().raidBossTicket);
    RaidBossTicketChange(destroyTime);
}

void DSystem::AddLuckySpinnerTicket(int value, bool invi, TradeFeature) {
    AddCounted(userData->luckySpinnerTicket, value, invi, TextChangeEff::Slots().luckySpinnerTicket);
    LuckySpinnerTicketChange();
}

// ---- Tokens and boxes of the older events

void DSystem::SetLazyEventTokens(int tokens) {
    userData->lazyEventTokens = tokens;
    LazyEventTokensChange();
}

void DSystem::AddLazyEventTokens(int value, bool invi) {
    const bool lacksTokens = value < -userData->lazyEventTokens;
    if (value == 0 || lacksTokens) return;
    if (value > 0) {
        dailyQuestManager->Counter(DailyQuestType::CollectEventItem, value);
        questManager->Counter(QuestType::GetDropItemFromZombie, /*objType=*/-1, value, EquipmentType::None);
        userData->redempTokens += value;
    }
    AddCounted(userData->lazyEventTokens, value, invi || value < 0, TextChangeEff::Slots().tokenamount);
    LazyEventTokensChange();
}

void DSystem::AddRedempTokens(int value, bool invi) {
    if (value == 0 || value < -userData->redempTokens) return;
    AddCounted(userData->redempTokens, value, invi, TextChangeEff::Slots().tokenamount);
    LazyEventTokensChange();
}

// The record keeps the event's boxes as a list of pairs: a box's number, then how many the player has.
int DSystem::GetRedempBoxAmount(int box) const {
    const std::vector<int>& boxes = userData->eventBoxes;
    for (std::size_t i = 0; i + 1 < boxes.size(); i += 2)
        if (boxes[i] == box) return boxes[i + 1];
    return 0;
}

void DSystem::AddRedempBox(int box, int value) {
    std::vector<int>& boxes = userData->eventBoxes;
    std::size_t i = 0;
    while (i + 1 < boxes.size() && boxes[i] != box) i += 2;
    if (i + 1 >= boxes.size()) boxes.insert(boxes.end(), {box, 0});
    boxes[i + 1] += value;
}

void DSystem::UpdateRedempBox(int box, int value, bool invi) {
    AddRedempBox(box, value);
    RedempBoxChange();
    if (invi || !BattlePassBoxChange.HasHandlers()) return;
    TextChangeEff::Slots().boxId = box + kFirstEventBoxIcon;
    TextChangeEff::Slots().boxAmout = value;
    BattlePassBoxChange();
}

// ---- Skin parts and small counters

void DSystem::AddSkinPart(int gun, int skin, int number, bool invi) {
    userData->GunSkinData()
        .at(ConfigManager::instance()->configItem()->GetPicNameFromID(gun))
        .AddPart(skin, number);
    if (invi)
        SkinPartChange();
    else
        AddSkinPartVisual(gun, skin, number);
    GameDirector::Events().HandleEvent(WeaponShopUIActionEvent(WeaponShopUIAction::RefreshFragment));
}

// Only shows the number that floats up. The parts themselves are not added here.
void DSystem::AddSkinPartVisual(int gun, int skin, int number) {
    TextChangeEff::ChangeSlots& shown = TextChangeEff::Slots();
    shown.skinpartamount = number;
    shown.gunid = gun;
    shown.skinid = skin;
    SkinPartChange();
}

void DSystem::SetQuestCard(int cards) {
    userData->questCard = cards;
    QuestCardChange();
}

void DSystem::SetLegacyCollectionMissionProgress(int missions) {
    userData->legacyCollectionMainMissionCompleted = missions;
    LegacyCollectionProgressChange();
}

// ---- Gift codes

void DSystem::AddUsedGiftCode(const std::string& code) {
    std::vector<std::string>& codes = userData->usedGiftCode;
    while (codes.size() >= kGiftCodesKept) codes.erase(codes.begin());
    codes.push_back(code);
    engine::SettingsStore::SetText("usedGiftCode", SaveText::Of(codes));
}

bool DSystem::CheckUsedGiftCode(std::string_view code) const { return IsOneOf(code, userData->usedGiftCode); }

}  // namespace Orvale
