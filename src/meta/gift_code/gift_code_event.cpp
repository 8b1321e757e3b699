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

// A gift as it is saved. The fields are those of GiftRewardData.
struct StoredGift {
    DESCRIBED_RECORD()
    GiftRewardType RewardType = GiftRewardType::None;
    std::string SpriteName;  // always empty at present
    int number = 0, value = 0;
    std::string strValue;
};
DESCRIBE(StoredGift, RewardType, SpriteName, number, value, strValue)

using StoredGifts = std::map<std::string, std::vector<StoredGift>>;
// `Normal` means that the gifts aren't part of the Outbreak event, which has a save of its own.
constexpr StoredJson<StoredGifts> kCachedGifts{{{"cached_giftcode", Space::Normal}}};

void StoreGifts(const std::string& code, const GiftCodeEvent::Gifts& gifts) {
    StoredGifts stored = kCachedGifts.Get();
    for (const GiftRewardData& gift : gifts)
        stored[code].push_back({gift.RewardType, gift.SpriteName, gift.number, gift.value, gift.strValue});
    kCachedGifts.Set(stored);
}

void DeleteGifts(const std::string& code) {
    StoredGifts stored = kCachedGifts.Get();
    const bool hadGifts = stored.erase(code) > 0;
    if (hadGifts) kCachedGifts.Set(stored);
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
        std::int64_t type;  // the server's number for this kind
        GiftRewardType reward;
        // Whether the player always gets exactly one. The server's "amount" is then no amount: for a skin it
        // is the skin's index.
        bool isSingle;
    };
    // PayMoney is gold, GameMoney is cash, and SpecialSpaceGameMoney is the cash of the Outbreak event. A Sku
    // is a pack of the shop.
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
        // ToInt limits an amount that is too large for an int.
        const int value = amount && amount->IsInteger() ? engine::ToInt(double(amount->AsInteger())) : 0;
        if (kind == std::end(kKinds) || (!kind->isSingle && value < 1)) continue;
        std::string text = name && name->IsText() ? name->AsText() : "";
        // The server has another name for one of the guns.
        if (kind->reward == GiftRewardType::GunSkin) text = GunInfos::GetCorrectGunName(text);
        gifts.emplace_back(kind->reward, /*number=*/kind->isSingle ? 1 : value, value, text);
    }
    return gifts;
}

// ---- The screen

void GiftCodeEvent::Render(UIState*) {
    DSystem& game = *DSystem::instance();
    // Notes which screen lies over the map, unless another screen is open already.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE)
        game.SetSubMapState(SubMapState::MAP_STATE_GIFTCODE);
    OnInput();  // without a text, the OK button is off
}

void GiftCodeEvent::OnPaste() {
    inputField->Select();
    engine::Input::Type(engine::Clipboard::Text());  // as if the player typed the text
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
    const auto unclaimed = cache.find(code);
    HideMe();
    if (unclaimed != cache.end()) return ShowGifts(code, unclaimed->second);
    if (DSystem::instance()->CheckUsedGiftCode(code)) return DMessageBox::Tell(kUsedText);
    if (!DSystem::instance()->isNetworkAvailable())
        return DMessageBox::Tell(SharedText::kNothingComesThrough);
    DMessageBox::instance()->Show(DMessageType::Blank, DMessageBox::NoticeTitle(),
                                  DUtil::GetString(SharedText::kPleaseWait));
    ClaimRedeemCodeCommand(code).SendCommand(
        [code](int result, const ClaimRedeemCodeResponse& answer) { OnAnswer(code, result, answer); });
}

// If the server refuses a code, the code counts as used. If no answer came, the player reads the same text,
// but can try the code again.
void GiftCodeEvent::OnAnswer(const std::string& code, int result, const ClaimRedeemCodeResponse& answer) {
    if (result != HttpCommands::kAnswered) return DMessageBox::Tell(kRefusedText);
    const Gifts gifts = answer.retcode() == SUCCESS ? ConvertToGiftData(answer.rewards()) : Gifts();
    // This trade has no price. It saves both changes together.
    Trade{.reason = TradeFeature::Giftcode}.Make([&] {
        if (!DSystem::instance()->CheckUsedGiftCode(code)) DSystem::instance()->AddUsedGiftCode(code);
        if (!gifts.empty()) StoreGifts(code, gifts);
    });
    if (gifts.empty()) return DMessageBox::Tell(kRefusedText);
    ShowGifts(code, gifts);
}

// The window grants the gifts when the player presses its button. The caption names a pack, if there is one.
void GiftCodeEvent::ShowGifts(const std::string& code, const Gifts& gifts) {
    std::string caption = DUtil::GetString(kGiftsText);
    for (const GiftRewardData& gift : gifts) {
        if (gift.RewardType != GiftRewardType::Sku) continue;
        const auto* pack = ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(gift.strValue);
        if (!pack) continue;
        const int nameText = engine::ParseInt(pack->title).value_or(0);  // `title` is the number of a text
        caption = DUtil::ParseString(kPackText, DUtil::GetString(nameText));
    }
    DMessageBox::instance()->Hide();  // the message that asks the player to wait
    DMessageBoxRewardList::instance()->Show(DUtil::GetString(kGiftsTitle), caption, gifts,
                                            [code] { DeleteGifts(code); });
}

}  // namespace Orvale
