/*
 * Runs a board of rewards from which each spin wins one that the player does not have yet.
 * SetBoard fills the cells and the sorted prices, ShowEvent refreshes the screen, and DoPurchase
 * starts the Spin routine, which draws an id, moves a light over the board and hands the id to
 * Receive. What was won lives in the MysteryEventData of the current spin, and the price, the
 * weights and the marks on the cells are worked out from it. The board has to be set before a
 * spin, since the ids drawn are looked up among its cells.
 */
#include "unused/liveops/mystery_event.h"

#include <algorithm>
#include <utility>

#include "config/config_manager.h"
#include "config/tables/cards/config_spin.h"
#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "core/is_one_of.h"
#include "debug/cheats/cheats_only.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/data/date_time.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/records/skin_data.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "liveops/event_statics.h"
#include "terms/effect_id.h"
#include "terms/trade_feature.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "unused/config/tables/rewards/config_mystery_reward.h"
#include "unused/liveops/older_event_controllers.h"
#include "unused/meta/spinner/spin_sub_store.h"
#include "unused/ui/host/shape_layout.h"

namespace Orvale {

using engine::DateTime, engine::Random;

DESCRIBE(MysteryRewardItem, IconSprt, NumberLbl, ReceivedObj, Highlight, Select)
DESCRIBE(MysteryEvent, items, Lbprice, lbEventName, lbEventTime, _limitCountDown, iconDiamond, cover,
         CheatBtn, _killTrakHolder, purchaseBtn, AnimSpinCurve, SplitPerRewardTime, isSpinLegacy, DoPurchase,
         ShowInfo, Reset)

namespace {

constexpr int kEndsText = 5273, kSpinTitle = 5743, kSpinText = 5744;

MysteryRewardType TypeOfPrize(const ConfigMysteryRewardRecord& reward) {
    return MysteryRewardType{reward.type};
}

// An empty picture means that the type has no fixed look, and ShowPicture then leaves the image as
// it was.
struct PrizeLook {
    std::string_view picture;
    bool hasNumber = true;
};
PrizeLook LookOfPrize(MysteryRewardType type) {
    switch (type) {
        using enum MysteryRewardType;
        case GameMoney:
            return {"Icon_Money3"};
        case PayMoney:
            return {"Icon_Gold1"};
        case Grenade:
            return {"ItemGra"};
        case Aidkit:
            return {"ItemAID"};
        case Damage:
            return {"50Dam"};
        case Critical:
            return {"DoubleFatal"};
        case FireRate:
            return {"30Firerate"};
        case NoReloadLimited:
            return {"NoReload", false};
        case InfityBulletLimited:
            return {"InfiBullet", false};
        case CrossbowPiece:
            return {"skin_part"};
        case CrossbowTicketf1:
        case CrossbowTicketf2:
        case CrossbowTicketf3:
        case CrossbowTicketf4:
            return {"monkeyTicket_f0"};
        case BattlePass:
            return {"BattlePassIconPaid", false};
        case GunToken:
            return {"GunToken", false};
        default:
            return {};
    }
}

}  // namespace

// Keeps a pointer to the reward and no copy, so the record has to outlive the cell.
void MysteryRewardItem::SetData(const ConfigMysteryRewardRecord& reward, Callback onSelect) {
    Record = &reward;
    callback = std::move(onSelect);
    ShowPicture();
    Highlight->SetActive(false);
}

// The number is cleared first because several paths below return without writing one, and a cell
// used again would go on showing the old number.
void MysteryRewardItem::ShowPicture() {
    GUIManager& screens = *GUIManager::instance();
    ConfigManager& tables = *ConfigManager::instance();
    NumberLbl->SetText("");
    if (TypeOfPrize(*Record) == MysteryRewardType::GunSkin) {
        if (Record->picName.empty()) return engine::log::Error("1Record.picName ");
        if (!tables.configItemSkin()->GetSkinRecord(Record->picName, Record->subId))
            return engine::log::Error("2Record.picName " + Record->picName);
        return screens.LoadSpriteGunOrSkin(*IconSprt,
                                           GunSkinManager::LookName(Record->picName, Record->subId));
    }
    if (TypeOfPrize(*Record) == MysteryRewardType::Gloves) {
        const HandSkinRecord* const gloves = tables.configHandSkin()->GetIDSkinRecords(Record->subId);
        if (gloves) screens.LoadOrDownloadSkin(*IconSprt, gloves->picName, false);
        return;
    }
    // Skins and gloves have returned by now, as their pictures depend on the record; what is left
    // goes by type alone.
    const PrizeLook look = LookOfPrize(TypeOfPrize(*Record));
    if (look.picture.empty()) return;
    IconSprt->SetPicture(screens.GetSpriteRGBA(look.picture));
    if (look.hasNumber) NumberLbl->SetText(DUtil::GetStringFormatNum(Record->num));
}

void MysteryRewardItem::SetReceived(bool isReceived) {
    ReceivedObj->SetActive(isReceived);
    IconSprt->SetAlpha(isReceived ? 0.5f : 1);
}

// ---- The board

MysteryEventData& MysteryEvent::Progress() { return MysteryEventController::instance()->CurSpinData(); }
bool MysteryEvent::IsReceived(Reward reward) {
    return IsOneOf(reward->id, Progress().ReceivedMysteryRewards);
}

// The prices are sorted apart from the rewards, because a price belongs to the turn and not to
// what is won. Rewards priced 30, 0 and 10 give 0, 10, 30, so the first spin is free whichever
// reward it brings.
void MysteryEvent::SetBoard(std::vector<Reward> rewards) {
    configs = std::move(rewards);
    pricesList.clear();
    for (const Reward reward : configs) pricesList.push_back(reward->price);
    std::ranges::sort(pricesList);
    items.Show(configs, [this](MysteryRewardItem& item, Reward reward) {
        item.SetData(*reward, [this](const ConfigMysteryRewardRecord& tapped) { SelectReward(tapped); });
        item.SetReceived(IsReceived(reward));
    });
}

// Null for an id that is not on the board, such as the -1 that stands for no earlier choice.
// Receive and Spin use the result directly, which holds because they pass an id drawn from the
// same configs that fill the cells.
MysteryRewardItem* MysteryEvent::CellOf(int id) const {
    for (int i = 0; i < items.Count(); ++i)
        if (items[i].Record->id == id) return &items[i];
    return nullptr;
}

// The sound goes with switching off as well as on; an id without a cell stays silent.
void MysteryEvent::ActiveHighlight(int id, bool isOn) {
    MysteryRewardItem* const cell = CellOf(id);
    if (!cell) return;
    cell->ActiveHighlightEff(isOn);
    SoundManager::instance()->PlayAudio2D(EffectID::Spin);
}

void MysteryEvent::SelectReward(const ConfigMysteryRewardRecord& record) {
    ActiveHighlight(oldSelectId, false);
    // The new id is stored while the argument is made, after the line above has used the old one.
    // Swapping the two lines would leave the old light on.
    ActiveHighlight(oldSelectId = record.id, true);
}

void MysteryEvent::ShowEvent() {
    // Spin raises the cover and lowers it at its end, but OnDisable can stop it in between, so the
    // cover is cleared here.
    cover->SetActive(false);
    CheckNewSpins();
    // SetBoard takes its list by value, so passing configs itself works on a copy. It is called
    // again to bring the received marks up to date.
    SetBoard(configs);
    CheatBtn->SetActive(AreCheatsOn());
    lbEventName->SetText(EventStatics::currentMysteryEventLogName);
    GuiManager::instance()->TrackShowPopup(this);
    UpdatePrice();
    CheckKillTrak();
}

// Acts when the count rises above the highest seen by this screen. Going from 0 to 1 is just
// remembered; going from 1 to 2 applies the layout and raises the event; a second call with 2 does
// nothing.
void MysteryEvent::CheckNewSpins() {
    const int spins = MysteryEventController::NumOfSpin();
    if (spins <= num_of_spin) return;
    num_of_spin = spins;
    if (spins < 2) return;
    if (const auto layout = Get<ShapeLayout>()) layout->Apply();  // with room for their buttons
    MysteryEventController::instance()->CallChangeSpinAction();
}

void MysteryEvent::OnFrame() {
    constexpr std::int64_t kMoreThanThreeDays = 2'592'010'000'000;
    // No event has dates.
    const std::int64_t left = DateTime().Ticks() - ServerConfigManager::instance()->Now().Ticks();
    lbEventTime->SetColour(engine::Colour::Hex(left >= kMoreThanThreeDays ? 0x00FF00 : 0xFF0000));
    lbEventTime->SetText(left < 0 ? "Ended" : DUtil::ParseString(kEndsText, DUtil::TimeToStringFull(left)));
}

// ---- The price

std::string MysteryEvent::GetPrice() const {
    // The number of rewards won is also the index of the next price. With three prices, 0 gives
    // the lowest, 2 the highest, and 3 gives the empty text.
    const int spins = Progress().MysteryReceivedRank;
    return spins < std::ssize(pricesList) ? std::to_string(pricesList[spins]) : "";
}

// An empty price locks the button but leaves the last price on the label. A price of 0 reads FREE
// and hides the diamond.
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

// Shares out the weight of the received rewards of one rarity equally among those of it not yet
// received. If 40 is freed and three are left, each gets 13, as the division drops the remainder.
// With none left the answer is 0, which also avoids dividing by zero. Rewards still held back by
// availableAfterTurn count among those left, though they are not in the draw.
int MysteryEvent::WeightBonus(Reward reward) const {
    int freed = 0, left = 0;
    for (const Reward other : configs)
        if (other->rarity == reward->rarity)
            IsReceived(other) ? void(freed += WeightOf(other)) : void(++left);
    return left > 0 ? freed / left : 0;
}

// A reward with availableAfterTurn 3 stays out until three have been won. The list is a copy, so
// configs keeps the full board that WeightBonus needs.
std::vector<MysteryEvent::Reward> MysteryEvent::Available() const {
    const auto received = std::ssize(Progress().ReceivedMysteryRewards);
    std::vector<Reward> rewards = configs;
    std::erase_if(rewards,
                  [=](Reward reward) { return reward->availableAfterTurn > received || IsReceived(reward); });
    return rewards;
}

int MysteryEvent::GenerateRewardID() const {
    const std::vector<Reward> rewards = Available();
    // The last one left is won whatever its weight, even one of 0, which the draw below could not
    // pick.
    if (rewards.size() == 1) return rewards.front()->id;
    int total = 0;
    for (const Reward reward : rewards) total += WeightOf(reward) + WeightBonus(reward);
    if (total < 1) return -1;
    // The upper end is not part of the range, so drawn stays below total and the loop finds a
    // reward. With shares of 50, 30 and 20, a draw of 65 becomes 15 after the first and -15 after
    // the second, which wins.
    int drawn = Random::Range(0, total);
    for (const Reward reward : rewards)
        if ((drawn -= WeightOf(reward) + WeightBonus(reward)) < 0) return reward->id;
    return -1;
}

// ---- A spin

void MysteryEvent::DoPurchase() {
    // While a spin is running a further call does nothing, so two draws cannot overlap.
    if (!spin.IsRunning()) spin = StartRoutine(Spin());
}

// The prize is settled before the light starts to move, so the run of lights is for show and does
// not affect the result. The routine waits, draws, plays the lights, records the win through
// Receive and then tells the player.
engine::Routine<> MysteryEvent::Spin() {
    constexpr float kTotalSeconds = 4, kLastStep = 3.6f;
    co_await engine::Seconds(0.1f);
    const int id = GenerateRewardID();
    // Leaves before progress is touched, so a draw without a result or a failed spend records
    // nothing.
    if (id == -1 || !DSystem::instance()->isSpentGoldSuccess) co_return;
    MysteryEventData& progress = Progress();
    // The date is stored together with the first counted spin; once SpinCount is 1, later spins
    // change neither.
    if (!isSpinLegacy && progress.SpinCount < 1) {
        progress.SpinDate = ServerConfigManager::instance()->lServerTime();
        ++progress.SpinCount;
    }
    // Receive leaves the winning cell lit, so the next spin puts that light out. The exchange
    // stores the new id and returns the old one, -1 on the first spin.
    ActiveHighlight(std::exchange(rewardGeneratedIndex, id), false);
    cover->SetActive(true);
    // Has to be read before Receive takes the prize out of the list. With a single reward left
    // there is nothing to choose between, and the run of lights is skipped.
    const bool isLast = Available().size() == 1;
    for (float passed = 0, step = 0; !isLast && passed < kTotalSeconds; passed += step) {
        const std::vector<Reward> rest = Available();
        // Until 3.6 seconds the light jumps at random, and a cell may come up twice running; from
        // then on it stays on the drawn reward.
        const int lit = passed < kLastStep ? rest[Random::Range(0, static_cast<int>(rest.size()))]->id : id;
        ActiveHighlight(lit, true);
        // A curve value of 0.4 with a split of 0.15 gives steps of 0.06 seconds, and a value of 3
        // gives 0.45. The lower bound keeps time moving: a step of 0 would never end the loop.
        step = std::max(AnimSpinCurve.At(passed / kTotalSeconds) * SplitPerRewardTime, 0.02f);
        co_await engine::Seconds(step);
        ActiveHighlight(lit, false);
    }
    // Recorded and saved before the pause and the message, so a screen closed during them does not
    // lose the win.
    Receive(id);
    co_await engine::Seconds(1.5f);
    const Reward reward = CellOf(id)->Record;
    const MysteryRewardType type = TypeOfPrize(*reward);
    const GiftRewardType kind = type == MysteryRewardType::GameMoney ? GiftRewardType::GameMoney
                                : type == MysteryRewardType::GunSkin ? GiftRewardType::GunSkin
                                                                     : GiftRewardType::PayMoney;
    const std::vector<GiftRewardData> gifts{{kind, reward->num, reward->subId, reward->picName}};
    SpinSubStore::TellOfReward(*reward, gifts);
    cover->SetActive(false);
}

void MysteryEvent::Receive(int id) {
    MysteryRewardItem& cell = *CellOf(id);
    MysteryEventData& progress = Progress();
    // The two lists run in step, one entry per win, and the rank is their length. They have to
    // grow together, as the price goes by the rank and the draw by the ids.
    progress.ReceivedMysteryRewards.push_back(id);
    progress.ReceivedMysteryRewardsType.push_back(cell.Record->type);
    ++progress.MysteryReceivedRank;
    DSystem::instance()->isGameResourceChanged = true;
    DSystem::instance()->SaveGame();
    cell.SetReceived(true);
    cell.ActiveHighlightEff(true);
    SoundManager::instance()->PlayAudio2D(cell.Record->rarity == "ssr"  ? EffectID::Mystery_Win_Bigest
                                          : cell.Record->rarity == "sr" ? EffectID::Mystery_Win_Big
                                                                        : EffectID::Mystery_Win);
    // Comes after the rank has gone up, or the label would repeat the price just used.
    UpdatePrice();
}

void MysteryEvent::AddReward(const ConfigMysteryRewardRecord& record) {
    constexpr TradeFeature kSource = TradeFeature::EventMystery;
    DSystem& game = *DSystem::instance();
    auto& user = *game.userData;
    switch (TypeOfPrize(record)) {
        using enum MysteryRewardType;
        case GameMoney:
            return game.AddGameMoney(record.num, kSource);
        case PayMoney:
            return game.AddPayMoney(record.num, kSource);
        case GunSkin:
            return void(game.UnlockGunSkinOnly(record.picName, record.subId, false));
        case CrossbowPiece:
            // Without a record of this crossbow the parts are not added.
            if (SkinData* const crossbow = user.GunSkinData().Find("Crossbow 001"))
                crossbow->AddPart(0, record.num);
            return;
        case BattlePass:
            user.isLazyEventPaidUser = true;
            // The larger tier is kept, so a prize of tier 1 does not pull a player on tier 3 down.
            user.battlePassTier = std::max(user.battlePassTier, record.num);
            game.isGameResourceChanged = true;
            return game.CallLazyEventTokensChange();
        default:  // what the game no longer has
            return;
    }
}

void MysteryEvent::Reset() {
    if (!AreCheatsOn()) return;
    // Empties the lists and counts but keeps the id. ShowEvent then redraws the cells and the
    // price from the emptied progress.
    Progress().Reset();
    ShowEvent();
    DSystem::instance()->SaveGameLocal();
}

void MysteryEvent::ShowInfo() {
    std::string text = DUtil::GetString(kSpinText);
    // Spin 1 has its own text, put together from six lines, 8252 to 8257, with an empty line
    // between them; other spins use the single general text.
    if (MysteryEventController::instance()->CurSpinId == 1) {
        text.clear();
        for (int line = 8252; line <= 8257; ++line)
            text += DUtil::GetString(line) + (line < 8257 ? "\n\n" : "\n");
    }
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kSpinTitle), text);
}

