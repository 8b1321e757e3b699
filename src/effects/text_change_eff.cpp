#include "effects/text_change_eff.h"

#include <map>

#include "effects/effect_pool_manager.h"
#include "effects/par_num_controler.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/scene/template.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "guns/gun_skin_manager.h"
#include "player/player_controller.h"
#include "ui/reward_received_manager.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(TextChangeEff, goCen, GOEff, textlb, icon, tweenAlphaShow, lenghtMove, DELAY_PER_EFF)

namespace {

enum NoticeKind {
    kNoticeText = -1,
    kNoticeGold = 1,
    kNoticeCash = 2,
    kNoticeWheelTicket = 11,
    kNoticeEnergy = 12,
    kNoticeEventCoin = 14,
    kNoticeEventToken = 15,
    kNoticeHijackTicket = 16,
    kNoticeRaidTicket = 17,
    kNoticeSpinnerTicket = 18,
    kNoticeFortuneTicket = 19,
    kNoticeCrystal = 20,
    kNoticeNormalBox = 1253,
    kNoticeVipBox = 1254,
    kNoticeHighBox = 1255,
    kNoticeToken = 3000,
    kNoticeModuleToken = 3100,
    kNoticeTechToken = 3200,
    kNoticePassExp = 3300,
    kNoticeSkinPart = 4000,
    kNoticeFirstPassBox = 5000,
    kNoticeLastPassBox = 9999
};

// Empty for none.
std::string_view IconOfNotice(int kind) {
    switch (kind) {
        case kNoticeText:
            return "";
        case kNoticeGold:
            return "Icons/Loot/Gold";
        case kNoticeCash:
            return "Icons/Loot/Cash";
        case kNoticeEnergy:
            return "Icons/Loot/Energy";
        case kNoticeWheelTicket:
        case kNoticeHijackTicket:
        case kNoticeRaidTicket:
        case kNoticeSpinnerTicket:
        case kNoticeFortuneTicket:
            return "Icons/Loot/Ticket";
        case kNoticeNormalBox:
        case kNoticeVipBox:
        case kNoticeHighBox:
            return "Icons/Loot/Box";
        case kNoticeEventCoin:
        case kNoticeEventToken:
        case kNoticeToken:
        case kNoticeModuleToken:
        case kNoticeTechToken:
        case kNoticePassExp:
            return "Icons/Loot/Star";
        default:
            return kind >= kNoticeFirstPassBox && kind <= kNoticeLastPassBox ? "" : "Icons/Loot/Sparkle";
    }
}

}  // namespace

// ---- Listening

void TextChangeEff::OnSceneStart() {
    if (!goCen) return;
    DSystem& game = *DSystem::instance();
    RewardReceivedManager& rewards = *RewardReceivedManager::instance();
    ChangeSlots& slots = Slots();
    if (std::exchange(isListening, true)) return;
    const auto listen = [self = engine::Ref(this)](auto& change, auto handler) {
        change.Add([=](const auto&... arguments) {
            if (self) handler(arguments...);
        });
    };
    const auto count = [&](engine::Event<>& change, auto& slot, int kind, int gate = 1) {
        listen(change, [=, this, &slot] { Take(slot, kind, gate); });
    };
    const auto countFor = [&](engine::Event<float>& change, int& slot, int kind) {
        listen(change, [=, this, &slot](float seconds) { Take(slot, kind, 1, seconds); });
    };
    count(game.GamemoneyChange, slots.gamemoney, kNoticeCash);
    count(rewards.GamemoneyChange, slots.gamemoney, kNoticeCash);
    count(game.PaymoneyChange, slots.paymoney, kNoticeGold, 10);
    count(rewards.PaymoneyChange, slots.paymoney, kNoticeGold, 10);
    count(game.ESTWheelTicketChange, slots.estWheelTicket, kNoticeWheelTicket);
    count(game.ELOWheelOfFortuneTicketChange, slots.eloWheelOfFortuneTicket, kNoticeFortuneTicket);
    count(game.ELOExchangeSpinCrystalChange, slots.eloExchangeSpinCrystal, kNoticeCrystal);
    count(game.ESTCoinChange, slots.estCoin, kNoticeEventCoin);
    count(game.ESTTokenChange, slots.estToken, kNoticeEventToken);
    count(game.LuckySpinnerTicketChange, slots.luckySpinnerTicket, kNoticeSpinnerTicket);
    count(game.LazyEventTokensChange, slots.tokenamount, kNoticeToken);
    count(game.GunModuleTokensChange, slots.moduletokenamount, kNoticeModuleToken);
    count(game.TechTokensChange, slots.techtokenamount, kNoticeTechToken);
    count(game.AddQuestPassEXP, slots.questPassEXP, kNoticePassExp, 3);
    countFor(game.HijackTicketChange, slots.hijackTicket, kNoticeHijackTicket);
    countFor(game.RaidBossTicketChange, slots.raidBossTicket, kNoticeRaidTicket);
    countFor(rewards.EnergyChange, slots.energy, kNoticeEnergy);
    listen(game.BoostItemChange, [this] { Take(Slots().boostAmount, Slots().boostId); });
    listen(game.BattlePassBoxChange, [this] { Take(Slots().boxAmout, Slots().boxId); });
    listen(game.SkinPartChange, [this] { SkinPartChange(); });
    listen(game.OnRaidbossBoxChange, [this] { OnRaidbossBoxChange(); });
    listen(game.ChallengeNoti, [this](const std::string& text) { Queue(text, 0, kNoticeText, 1, 2); });
}

