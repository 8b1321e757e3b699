// The screens that nothing opens.
#include <gtest/gtest.h>

#include <filesystem>

#include "config/config_manager.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/guns/config_weapon_skin_extend.h"
#include "config/tables/guns/config_weapon_upgrade_effect.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "engine/data/resources.h"
#include "engine/data/wall_clock.h"
#include "engine/input/input.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "tests/config/table_rows.h"
#include "tests/gear/switched_off_data.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "unused/config/tables/gear/config_tech.h"
#include "unused/meta/guns/control_base_shop.h"
#include "unused/meta/guns/control_base_skin.h"
#include "unused/meta/guns/item_normal_display.h"
#include "unused/meta/guns/loot_box_manager.h"
#include "unused/meta/guns/module_inventory_view.h"
#include "unused/meta/guns/popup_item_info.h"
#include "unused/meta/guns/popup_skill_set.h"
#include "unused/meta/guns/select_ui_weapon_view.h"
#include "unused/meta/guns/tech_inventory_view.h"

namespace Orvale::test {
namespace {

// Starts a game with a balance of 1000, which the skin purchase below counts on. The two records
// are members because a screen may keep a pointer to them while its buttons are pressed.
struct UnusedScreens : testing::Test {
    RealGame game{"mission11", R"({"payMoney": "1000"})"};
    ModuleBoxRecord box;
    ModuleConvertPriceRecord module;

    UnusedScreens() {
        game.GoToMap();
        box.price = 3;
        module.itemid = 10;
        module.picname = "AK47";
    }
    template <class T>
    engine::Ref<T> Make() {
        // The described type name doubles as the prefab's file name, so only types with a prefab
        // of that name can be made here.
        return game.Spawn<T>(std::string("Prefab/UI/Unused/") + T::DescribedType().name);
    }
    static const ItemConfig* Blaster() {
        return ConfigManager::instance()->configItem()->GetConfigByName("Blaster");
    }