// ---- The stock

void MysteryEvent::CheckKillTrak() {
    const auto* event = MysteryEventController::instance()->CurSpinRecord();
    // Hidden first, so it stays hidden without a record or without its killtrak mark;
    // InitKillTrakData shows it again if stock is left.
    _killTrakHolder->SetActive(false);
    if (event && event->killtrak) InitKillTrakData(DateTime());  // no event has dates
}

void MysteryEvent::Test_KillTrakData(const DateTime& start) {
    // Puts the stored count back to its default, or the number shown last would cap the one being
    // tested.
    KillTrakLastShownCount.Set(10000);
    InitKillTrakData(start);
}

void MysteryEvent::InitKillTrakData(const DateTime& start) {
    // Time is cut into blocks of twelve hours: 30 hours after the start, the block is 2.
    const int hours = KillTrakStock::HoursSince(start), left = stock.PlannedFrom(hours / 12);
    _killTrakHolder->SetActive(left > 0);
    if (left == 0) return;
    stock.block = hours / 12;
    stock.perSecond = stock.SpeedIn(stock.block);
    stock.counted = 0;
    // The smaller of the calculated stock and the number shown last, so the display does not climb
    // from one opening to the next: 500 calculated after 480 shown stays 480. The result is stored
    // as the next limit.
    stock.atOpening = std::min(left - stock.SoldIn(stock.block, hours), KillTrakLastShownCount.Get());
    KillTrakLastShownCount.Set(stock.atOpening);
    _limitCountDown->SetText(stock.Text());
    // A count already running is left to go on, so reopening the screen does not start a second
    // one on the same label.
    if (stock.atOpening > 0 && stock.IsWorthWatching() && !stockCount.IsRunning())
        stockCount = StartRoutine(stock.Count(_limitCountDown, true));
}

}  // namespace Orvale