template <class Amount>
void TextChangeEff::Take(Amount& slot, int kind, int gate, float seconds) {
    if (const Amount value = std::exchange(slot, 0))
        Queue((value > 0 ? "+" : "") + DUtil::GetStringFormatNum(value), value, kind, gate, seconds);
}

void TextChangeEff::SkinPartChange() {
    const int parts = std::exchange(Slots().skinpartamount, 0);
    if (parts == 0) return;
    const std::string name = DUtil::GetString(GunSkinManager::GetNameID(Slots().gunid, Slots().skinid));
    Queue(engine::Format("{0}x {1}", parts, name), parts, kNoticeSkinPart, 1, 2);
}

void TextChangeEff::OnRaidbossBoxChange() {
    const RaidBossGachaBox box = Slots().raidBossGachaBox;
    Take(Slots().droneBoxAmount, box == RaidBossGachaBox::Normal ? kNoticeNormalBox
                                 : box == RaidBossGachaBox::Vip  ? kNoticeVipBox
                                 : box == RaidBossGachaBox::High ? kNoticeHighBox
                                                                 : 0);
}

void TextChangeEff::Queue(std::string text, std::int64_t value, int kind, int gate, float seconds) {
    listEff.push_back(
        {std::move(text), value, kind, std::exchange(Slots().isShowAtPos, false), Slots().posShow, seconds});
    timeDelayUpdate = engine::Time::Frame() + gate;
}

// ---- Showing

void TextChangeEff::OnFrame() {
    if (delayCounter > 0) {
        delayCounter -= engine::Time::UnscaledDelta();
    } else if (!listEff.empty() && static_cast<std::int64_t>(engine::Time::Frame()) > timeDelayUpdate) {
        ShowEff(listEff.front());
        listEff.pop_front();
        delayCounter = DELAY_PER_EFF;
    }
}

void TextChangeEff::ShowEff(const TextChangeEffInfo& entry) {
    if (DSystem::instance()->gameCurState == GameState::GAME_STATE_ACTION_PHRASE) return ShowInBattle(entry);
    if (!goCen) return;
    EffectPoolManager& effects = *EffectPoolManager::instance();
    const auto copy = effects.SpawnEff("Prefab/UI/BigShop/EffTextChange");
    if (!copy) return;
    copy->SetParent(goCen.Get(), engine::SceneObject::Keep::Local);
    copy->SetLocalScale(engine::Vec3::One());
    copy->SetLocalPosition({});
    if (const auto& bar = TopPersistentHUD::Instance(); bar && entry.isShowAtPos)
        copy->SetPosition(bar->CashPos->Parent()->Position());
    effects.DeSpawnEffByUnscaledTime(copy, entry.destroyTime);
    copy->Get<TextChangeEff>()->ShowOneEff(entry.info, entry.pricetype, entry.isShowAtPos, entry.posShow);
}

void TextChangeEff::ShowInBattle(const TextChangeEffInfo& entry) {
    const auto& player = DSystem::instance()->player;
    if (!player || (entry.pricetype != kNoticeGold && entry.pricetype != kNoticeCash)) return;
    if (!parNumControler) {
        parNumControler =
            engine::Template::Named("Prefab/Battle/DigitPopups")->Clone()->Get<ParNumControler>();
        parNumControler->Object().SetParent(&player->mainCamera->Object(), engine::SceneObject::Keep::Local);
        parNumControler->Object().SetLocalPosition({0, 0, 5});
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
    const std::string_view picture = IconOfNotice(kind);
    icon->SetActive(!picture.empty());
    if (!picture.empty()) icon->SetPicture(picture);

    const engine::Vec3 start = isShowAtPos ? posShow : engine::Vec3{};
    tween.Kill();
    GOEff->SetLocalPosition(start);
    tweenAlphaShow->SetAlpha(1);
    tween = engine::Sequence(*this)
                .Append(engine::Tween::MoveLocal(
                    *GOEff, start + engine::Vec3::Up() * (isShowAtPos ? -100 : lenghtMove), 2.5f))
                .Insert(1, tweenAlphaShow->FadeTo(0, 0.8f))
                .Play(true);
}

}  // namespace Orvale
