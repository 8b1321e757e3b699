#include "unused/liveops/mystery_event.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "config/tables/cards/config_spin.h"
#include "config/tables/rewards/config_mystery_reward.h"
#include "core/string_util.h"
#include "debug/cheats/cheats_only.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "terms/effect_id.h"
#include "terms/trade_feature.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "unused/liveops/older_event_controllers.h"

namespace Orvale {

using engine::DateTime, engine::Random;

DESCRIBE(MysteryRewardItem, IconSprt, NumberLbl, ReceivedObj, Highlight)
DESCRIBE(MysteryEvent, items, Lbprice, lbEventName, lbEventTime, _limitCountDown, iconDiamond, cover,
         CheatBtn, _killTrakHolder, purchaseBtn, AnimSpinCurve, SplitPerRewardTime, DoPurchase, ShowInfo,
         Reset)

namespace {

constexpr int kCashPrize = 0, kGoldPrize = 1, kSkinPrize = 10;
constexpr int kStockLeftText = 8081, kEndsText = 5273, kWonText = 5610, kSpinTitle = 5743, kSpinText = 5744;

}  // namespace

void MysteryRewardItem::SetData(const ConfigMysteryRewardRecord& reward) {
    Record = &reward;
    NumberLbl->SetText(reward.type == kSkinPrize ? reward.name : std::to_string(reward.num));
    IconSprt->SetPicture(GUIManager::instance()->GetSpriteRGBA(reward.picName));
    Highlight->SetActive(false);
}

void MysteryRewardItem::SetReceived(bool isReceived) {
    ReceivedObj->SetActive(isReceived);
    IconSprt->SetAlpha(isReceived ? 0.5f : 1);
}

// ---- The board

MysteryEventData& MysteryEvent::Progress() { return MysteryEventController::instance()->CurSpinData(); }
bool MysteryEvent::IsReceived(Reward reward) {
    return std::ranges::count(Progress().ReceivedMysteryRewards, reward->id) > 0;
}

void MysteryEvent::SetBoard(std::vector<Reward> rewards) {
    configs = std::move(rewards);
    pricesList.clear();
    for (const Reward reward : configs) pricesList.push_back(reward->price);
    std::ranges::sort(pricesList);
    items.Show(configs, [](MysteryRewardItem& item, Reward reward) {
        item.SetData(*reward);
        item.SetReceived(IsReceived(reward));
    });
}

MysteryRewardItem* MysteryEvent::CellOf(int id) const {
    for (int i = 0; i < items.Count(); ++i)
        if (items[i].Record->id == id) return &items[i];
    return nullptr;
}

void MysteryEvent::ShowEvent() {
    cover->SetActive(false);
    SetBoard(configs);
    CheatBtn->SetActive(AreCheatsOn());
    const auto* event = MysteryEventController::instance()->CurSpinRecord();
    lbEventName->SetText(event ? event->name : "");
    GuiManager::instance()->TrackShowPopup(this);
    UpdatePrice();
    SetupKillTrak();
}

void MysteryEvent::OnFrame() {
    constexpr std::int64_t kMoreThanThreeDays = 2'592'010'000'000;
    const std::int64_t left =
        DateTime().Ticks() - ServerConfigManager::instance()->Now().Ticks();  // no event has dates
    lbEventTime->SetColour(engine::Colour::Hex(left >= kMoreThanThreeDays ? 0x00FF00 : 0xFF0000));
    lbEventTime->SetText(left < 0 ? "Ended" : DUtil::ParseString(kEndsText, DUtil::TimeToStringFull(left)));
}

// ---- The price

std::string MysteryEvent::GetPrice() const {
    const int spins = Progress().MysteryReceivedRank;
    return spins < std::ssize(pricesList) ? std::to_string(pricesList[spins]) : "";
}

void MysteryEvent::UpdatePrice() {
    const std::string price = GetPrice();
    purchaseBtn->SetInteractable(!price.empty());
    iconDiamond->SetActive(price != "0");
    Lbprice->SetText(price == "0"                           ? "FREE"
                     : price.empty() && !pricesList.empty() ? std::to_string(pricesList.back())
                                                            : price);
}

// ---- The draw. The weight of what he has goes to the rest of its rarity.

int MysteryEvent::WeightOf(Reward reward) { return reward->weight * reward->typeWeight; }

int MysteryEvent::WeightBonus(Reward reward) const {
    int freed = 0, left = 0;
    for (const Reward other : configs)
        if (other->rarity == reward->rarity)
            IsReceived(other) ? void(freed += WeightOf(other)) : void(++left);
    return left > 0 ? freed / left : 0;
}

std::vector<MysteryEvent::Reward> MysteryEvent::Available() const {
    const auto received = std::ssize(Progress().ReceivedMysteryRewards);
    std::vector<Reward> rewards = configs;
    std::erase_if(rewards,
                  [=](Reward reward) { return reward->availableAfterTurn > received || IsReceived(reward); });
    return rewards;
}

int MysteryEvent::GenerateRewardID() const {
    const std::vector<Reward> rewards = Available();
    if (rewards.size() == 1) return rewards.front()->id;
    int total = 0;
    for (const Reward reward : rewards) total += WeightOf(reward) + WeightBonus(reward);
    if (total < 1) return -1;
    int drawn = Random::Range(0, total);
    for (const Reward reward : rewards)
        if ((drawn -= WeightOf(reward) + WeightBonus(reward)) < 0) return reward->id;
    return -1;
}

// ---- A spin

void MysteryEvent::DoPurchase() {
    if (!spin.IsRunning()) spin = StartRoutine(Spin());
}

engine::Routine<> MysteryEvent::Spin() {
    constexpr float kTotalSeconds = 4, kLastStep = 3.6f;
    co_await engine::Seconds(0.1f);
    const int id = GenerateRewardID();
    if (id == -1 || !DSystem::instance()->isSpentGoldSuccess) co_return;
    MysteryEventData& progress = Progress();
    if (progress.SpinCount++ == 0) progress.SpinDate = ServerConfigManager::instance()->lServerTime();
    cover->SetActive(true);
    const bool isLast = Available().size() == 1;
    for (float passed = 0, step = 0; !isLast && passed < kTotalSeconds; passed += step) {
        const std::vector<Reward> rest = Available();
        MysteryRewardItem* lit =
            CellOf(passed < kLastStep ? rest[Random::Range(0, static_cast<int>(rest.size()))]->id : id);
        lit->ActiveHighlightEff(true);
        SoundManager::instance()->PlayAudio2D(EffectID::Spin);
        step = std::max(AnimSpinCurve.At(passed / kTotalSeconds) * SplitPerRewardTime, 0.02f);
        co_await engine::Seconds(step);
        lit->ActiveHighlightEff(false);
    }
    Receive(id);
    co_await engine::Seconds(1.5f);
    const Reward reward = CellOf(id)->Record;
    const GiftRewardType kind = reward->type == kCashPrize   ? GiftRewardType::GameMoney
                                : reward->type == kSkinPrize ? GiftRewardType::GunSkin
                                                             : GiftRewardType::PayMoney;
    DMessageBox::instance()->ShowMultiRewards("CONGRATULATION!", DUtil::GetString(kWonText),
                                              [] { DMessageBox::instance()->Hide(); },
                                              {{kind, reward->num, reward->subId, reward->picName}});
    cover->SetActive(false);
}

void MysteryEvent::Receive(int id) {
    MysteryRewardItem& cell = *CellOf(id);
    MysteryEventData& progress = Progress();
    progress.ReceivedMysteryRewards.push_back(id);
    progress.ReceivedMysteryRewardsType.push_back(cell.Record->type);
    ++progress.MysteryReceivedRank;
    DSystem::instance()->SaveGame();
    cell.SetReceived(true);
    cell.ActiveHighlightEff(true);
    SoundManager::instance()->PlayAudio2D(cell.Record->rarity == "ssr"  ? EffectID::Mystery_Win_Bigest
                                          : cell.Record->rarity == "sr" ? EffectID::Mystery_Win_Big
                                                                        : EffectID::Mystery_Win);
    UpdatePrice();
}

void MysteryEvent::AddReward(const ConfigMysteryRewardRecord& record) {
    constexpr TradeFeature kSource = TradeFeature::EventMystery;
    DSystem& game = *DSystem::instance();
    if (record.type == kCashPrize) game.AddGameMoney(record.num, kSource);
    if (record.type == kGoldPrize) game.AddPayMoney(record.num, kSource);
    if (record.type == kSkinPrize) game.UnlockGunSkinOnly(record.picName, record.subId, false);
}

void MysteryEvent::Reset() {
    if (!AreCheatsOn()) return;
    Progress().Reset();
    ShowEvent();
    DSystem::instance()->SaveGameLocal();
}

void MysteryEvent::ShowInfo() {
    std::string text = DUtil::GetString(kSpinText);
    if (MysteryEventController::instance()->CurSpinId == 1) {
        text.clear();
        for (int line = 8252; line <= 8257; ++line)
            text += DUtil::GetString(line) + (line < 8257 ? "\n\n" : "\n");
    }
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kSpinTitle), text);
}

