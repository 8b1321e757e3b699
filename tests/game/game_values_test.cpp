/*
 * Pins down fixed values and small lookups: layer masks, id ranges, names for tracking and icons,
 * and what gifts add to the player's money. The first tests call static functions without a game.
 * The later ones add a DSystem to a bare Game first, because those functions work on its user
 * data.
 */
#include "engine/test/game.h"
#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"
#include "game/d_system.h"
#include "game/helpers/game_ids.h"
#include "game/misssion_info.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "unused/game/helpers/gifts.h"

using engine::test::Game;
using namespace Orvale;

TEST(DDefine, NamesTheLayers) {
    // The masks build on each other: MoveLayerMask is WallLayerMask plus bit 3 (33835008 + 8), and
    // BlockMoveLayer is WallLayerMask plus bit 29.
    EXPECT_EQ(DDefine::WallLayerMask.bits, 33835008u);
    EXPECT_EQ(DDefine::BlockMoveLayer.bits, 570705920u);
    EXPECT_EQ(DDefine::BlockSeeableObjectFromePlayer.bits, 570711040u);
    EXPECT_EQ(DDefine::MoveLayerMask.bits, 33835016u);
    EXPECT_EQ(DDefine::BipMask.bits, 65536u);
    EXPECT_EQ(GlobalLayersMask::GroundNavMeshMask.bits, 16392u);
    EXPECT_EQ(GlobalLayersMask::UILoadingMask.bits, 1u << 31);
}

TEST(GameIds, TellWhatTheyStandFor) {
    // The ids are taken at the edges: crates run from 65000 to 65299, and 65300 is already an egg.
    for (const auto& [id, isCrate, isEgg] : {std::tuple(64999, false, false),
                                             {65000, true, false},
                                             {65299, true, false},
                                             {65300, false, true}}) {
        EXPECT_EQ(DUtil::IsCrateId(id), isCrate) << id;
        EXPECT_EQ(DUtil::IsEggId(id), isEgg) << id;
    }
    // Ids 20 and 21 get a fixed name with the amount appended; id 3 keeps the name passed in and
    // drops the amount.
    EXPECT_EQ(DUtil::GetFBTrackingItemName(20, "Bomb", 5), "GrenadesPack5");
    EXPECT_EQ(DUtil::GetFBTrackingItemName(21, "Kit", 5), "AIDKitsPack5");
    EXPECT_EQ(DUtil::GetFBTrackingItemName(3, "Rush", 5), "Rush");
    EXPECT_EQ(DUtil::GetCardInfoImage(CardRarity::Common), "icon_CARD_WHITE");
    EXPECT_EQ(DUtil::GetCardInfoImage(CardRarity::Legendary), "icon_CARD_YELLOW");
    // An entry of the list counts only as a whole: 1.47.1 matches, but neither the longer 1.47.10
    // nor the shorter 1.47 does.
    EXPECT_TRUE(DUtil::IsExcludeThisVersion("1.0|1.47.1"));
    EXPECT_FALSE(DUtil::IsExcludeThisVersion("1.47.10|1.47"));
}

TEST(GameIds, StandForNothingWhileTheEventHasNoTablesYet) {
    Game game;
    const auto system = game.Add<DSystem>();
    // Outside the event the answer is 0, and inside it, with no tables loaded, -1. Neither may
    // throw.
    EXPECT_EQ(DUtil::GetBossInBattle(1), 0);
    game.Add<EventShortTimeController>()->CurMyState = EventShortTimeController::MyState::InSpecialSpaceEvent;
    EXPECT_EQ(DUtil::GetBossInBattle(1), -1);
    EXPECT_EQ(system->GetCurMissionSelect().idPosition, 0);
    EXPECT_FALSE(SkinData{}.IsEnable(0));
}

TEST(Gifts, KnowCashAndGold) {
    Game game;
    const auto system = game.Add<DSystem>();
    DUtil::ReciveGift(GiftRewardType::PayMoney, 0, 5, false);
    DUtil::ReciveGift(GiftRewardType::GameMoney, 0, 700, false);
    // A card changes neither balance, as the two sums below show.
    DUtil::ReciveGift(GiftRewardType::Card, 0, 9, false);
    EXPECT_EQ(system->userData->payMoney, 5);
    EXPECT_EQ(system->userData->GameMoney(), 700);

    const auto cash = DUtil::GetRewardInfo(GiftRewardType::GameMoney, 0, 1'234'567);
    // The number is cut, not rounded: 1,234.567 thousand would round to 1,234.57.
    EXPECT_EQ(cash.NumberStr, "1,234.56K");
    EXPECT_EQ(cash.SpriteName, "Icon_Money3");
    EXPECT_EQ(DUtil::GetRewardInfo(GiftRewardType::Card, 0, 9).Name, "");

    const auto icon = game.Add<engine::Image>();
    const auto name = game.Add<engine::Label>(), number = game.Add<engine::Label>();
    name->SetText("before");
    // A kind of gift without a name here leaves the widgets as they were, so the earlier text
    // survives.
    DUtil::SetGiftIcon(*icon, *name, *number, GiftRewardType::Card, 0, 9);
    EXPECT_EQ(name->Text(), "before");
    DUtil::SetGiftIcon(*icon, *name, *number, GiftRewardType::PayMoney, 0, 9);
    EXPECT_EQ(name->Text() + number->Text(), "GOLD9");
    EXPECT_TRUE(icon->ShownPicture());
}