    // Supplies the data that these screens need before their buttons can be pressed, and expects
    // no text in return. Components the screen lacks are skipped, but the battle selection and the
    // unlock popup data are set in any case.
    void Feed(engine::SceneObject& screen) {
        const auto with = [&]<class T>(std::type_identity<T>, auto action) {
            if (const auto found = screen.GetBelow<T>(true)) action(*found);
        };
        using std::type_identity;
        DSystem::instance()->curBattleIDSelect = 11;  // which the loadout starts
        GUIManager::UIState()->UpdatePopupUnlockGunData("GUN LOCKED!", 10);
        with(type_identity<ControlBaseSkin>(),
             [](auto& it) { it.SetItemConfig(Blaster()), it.Object().SetActive(true); });
        with(type_identity<ControlWeaponStarLevel>(), [](auto& it) { it.SetWeapon(10, 5, 1); });
        with(type_identity<CtrProgressItemShop>(), [](auto& it) { it.SetValue(3, 1, 2, 0, 10, 4); });
        // Both ways of opening the popup run in turn, so the skin detail is what remains for the
        // button presses.
        with(type_identity<PopupItemInfo>(),
             [](auto& it) { it.ShowGunTokenHaveSkin(10, 1), it.ShowSkinDetail(10, 1, true, {}, false); });
        with(type_identity<SkinDetailMini>(), [](auto& it) {
            it.SetData(ConfigManager::instance()->configItemSkin()->GetSkinRecord("AK47", 1), true);
        });
        with(type_identity<GuiHandSkinInfo>(), [](auto& it) { it.UpdateText(true); });
        with(type_identity<ItemDisplayCtrl>(), [](auto& it) { it.SetItem(10, 1, 5, "Name", true); });
        with(type_identity<TechInventoryView>(), [](auto& it) { it.InitSlots(); });
        // Only the address is stored, so the box must outlive the screen.
        with(type_identity<ModuleBoxItem>(), [&](auto& it) { it._record = &box; });
        with(type_identity<ModuleInventoryItem>(), [&](auto& it) { it.Init(module), it.SetAmount(2); });
        with(type_identity<ModuleShopItem>(), [&](auto& it) { it.Init(module); });
        with(type_identity<View>(), [](auto& it) { it.Show(); });
    }
};

// For each prefab in the folder: spawn it, fill it, wait, look for its words, press its buttons,
// then bring the game back to the map. Both fillers run on every screen, since each skips the
// components it does not find.
TEST_F(UnusedScreens, EveryButtonCanBePressed) {
    // The folder itself is the list of screens, so a prefab added there is covered without a
    // change here.
    for (const auto& file :
         std::filesystem::directory_iterator(engine::Resources::Folder() + "/Prefab/UI/Unused")) {
        // A failure then names the screen it happened on, which the loop alone would not tell.
        SCOPED_TRACE(file.path().stem());
        const auto screen = game.Spawn("Prefab/UI/Unused/" + file.path().stem().string());
        Feed(*screen);
        // It stays alive until the end of the loop body because components point at its records
        // while their buttons are pressed.
        SwitchedOffData switchedOff(*screen);
        game.Run(switchedOff.seconds);
        for (const std::string& words : switchedOff.expected) EXPECT_TRUE(Shows(*screen, words)) << words;
        for (const auto& button : screen->GetAllBelow<engine::Button>(true)) {
            // A click can destroy buttons that were collected before it. Their references then
            // turn false and are skipped.
            if (!button) continue;
            button->Click();
            // A message box opened by one button is closed before the next is pressed, so boxes do
            // not carry over.
            DMessageBox::instance()->Hide();
        }
        game.Run(0.1f);
        // A button may already have destroyed its own screen, so the reference is tested first.
        if (screen) screen->DestroyNow();
        // A button may also have led away from the map, for instance into a battle. The game is
        // then restarted, and the next screen begins on the map like the first.
        if (DSystem::instance()->gameCurState != GameState::GAME_STATE_MAP) game.Restart();
        game.GoToMap();
    }
}

// The amounts run from 1 to 25. The exchange popup steps by ten, stops at an end, and goes round
// only when it starts from that end: 20 gives 25, then 25 gives 1. The convert popup never goes
// round, and its steps of ten lead straight to an end: 3 gives 25 and 20 gives 1.
TEST_F(UnusedScreens, AnAmountStopsAtItsEndsAndGoesRoundFromThere) {
    const auto exchange = Make<PopupExchangeTech>();
    const auto convert = Make<PopupConvertModule>();
    const struct {
        // The step is a member pointer of the shared base, so one table of cases drives both
        // popups, with a separate expected amount for each.
        void (AmountPopup::*step)();
        int from, exchanged, converted;
    } cases[] = {{&AmountPopup::Next10, 20, 25, 25}, {&AmountPopup::Next10, 25, 1, 25},
                 {&AmountPopup::Next10, 3, 13, 25},  {&AmountPopup::Next1, 25, 1, 25},
                 {&AmountPopup::Pre10, 1, 25, 1},    {&AmountPopup::Pre10, 20, 10, 1},
                 {&AmountPopup::Pre1, 1, 25, 1},     {&AmountPopup::Pre10, 5, 1, 1}};
    for (const auto& [step, from, exchanged, converted] : cases)
        for (const auto& [popup, expected] :
             {std::pair<AmountPopup*, int>(exchange.Get(), exchanged), {convert.Get(), converted}}) {
            popup->_max = 25;
            popup->_amount = from;
            (popup->*step)();
            EXPECT_EQ(popup->_amount, expected) << from;
        }
}

TEST_F(UnusedScreens, TheOlderBrowserGoesRoundAndSellsASkinOnce) {
    SkinForSaleRecord& later =
        *ConfigManager::instance()->configSkinForSale()->GetRecordByPicName("Blaster", 3);
    later.group = "C";  // coming soon
    // The status is worked out from the group, so it has to be renewed after the group has
    // changed.
    later.InitStatus();
    const auto browser = Make<ControlItemSkin>();
    EXPECT_FALSE(browser->IsActive());
    Feed(browser->Object());
    // Going back from the first skin has to wrap round to the last, where the number equals the
    // total. With nine skins the text would read "9/9", put together here from "9" and "/9".
    browser->BtnPrev_OnClick();
    const std::string last = browser->lbSkinIndex->Text(), ofAll = last.substr(last.find('/'));
    EXPECT_EQ(last, ofAll.substr(1) + ofAll);
    // Walks back to the changed record: index 3 is shown as number 4, since the text counts from
    // 1. The limit of 99 ends the loop if that number never comes up. On the way, no brace of an
    // unfilled text may be visible.
    for (int i = 0; i < 99 && browser->lbSkinIndex->Text() != "4" + ofAll; ++i) {
        browser->BtnPrev_OnClick();
        EXPECT_FALSE(Shows(browser->Object(), "{") || Shows(browser->Object(), "E:0"));
    }
    EXPECT_TRUE(browser->Btn_ComingSoon->IsActive());
    engine::Input::Press(0, {1, 1});
    game.Frame();
    browser->OnDrag({1, 0});
    EXPECT_EQ(browser->lbSkinIndex->Text(), "4" + ofAll) << "the finger is still down";
    engine::Input::Release(0);
    game.Frame();
    // With the finger up, the two drags together move one skin back, from number 4 to number 3,
    // which has index 2. That is the index checked after the purchase.
    browser->OnDrag({0.5f, 0});
    browser->OnDrag({1, 0});
    game.Run(1);
    // Each round presses buy and then answers yes. The balance falls from 1000 to 940, so the 60
    // is taken once; a second payment would leave 880.
    for (int i = 0; i < 2; ++i) browser->BtnBuy_OnClick(), DMessageBox::instance()->YesAction.Raise();
    EXPECT_EQ(GunSkinManager::GetCurSkinIndex(25), 2);
    EXPECT_EQ(DSystem::instance()->payMoney(), 940);
}

TEST_F(UnusedScreens, TheGunRisesAboveTheDarkWhileItIsUpgraded) {
    const auto effect = Make<ControlItemShopUpgradeEffect>();
    // The effect needs a child of Splines named like the record's picName, with the paths below
    // it, so both are created before the start.
    const auto paths = engine::SceneObject::Create("AK47", effect->Splines.Get());
    for (const char* path : {"First", "Second"}) engine::SceneObject::Create(path, paths.Get());
    ConfigWeaponUpgradeEffectRecord record;
    record.picName = "AK47";
    record.timeprocess = 0.1f;
    effect->StartEffectUpgradeGun(&record);
    const auto gun = effect->Find<engine::Canvas>("PicGunPanel");
    EXPECT_EQ(gun->Order(), 7);
    // The process takes 0.1 seconds, so one second is ample for the canvas to drop from order 7
    // back to 1.
    game.Run(1);
    EXPECT_EQ(gun->Order(), 1);
}

TEST_F(UnusedScreens, AmountsAndStars) {
    const auto plain = Make<ItemNormalDisplay>();
    const auto percent = Make<ItemNormalPercentDisplay>();
    const auto buff = Make<ItemFirstLightBuffDisplay>();
    const auto gun = Make<GunStarItem>();
    const struct {
        int number;
        const char *plain, *percent;
        int tooltip, stars;
    } cases[] = {{0, "0", "+0%", 7, 3}, {3, "+3", "+3%", 10, 3}, {1200, "+1,200", "+1,200%", 11, 1}};
    for (const auto& expected : cases) {
        for (ItemDisplayCtrl* cell :
             std::initializer_list<ItemDisplayCtrl*>{plain.Get(), percent.Get(), buff.Get()})
            cell->SetItem(0, 0, expected.number, "", true);
        gun->SetWeapon(10, expected.number, 99, 1);
        EXPECT_EQ(plain->_amount->Text(), expected.plain);
        EXPECT_EQ(percent->_amount->Text(), expected.percent);
        EXPECT_EQ(buff->GetTooltipId(), expected.tooltip);
        EXPECT_EQ(
            std::ranges::count_if(gun->starRow->stars, [](const auto& star) { return star->IsActive(); }),
            expected.stars);
        EXPECT_EQ(gun->SpriteName(), "AK47");
    }
}

TEST_F(UnusedScreens, LootBoxes) {
    Fill<ConfigLootBoxRecord>(ConfigManager::instance()->configLootBox,
                              "Type TimeOpen SkipMinsPerGold RewardCash RewardSkinPart",
                              {"1 125 10 1000;1100 3;2;2", "2 1530 0 5;5 3;9;9"});
    // 1530 minutes are one day (1440), one hour (60) and 30 minutes. A type without a row gives an
    // empty text.
    EXPECT_EQ(LootBoxManager::GetLootBoxStringTimeWaitingByType(2), "1D1H30M");
    EXPECT_EQ(LootBoxManager::GetLootBoxStringTimeWaitingByType(3), "");
    // The price is rounded up: 125 minutes at 10 minutes per gold make 12.5, so 13. The second row
    // has 0 minutes per gold and must still give a price, 1, without dividing by zero. A box that
    // is already waiting costs nothing.
    EXPECT_EQ(LootBoxManager::GetGoldForceOpenBox({LootBoxType::Free, 0, LootBoxStatus::Locked}), 13);
    EXPECT_EQ(LootBoxManager::GetGoldForceOpenBox({LootBoxType::Silver, 0, LootBoxStatus::Locked}), 1);
    EXPECT_EQ(LootBoxManager::GetGoldForceOpenBox({LootBoxType::Free, 0, LootBoxStatus::Waiting}), 0);
    // Repeated because the split into gifts may differ between calls. What must hold in every
    // round is that the cash comes first, that no gift of parts is empty, and that the parts add
    // up to the row's total of 2 or 9.
    for (int round = 0; round < 50; ++round)
        for (const auto& [type, cash, allParts] : {std::tuple(1, 1000, 2), {2, 5, 9}}) {
            int parts = 0;
            const auto gifts = LootBoxManager::GetRewards(type);
            for (const LootBoxGift& gift : gifts)
                if (gift.Type == LootBoxGiftType::SkinPart) {
                    EXPECT_GT(gift.Number, 0);
                    parts += gift.Number;
                }
            EXPECT_EQ(gifts.front().Number, cash);
            EXPECT_EQ(parts, allParts);
        }
}

TEST_F(UnusedScreens, DetailTextsTakeTheValuesOfTheirSkills) {
    WeaponSkinExtendRecord* skills = nullptr;
    const struct {
        const char* extend;
        int line;
        const char* text;
    } cases[] = {{"spear:5:3:10", 0, "5% 300% {2}"},
                 {"spear:5:3:10", 1, "{0} {1} {2}"},
                 {"meteorrain:5:2:10", 0, "200 1,800 10"}};
    for (const auto& [extend, line, text] : cases) {
        const std::string row = std::string("AK47 1 ") + extend;
        Fill<WeaponSkinExtendRecord>(ConfigManager::instance()->configItemSkinExtend, "picName index extend",
                                     {row});
        skills = ConfigManager::instance()->configItemSkinExtend()->GetSkinRecord("AK47", 1);
        ASSERT_TRUE(skills);
        EXPECT_EQ(GunSkinManager::GetSkinDetailContent("{0} {1} {2}", "AK47", 1, line), text);
    }
}

// Needs no running game, hence no fixture. Two boosts of damage add up, 1 + 2 = 3, while for the
// other two types the first value stays and the added one is dropped.
TEST(UnusedRules, OnlyPlainBoostsOfDamageStack) {
    for (const auto& [type, sum] : {std::pair(TechEffectType::BOOST_DAMAGE, 3),
                                    {TechEffectType::NONE, 1},
                                    {TechEffectType::FREEZE_ZOMBIE_AND_REDUCE_HEALTH_PER_SECOND, 1}}) {
        TechEffectData effect{.effectType = type, .firstParam = 1};
        effect.Add({.effectType = type, .firstParam = 2});
        EXPECT_EQ(effect.firstParam, sum);
    }
}

}  // namespace
}  // namespace Orvale::test