// ---- The stock: so many in each half of a day

int MysteryEvent::RemainingStock(const DateTime& start) {
    constexpr std::array kSales{3000, 2000, 1500, 1000, 800, 500, 500, 400, 200, 90, 10};
    const engine::TimeSpan passed = engine::WallClock::Now() - start;
    const int hours = engine::ToInt(passed.TotalDays() + passed.TotalHours()), block = hours / 12;
    if (block < 0 || block >= std::ssize(kSales)) return 0;
    const float sold =
        (static_cast<float>(hours) / 12 - static_cast<float>(block)) * static_cast<float>(kSales[block]);
    return std::accumulate(kSales.begin() + block, kSales.end(), 0) - engine::ToInt(std::floor(sold));
}

void MysteryEvent::SetupKillTrak() {
    const auto* event = MysteryEventController::instance()->CurSpinRecord();
    const int left = event && event->killtrak ? RemainingStock(DateTime()) : 0;
    _killTrakHolder->SetActive(left > 0);
    if (left < 1) return;
    KillTrakLastShownCount.Set(std::min(left, KillTrakLastShownCount.Get()));
    _limitCountDown->SetText(StringUtil::FormatNumber(KillTrakLastShownCount.Get(), false) + " " +
                             DUtil::GetString(kStockLeftText));
}

}  // namespace Orvale
