#include "effects/text_change_eff.h"

#include <algorithm>
#include <utility>

#include "effects/destroy_this_timed.h"
#include "effects/effect_pool_manager.h"
#include "effects/par_num_controler.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/scene/template.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "guns/gun_skin_manager.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "player/player_controller.h"
#include "ui/reward_received_manager.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(TextChangeEff, goCen, GOEff, textlb, icon, tweenAlphaShow, lenghtMove, DELAY_PER_EFF)

namespace {

// What a notice is about. The callers also use other numbers: boosts have the id of their kind.
enum NoticeKind {
    kNoticeText = -1,  // a text without an icon
    kNoticeGold = 1,
    kNoticeCash = 2,
    kNoticeExp = 10,
    kNoticeWheelTicket = 11,
    kNoticeEnergy = 12,
    kNoticeEventCoin = 14,
    kNoticeEventToken = 15,
    kNoticeHijackTicket = 16,
    kNoticeRaidTicket = 17,
    kNoticeSpinnerTicket = 18,
    kNoticeFortuneTicket = 19,
    kNoticeCrystal = 20,
    kNoticeDroneBox = 1251,
    kNoticeNormalBox = 1253,
    kNoticeVipBox = 1254,
    kNoticeHighBox = 1255,
    kNoticeToken = 3000,
    kNoticeModuleToken = 3100,
    kNoticeTechToken = 3200,
    kNoticePassExp = 3300,
    kNoticeSkinPart = 4000,
    // Each tech item and each box of the older events has a number of its own, which contains its id. In
    // spite of their names, the next two numbers stand for these boxes, and not for boxes of a pass.
    kNoticeFirstPassBox = 5000,
    kNoticeLastPassBox = 9999,
    kNoticeFirstTech = 6'000'000,
    kNoticeLastTech = 11'999'999
};

// For how many frames the queue waits after a notice about gold or about experience of the pass. After all
// other notices it waits for kUsualGate frames.
constexpr int kGateOfGold = 10, kGateOfPassExp = 3;

// The path of the icon, or an empty text for a notice without one. All kinds that aren't in the list are
// boosts.
std::string IconOfNotice(int kind) {
    static constexpr std::pair<int, const char*> kIcons[] = {{kNoticeGold, "Gold"},
                                                             {kNoticeCash, "Cash"},
                                                             {kNoticeExp, "Star"},
                                                             {kNoticeWheelTicket, "Ticket"},
                                                             {kNoticeEnergy, "Energy"},
                                                             {kNoticeEventCoin, "EventCoin"},
                                                             {kNoticeEventToken, "EventToken"},
                                                             {kNoticeHijackTicket, "HijackTicket"},
                                                             {kNoticeRaidTicket, "RaidTicket"},
                                                             {kNoticeSpinnerTicket, "SpinnerTicket"},
                                                             {kNoticeFortuneTicket, "FortuneTicket"},
                                                             {kNoticeCrystal, "Crystal"},
                                                             {kNoticeDroneBox, "Box"},
                                                             {kNoticeNormalBox, "DroneBoxNormal"},
                                                             {kNoticeVipBox, "DroneBoxVip"},
                                                             {kNoticeHighBox, "DroneBoxHigh"},
                                                             {kNoticeToken, "Token"},
                                                             {kNoticeModuleToken, "ModuleToken"},
                                                             {kNoticeTechToken, "TechToken"},
                                                             {kNoticePassExp, "PassExp"},
                                                             {kNoticeSkinPart, "SkinPart"}};
    const bool isPassBox = kind >= kNoticeFirstPassBox && kind <= kNoticeLastPassBox;
    const bool isTech = kind >= kNoticeFirstTech && kind <= kNoticeLastTech;
    if (kind == kNoticeText || isPassBox || isTech) return "";
    const auto entry = std::ranges::find(kIcons, kind, &std::pair<int, const char*>::first);
    return std::string("Icons/Loot/") + (entry == std::end(kIcons) ? "Boost" : entry->second);
}

}  // namespace

