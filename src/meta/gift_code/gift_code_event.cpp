#include "meta/gift_code/gift_code_event.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "effects/sound_manager.h"
#include "engine/input/clipboard.h"
#include "engine/input/input.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/save/stored_value.h"
#include "game/trade.h"
#include "net/game_server_commands.h"
#include "net/json_answer.h"
#include "net/messages/claimRedeemCodeResponse.pb.h"
#include "net/messages/command.pb.h"
#include "terms/effect_id.h"
#include "terms/gun_id.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/dialogs/d_message_box_reward_list.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(GiftCodeEvent, inputField, btnOK, OnInput, OnPaste, BtnOKClick, BtnCancelClick)

namespace {

constexpr int kGiftsTitle = 8328, kGiftsText = 5729, kPackText = 5728;
constexpr int kUsedText = 5090, kRefusedText = 5091;

struct StoredGift {
    DESCRIBED_RECORD()
    GiftRewardType RewardType = GiftRewardType::None;
    std::string SpriteName;
    int number = 0, value = 0;
    std::string strValue;
};
DESCRIBE(StoredGift, RewardType, SpriteName, number, value, strValue)

using StoredGifts = std::map<std::string, std::vector<StoredGift>>;
constexpr StoredJson<StoredGifts> kCachedGifts{{{"cached_giftcode", Space::Normal}}};

void TellOfCode(int text) { DMessageBox::Tell(text); }

void Keep(const std::string& code, const GiftCodeEvent::Gifts& gifts) {
    StoredGifts all = kCachedGifts.Get();
    for (const GiftRewardData& gift : gifts)
        all[code].push_back({gift.RewardType, gift.SpriteName, gift.number, gift.value, gift.strValue});
    kCachedGifts.Set(all);
}

void Strike(const std::string& code) {
    StoredGifts all = kCachedGifts.Get();
    if (all.erase(code)) kCachedGifts.Set(all);
}

}  // namespace

GiftCodeEvent::Cache GiftCodeEvent::CacheGiftCode() {
    Cache cache;
    for (const auto& [code, gifts] : kCachedGifts.Get())
        for (const StoredGift& gift : gifts)
            cache[code].emplace_back(gift.RewardType, gift.number, gift.value, gift.strValue);
    return cache;
}

GiftCodeEvent::Gifts GiftCodeEvent::ConvertToGiftData(const std::string& rewards) {
    struct Kind {
        std::int64_t type;
        GiftRewardType reward;
        bool isOne;  // whatever the amount says
    };
    constexpr Kind kKinds[] = {{1, GiftRewardType::PayMoney, false},
                               {2, GiftRewardType::GameMoney, false},
                               {3, GiftRewardType::SpecialSpaceGameMoney, false},
                               {4, GiftRewardType::GunSkin, true},
                               {5, GiftRewardType::Sku, true}};
    Gifts gifts;
    const engine::Value answer = ReadJsonAnswer(rewards);
    const engine::Value* const list = answer.Find("rewards");
    if (!list || !list->IsList()) return gifts;
    for (const engine::Value& entry : list->AsList()) {
        const engine::Value *type = entry.Find("type"), *amount = entry.Find("amount"),
                            *name = entry.Find("name");
        if (!type || !type->IsInteger()) continue;
        const Kind* const kind = std::ranges::find(kKinds, type->AsInteger(), &Kind::type);
        const int value = amount && amount->IsInteger() ? engine::ToInt(double(amount->AsInteger())) : 0;
        if (kind == std::end(kKinds) || (!kind->isOne && value < 1)) continue;
        std::string text = name && name->IsText() ? name->AsText() : "";
        if (kind->reward == GiftRewardType::GunSkin) text = GunInfos::GetCorrectGunName(text);
        gifts.emplace_back(kind->reward, kind->isOne ? 1 : value, value, text);
    }
    return gifts;
}

// ---- The screen

void GiftCodeEvent::Render(UIState*) {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE)
        game.SetSubMapState(SubMapState::MAP_STATE_GIFTCODE);
    OnInput();
}

void GiftCodeEvent::OnPaste() {
    inputField->Select();
    engine::Input::Type(engine::Clipboard::Text());
}

void GiftCodeEvent::HideMe() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_GIFTCODE)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

void GiftCodeEvent::BtnCancelClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    HideMe();
}

void GiftCodeEvent::BtnOKClick() {
    const std::string code = inputField->Text();
    const Cache cache = CacheGiftCode();
    const auto held = cache.find(code);
    HideMe();
    if (held != cache.end()) return ShowGifts(code, held->second);
    if (DSystem::instance()->CheckUsedGiftCode(code)) return TellOfCode(kUsedText);
    if (!DSystem::instance()->isNetworkAvailable()) return TellOfCode(SharedText::kNothingComesThrough);
    DMessageBox::instance()->Show(DMessageType::Blank, DMessageBox::NoticeTitle(),
                                  DUtil::GetString(SharedText::kPleaseWait));
    ClaimRedeemCodeCommand(code).SendCommand(
        [code](int result, const ClaimRedeemCodeResponse& answer) { OnAnswer(code, result, answer); });
}

// Only the server's own refusal uses a code up.
void GiftCodeEvent::OnAnswer(const std::string& code, int result, const ClaimRedeemCodeResponse& answer) {
    if (result != HttpCommands::kAnswered) return TellOfCode(kRefusedText);
    const Gifts gifts = answer.retcode() == SUCCESS ? ConvertToGiftData(answer.rewards()) : Gifts();
    Trade{.reason = TradeFeature::Giftcode}.Make([&] {
        if (!DSystem::instance()->CheckUsedGiftCode(code)) DSystem::instance()->AddUsedGiftCode(code);
        if (!gifts.empty()) Keep(code, gifts);
    });
    gifts.empty() ? TellOfCode(kRefusedText) : ShowGifts(code, gifts);
}

void GiftCodeEvent::ShowGifts(const std::string& code, const Gifts& gifts) {
    std::string caption = DUtil::GetString(kGiftsText);
    for (const GiftRewardData& gift : gifts) {
        if (gift.RewardType != GiftRewardType::Sku) continue;
        const auto* pack = ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(gift.strValue);
        if (pack)
            caption =
                DUtil::ParseString(kPackText, DUtil::GetString(engine::ParseInt(pack->title).value_or(0)));
    }
    DMessageBox::instance()->Hide();
    DMessageBoxRewardList::instance()->Show(DUtil::GetString(kGiftsTitle), caption, gifts,
                                            [code] { Strike(code); });
}

}  // namespace Orvale
