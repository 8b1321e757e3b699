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

// `shown` is the slot of TextChangeEff from which the number that floats up is taken.
void DSystem::AddCounted(int& count, int value, bool hidesNumber, int& shown) {
    if (!hidesNumber) shown = value;
    count = engine::AddClamped(count, value);
    isGameResourceChanged = true;
}

void DSystem::AddWheelTicket(int value, bool hidesNumber, TradeFeature) {
    AddCounted(userData->EST_WheelTicket, value, hidesNumber, TextChangeEff::Slots().estWheelTicket);
    ESTWheelTicketChange();
}

void DSystem::AddESTCoin(int value, bool hidesNumber, TradeFeature) {
    AddCounted(userData->EST_coin, value, hidesNumber, TextChangeEff::Slots().estCoin);
    ESTCoinChange();
}

void DSystem::AddESTToken(int value, bool hidesNumber, TradeFeature) {
    // The total counts all tokens that the player has ever gained, so it doesn't fall when he spends some.
    // The sum is a double because it can be larger than an int. ToInt then limits it.
    userData->EST_totalToken = engine::ToInt(userData->EST_totalToken + std::max<double>(value, 0));
    AddCounted(userData->EST_currentToken, value, hidesNumber, TextChangeEff::Slots().estToken);
    ESTTokenChange();
}

// `destroyTime` is how many seconds the number that floats up stays on the screen.

void DSystem::AddHijackTicket(int value, bool hidesNumber, TradeFeature, float destroyTime) {
    AddCounted(userData->hijackTicket, value, hidesNumber, TextChangeEff::Slots().hijackTicket);
    HijackTicketChange(destroyTime);
}

void DSystem::AddRaidBossTicket(int value, bool hidesNumber, TradeFeature, float destroyTime) {
    AddCounted(userData->raidBossTicket, value, hidesNumber, TextChangeEff::Slots().raidBossTicket);
    RaidBossTicketChange(destroyTime);
}

void DSystem::AddLuckySpinnerTicket(int value, bool hidesNumber, TradeFeature) {
    AddCounted(userData->luckySpinnerTicket, value, hidesNumber, TextChangeEff::Slots().luckySpinnerTicket);
    LuckySpinnerTicketChange();
}

// ---- Tokens and boxes of the older events, which the code calls "lazy events". Enemies dropped event
// tokens. With each of them the player also gains a redemption token ("redemp"), which is spent separately.

void DSystem::SetLazyEventTokens(int tokens) {
    userData->lazyEventTokens = tokens;
    LazyEventTokensChange();
}

void DSystem::AddLazyEventTokens(int value, bool hidesNumber) {
    const bool lacksTokens = value < -userData->lazyEventTokens;
    if (value == 0 || lacksTokens) return;
    if (value > 0) {
        dailyQuestManager->Counter(DailyQuestType::CollectEventItem, value);
        constexpr int kAnyObject = -1;
        questManager->Counter(QuestType::GetDropItemFromZombie, kAnyObject, value, EquipmentType::None);
        userData->redempTokens += value;
    }
    // Spent tokens never float up.
    AddCounted(userData->lazyEventTokens, value, hidesNumber || value < 0,
               TextChangeEff::Slots().tokenamount);
    LazyEventTokensChange();
}

void DSystem::AddRedempTokens(int value, bool hidesNumber) {
    if (value == 0 || value < -userData->redempTokens) return;
    AddCounted(userData->redempTokens, value, hidesNumber, TextChangeEff::Slots().tokenamount);
    LazyEventTokensChange();  // this event announces changes of both kinds of tokens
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

void DSystem::UpdateRedempBox(int box, int value, bool hidesNumber) {
    AddRedempBox(box, value);
    RedempBoxChange();
    // In spite of its name, BattlePassBoxChange makes the number of these boxes float up.
    if (hidesNumber || !BattlePassBoxChange.HasHandlers()) return;
    TextChangeEff::Slots().boxId = box + kFirstEventBoxIcon;
    TextChangeEff::Slots().boxAmout = value;
    BattlePassBoxChange();
}

// ---- Skin parts and small counters

void DSystem::AddSkinPart(int gun, int skin, int number, bool hidesNumber) {
    userData->GunSkinData()
        .at(ConfigManager::instance()->configItem()->GetPicNameFromID(gun))
        .AddPart(skin, number);
    if (hidesNumber)
        SkinPartChange();
    else
        AddSkinPartVisual(gun, skin, number);  // also posts SkinPartChange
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

// ---- Gift codes that the player has used. If there are too many, the oldest ones are forgotten.

void DSystem::AddUsedGiftCode(const std::string& code) {
    std::vector<std::string>& codes = userData->usedGiftCode;
    while (codes.size() >= kGiftCodesKept) codes.erase(codes.begin());
    codes.push_back(code);
    engine::SettingsStore::SetText("usedGiftCode", SaveText::Of(codes));
}

bool DSystem::CheckUsedGiftCode(std::string_view code) const { return IsOneOf(code, userData->usedGiftCode); }

}  // namespace Orvale