// ---- Listening

void TextChangeEff::OnSceneStart() {
    if (!goCen) return;  // a component without `goCen` shows a notice and doesn't listen
    DSystem& game = *DSystem::instance();
    RewardReceivedManager& rewards = *RewardReceivedManager::instance();
    // Removing the handler first makes sure that it is never in a list twice.
    const auto listen = [this](auto& change, auto handler) {
        change.Remove(this, handler);
        change.Add(this, handler);
    };
    listen(game.GamemoneyChange, &TextChangeEff::GamemoneyChange);
    listen(rewards.GamemoneyChange, &TextChangeEff::GamemoneyChange);
    listen(game.PaymoneyChange, &TextChangeEff::PaymoneyChange);
    listen(rewards.PaymoneyChange, &TextChangeEff::PaymoneyChange);
    listen(game.ESTWheelTicketChange, &TextChangeEff::ESTWheelTicketChange);
    listen(game.ELOWheelOfFortuneTicketChange, &TextChangeEff::ELOWheelOfFortuneTicketChange);
    listen(game.ELOExchangeSpinCrystalChange, &TextChangeEff::ELOExchangeSpinCrystalChange);
    listen(game.ESTCoinChange, &TextChangeEff::ESTCoinChange);
    listen(game.ESTTokenChange, &TextChangeEff::ESTTokenChange);
    listen(game.LuckySpinnerTicketChange, &TextChangeEff::LuckySpinnerTicketChange);
    listen(game.LazyEventTokensChange, &TextChangeEff::LazyTokenChange);
    listen(game.GunModuleTokensChange, &TextChangeEff::GunModuleTokenChange);
    listen(game.TechTokensChange, &TextChangeEff::TechTokenChange);
    listen(game.AddQuestPassEXP, &TextChangeEff::AddQuestPassEXP);
    listen(game.HijackTicketChange, &TextChangeEff::HijackTicketChange);
    listen(game.RaidBossTicketChange, &TextChangeEff::RaidBossTicketChange);
    listen(rewards.EnergyChange, &TextChangeEff::EnergyChange);
    listen(EventShortTimeEnergyController::instance()->EnergyChange, &TextChangeEff::EnergyChange);
    listen(game.BoostItemChange, &TextChangeEff::BoostItemChange);
    listen(game.BattlePassBoxChange, &TextChangeEff::BattlePassBoxChange);
    listen(game.SkinPartChange, &TextChangeEff::SkinPartChange);
    listen(game.OnRaidbossBoxChange, &TextChangeEff::OnRaidbossBoxChange);
    listen(game.ChallengeNoti, &TextChangeEff::ChallangeNoti);
}

// Empties a slot, and queues its amount as a notice such as "+150". An empty slot has no notice.
template <class Amount>
void TextChangeEff::Take(Amount& slot, int kind, int gate, float seconds) {
    if (const Amount value = std::exchange(slot, 0))
        Queue((value > 0 ? "+" : "") + DUtil::GetStringFormatNum(value), value, kind, gate, seconds);
}

void TextChangeEff::GamemoneyChange() { Take(Slots().gamemoney, kNoticeCash); }
void TextChangeEff::PaymoneyChange() { Take(Slots().paymoney, kNoticeGold, kGateOfGold); }
void TextChangeEff::ESTWheelTicketChange() { Take(Slots().estWheelTicket, kNoticeWheelTicket); }
void TextChangeEff::ELOWheelOfFortuneTicketChange() {
    Take(Slots().eloWheelOfFortuneTicket, kNoticeFortuneTicket);
}
void TextChangeEff::ELOExchangeSpinCrystalChange() { Take(Slots().eloExchangeSpinCrystal, kNoticeCrystal); }
void TextChangeEff::ESTCoinChange() { Take(Slots().estCoin, kNoticeEventCoin); }
void TextChangeEff::ESTTokenChange() { Take(Slots().estToken, kNoticeEventToken); }
void TextChangeEff::LuckySpinnerTicketChange() { Take(Slots().luckySpinnerTicket, kNoticeSpinnerTicket); }
void TextChangeEff::LazyTokenChange() { Take(Slots().tokenamount, kNoticeToken); }
void TextChangeEff::GunModuleTokenChange() { Take(Slots().moduletokenamount, kNoticeModuleToken); }
void TextChangeEff::TechTokenChange() { Take(Slots().techtokenamount, kNoticeTechToken); }
void TextChangeEff::AddQuestPassEXP() { Take(Slots().questPassEXP, kNoticePassExp, kGateOfPassExp); }
void TextChangeEff::EXPAmountChange() { Take(Slots().expAmout, kNoticeExp); }
void TextChangeEff::BoostItemChange() { Take(Slots().boostAmount, Slots().boostId); }
void TextChangeEff::BattlePassBoxChange() { Take(Slots().boxAmout, Slots().boxId); }
void TextChangeEff::ChallangeNoti(const std::string& text) {
    Queue(text, /*value=*/0, kNoticeText, kUsualGate, kUsualSeconds);
}

void TextChangeEff::HijackTicketChange(float destroyTime) {
    Take(Slots().hijackTicket, kNoticeHijackTicket, kUsualGate, destroyTime);
}

void TextChangeEff::RaidBossTicketChange(float destroyTime) {
    Take(Slots().raidBossTicket, kNoticeRaidTicket, kUsualGate, destroyTime);
}

void TextChangeEff::EnergyChange(float destroyTime) {
    Take(Slots().energy, kNoticeEnergy, kUsualGate, destroyTime);
}

void TextChangeEff::TechChange() {
    ChangeSlots& slots = Slots();
    Take(slots.techamount, kNoticeFirstTech + slots.techid * 10'000 + slots.techrare * 100 + slots.techlevel);
}

void TextChangeEff::SkinPartChange() {
    const int parts = std::exchange(Slots().skinpartamount, 0);
    if (parts == 0) return;
    const std::string name = DUtil::GetString(GunSkinManager::GetNameID(Slots().gunid, Slots().skinid));
    Queue(engine::Format("{0}x {1}", parts, name), parts, kNoticeSkinPart, kUsualGate, kUsualSeconds);
}

void TextChangeEff::OnRaidbossBoxChange() {
    const RaidBossGachaBox box = Slots().raidBossGachaBox;
    Take(Slots().droneBoxAmount, box == RaidBossGachaBox::Normal ? kNoticeNormalBox
                                 : box == RaidBossGachaBox::Vip  ? kNoticeVipBox
                                 : box == RaidBossGachaBox::High ? kNoticeHighBox
                                                                 : 0);  // 0 has the icon of boosts
}

// Adds a notice to the queue. Then the whole queue waits for `gate` frames, even the notices that were there
// before.
void TextChangeEff::Queue(std::string text, std::int64_t value, int kind, int gate, float seconds) {
    const bool isShowAtPos = std::exchange(Slots().isShowAtPos, false);
    listEff.push_back({std::move(text), value, kind, isShowAtPos, Slots().posShow, seconds});
    timeDelayUpdate = engine::Time::Frame() + gate;
}

// ---- Showing

void TextChangeEff::OnFrame() {
    if (delayCounter > 0) {
        delayCounter -= engine::Time::UnscaledDelta();
        return;
    }
    const bool isGateOpen = static_cast<std::int64_t>(engine::Time::Frame()) > timeDelayUpdate;
    if (listEff.empty() || !isGateOpen) return;
    if (RewardReceivedManager::instance()->IsShowing) return;  // the player is looking at a new gun
    ShowEff(listEff.front());
    listEff.pop_front();
    delayCounter = DELAY_PER_EFF;
}

void TextChangeEff::ShowEff(const TextChangeEffInfo& entry) {
    if (DSystem::instance()->gameCurState == GameState::GAME_STATE_ACTION_PHRASE) return ShowInBattle(entry);
    if (!goCen) return;
    MakeRoomAt(entry.isShowAtPos ? entry.posShow : engine::Vec3{}, entry.isShowAtPos);
    const auto copy = EffectPoolManager::instance()->SpawnEff("Prefab/UI/BigShop/EffTextChange");
    if (!copy) return;
    copy->SetParent(goCen.Get(), engine::SceneObject::Keep::Local);
    copy->SetLocalScale(engine::Vec3::One());
    copy->SetLocalPosition({});
    if (const auto& bar = TopPersistentHUD::Instance(); bar && entry.isShowAtPos)
        copy->SetPosition(bar->CashPos->Parent()->Position());  // `posShow` is measured from here
    copy->Get<DestroyThisTimed>()->ChangeDestroyTime(entry.destroyTime);
    copy->Get<TextChangeEff>()->ShowOneEff(entry.info, entry.pricetype, entry.isShowAtPos, entry.posShow);
}

// A new notice must not cover older ones that began at the same place. In the top bar the older notice
// disappears. In the middle of the screen each older notice moves up by a line.
void TextChangeEff::MakeRoomAt(engine::Vec3 start, bool isInTopBar) {
    constexpr float kLineHeight = 78;  // pixels
    constexpr float kSeconds = 0.15f;
    for (const auto& other : goCen->GetAllBelow<TextChangeEff>()) {
        if (other->start != start) continue;
        if (isInTopBar) {
            other->GOEff->SetActive(false);
            continue;
        }
        ++other->line;
        const engine::Vec3 place = engine::Vec3::Up() * kLineHeight * static_cast<float>(other->line);
        other->rising = engine::Tween::MoveLocal(other->Object(), place, kSeconds).Unscaled();
    }
}

// In a battle only gold and cash have a notice, which consists of particles in front of the camera.
void TextChangeEff::ShowInBattle(const TextChangeEffInfo& entry) {
    constexpr engine::Vec3 kBeforeCamera{0, 0, 5};  // metres
    const auto& player = DSystem::instance()->player;
    if (!player || (entry.pricetype != kNoticeGold && entry.pricetype != kNoticeCash)) return;
    if (!parNumControler) {
        parNumControler =
            engine::Template::Named("Prefab/Battle/DigitPopups")->Clone()->Get<ParNumControler>();
        parNumControler->Object().SetParent(&player->mainCamera->Object(), engine::SceneObject::Keep::Local);
        parNumControler->Object().SetLocalPosition(kBeforeCamera);
    }
    const bool isGold = entry.pricetype == kNoticeGold;
    const ePopup popup = entry.value < 0 ? (isGold ? ePopup::SubGold : ePopup::SubMoney)
                                         : (isGold ? ePopup::AddGold : ePopup::AddMoney);
    parNumControler->Play(popup, entry.value, EquipmentType::None);
}

void TextChangeEff::ShowOneEff(const std::string& info, int kind, bool isShowAtPos, engine::Vec3 posShow) {
    if (!GOEff) return;
    GOEff->SetActive(true);
    textlb->SetText(info);
    const std::string picture = IconOfNotice(kind);
    icon->SetActive(!picture.empty());
    if (!picture.empty()) icon->SetPicture(picture);

    start = isShowAtPos ? posShow : engine::Vec3{};
    line = 0;
    rising.Kill();
    tween.Kill();
    GOEff->SetLocalPosition(start);
    tweenAlphaShow->SetAlpha(1);
    // A notice in the top bar moves down from there. All others rise.
    constexpr float kTopBarRise = -100;  // pixels
    constexpr float kMoveSeconds = 2.5f, kFadeStart = 1, kFadeSeconds = 0.8f;
    const engine::Vec3 end = start + engine::Vec3::Up() * (isShowAtPos ? kTopBarRise : lenghtMove);
    tween = engine::Sequence(*this)
                .Append(engine::Tween::MoveLocal(*GOEff, end, kMoveSeconds))
                .Insert(kFadeStart, tweenAlphaShow->FadeTo(0, kFadeSeconds))
                .Play(/*unscaled=*/true);
}

}  // namespace Orvale
