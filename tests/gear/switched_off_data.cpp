/*
 * Puts sample data into whichever known components one screen carries, and collects the texts that
 * should then be readable on it. The constructor does all the work from top to bottom: it looks a
 * component type up, skips it if the screen lacks it, and otherwise fills it and notes its words.
 * The caller then lets the game run for `seconds` and looks for the words in `expected`. Some
 * steps also write to the game's shared singletons, such as the config tables, the UI state and
 * the user data, and those changes outlast the screen. Records handed over by address are members,
 * so this object has to live as long as the screen is in use.
 */
#include "tests/gear/switched_off_data.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_spin.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/rewards/config_sponsor_tv.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "config/tables/shop/config_recommend.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "config/tables/shop/config_weapon_sale_iap.h"
#include "core/util/dates.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "meta/mail/mail_box_item_reward.h"
#include "tests/config/table_rows.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"
#include "unused/liveops/battle_pass_screens.h"
#include "unused/liveops/boss_challenge_event_v2.h"
#include "unused/liveops/gui_challenge_event.h"
#include "unused/liveops/item_exchange/event_controller.h"
#include "unused/liveops/mystery_event.h"
#include "unused/liveops/older_events.h"
#include "unused/liveops/passes/older_pass_widgets.h"
#include "unused/liveops/trial_event_survey.h"
#include "unused/meta/achievements/achievement_view.h"
#include "unused/meta/daily_bonus/daily_login_panel.h"
#include "unused/meta/level_up/level_up_view.h"
#include "unused/meta/level_up/rank_item_ctrl.h"
#include "unused/meta/medals/feat_item_ctrl.h"
#include "unused/meta/medals/legacy_collection_quest_ctrl.h"
#include "unused/meta/medals/legacy_collection_tab_ctrl.h"
#include "unused/meta/medals/medal_detail_crtl.h"
#include "unused/meta/medals/medal_info_help_ctrl.h"
#include "unused/meta/medals/medal_item_ctrl.h"
#include "unused/meta/medals/medal_system_coming_soon_ctrl.h"
#include "unused/meta/medals/medal_system_helper.h"
#include "unused/meta/medals/medal_system_view.h"
#include "unused/meta/medals/popup_feat_quest.h"
#include "unused/meta/medals/popup_legacy_collection.h"
#include "unused/meta/medals/star_display_ctrl.h"
#include "unused/meta/quests/daily_task_event_panel.h"
#include "unused/meta/spinner/supply_depot_view.h"
#include "unused/meta/spinner/world_timing_gift.h"
#include "unused/shop/drone_shop_view.h"
#include "unused/shop/legacy_collection_event_button_ctrl.h"
#include "unused/shop/offer_dialogs.h"
#include "unused/shop/older_packs.h"
#include "unused/shop/payment_view.h"
#include "unused/shop/piggy_bank_widgets.h"
#include "unused/shop/promote_system_shop_view.h"
#include "unused/shop/sale_widgets.h"
#include "unused/shop/shop_bank_item_offer.h"
#include "unused/shop/sponsor_tv.h"
#include "unused/ui/host/dialog_error.h"
#include "unused/ui/host/new_feature_popup.h"
#include "unused/ui/screens/result/rank_icon_control.h"

namespace Orvale::test {

namespace {

// The row is dereferenced without a check, so the skin table must hold an AK47 row with index 1.
// The reference points into the table itself, which matters for the popup below that keeps its
// address.
const WeaponSkinRecord& AnySkin() {
    return *ConfigManager::instance()->configItemSkin()->GetSkinRecord("AK47", 1);
}

}  // namespace

// Statements outside the `with` calls run for any screen, whether or not it has the component they
// prepare for. Only what stands inside a lambda depends on the component being there.
SwitchedOffData::SwitchedOffData(engine::SceneObject& screen) {
    using std::type_identity;
    // The type travels as a type_identity value because the template argument of a lambda is
    // awkward to name at the call. Without the component nothing is filled and nothing expected.
    // Empty words mean that the component is filled but no text is looked for. The words are added
    // only after the fill has returned.
    const auto with = [&]<class T>(type_identity<T>, std::string words, auto fill) {
        const auto found = screen.Get<T>();
        if (!found) return;
        fill(*found);
        if (!words.empty()) expected.push_back(std::move(words));
    };
    // For components that should show their words without being given data; the words are still
    // added to the expectations.
    const auto asItIs = [](auto&) {};
    // These records are members and not locals, because their addresses go to components that are
    // used after the constructor has returned.
    medal.name = "Marksman";
    medal.buff = MedalBuff::HEALTH;
    feat.counter = 5;
    group.nameId = 1007;

    with(type_identity<NewFeaturePopup>(), "Trial missions",
         [](auto& it) { it.Show(NewFeaturePopup::NewFeature::EventTrialMission); });
    with(type_identity<DialogError>(), "Try again", [](auto& it) {
        it.ShowMe(std::vector<engine::Value>{"Error", "Try again"});
    });
    with(type_identity<MailBoxItemReward>(), "250", [](auto& it) { it.SetReward({"cash", 250}); });

    // The medals go in before Show, and the list holds a pointer to the member, not a copy of it.
    with(type_identity<MedalSystemView>(), "Marksman", [&](auto& it) { it.SetMedals({&medal}), it.Show(); });
    with(type_identity<MedalItemCtrl>(), "HEALTH",
         [&](auto& it) { it.Init(medal, 0), it.Refresh(0, 5, true); });
    with(type_identity<MedalDetailCrtl>(), "Marksman", [&](auto& it) { it.ShowMedalInfo(medal); });
    with(type_identity<MedalInfoHelpCtrl>(), "FIRE POWER", asItIs);
    with(type_identity<MedalSystemComingSoonCtrl>(), "mission 50", asItIs);
    with(type_identity<FeatItemCtrl>(), "Highlight", [&](auto& it) {
        // Progress is kept by the helper singleton and not in the feat, so it is set before the
        // feat is shown. Here that is 2 against a counter of 5, and the 2 stays in the helper
        // afterwards.
        MedalSystemHelper::Instance()->SetFeatProgress(feat.id, 2);
        it.ShowFeat(feat, "", false);
    });
    with(type_identity<PopupFeatQuest>(), "", [&](auto&) {
        // The popup itself is not called. Its items share the one feat, which they need before
        // their buttons are pressed.
        for (const auto& item : screen.GetAllBelow<FeatQuestItem>(true)) item->feat = &feat;
    });
    with(type_identity<PopupLegacyCollection>(), "Veterans", [](auto& it) {
        // Show takes no arguments, so the name and the list go into the shared UI state first.
        GUIManager::UIState()->UpdatePopupLegacyCollection("Veterans", {1});
        it.Show();
    });
    with(type_identity<LegacyCollectionQuestCtrl>(), "(5/5)", [](auto& it) { it.SetData(1, 5, 7, 0, 0); });
    with(type_identity<LegacyCollectionTabCtrl>(), "Rifles",
         [](auto& it) { it.Init(1, nullptr, "", "Rifles"); });
    with(type_identity<StarDisplayCtrl>(), "10", [](auto& it) { it.Init(), it.RefreshAtLevel(0, 4); });

    // The fraction 0.4 should be read back as a percentage, "40%".
    with(type_identity<AchievementTypeUI>(), "40%", [&](auto& it) { it.Init(group, 0.4f, true, true, {}); });
    with(type_identity<AchievementView>(), "+3", [&](auto& it) {
        // The slot starts without a row and with the number 3, which should come out as "+3". It
        // needs a transform of its own, since the list goes by the position of a slot when it
        // decides whether to lend it a row.
        it.containerList.emplace_back(nullptr, 3).transform = engine::SceneObject::Create("Slot", &screen);
        it.UpdateListForPerformance(1, true);
        it.UpdateProgressBar(0.5f);
    });

    with(type_identity<RankItemCtrl>(), "", [](auto& it) { it.ShowRank(200); });
    with(type_identity<RankIconControl>(), "", [](auto& it) { it.InitIcon(3); });
    with(type_identity<LevelUpView>(), "2000", [&](auto& it) {
        // The level is written to the user data and the UI state in one chain, so that both agree
        // on 2 when the view is shown.
        GUIManager::UIState()->LevelData.PlayerLevel = DSystem::instance()->userData->level = 2;
        it.Show();
        // The awaited 2000 is not there at once, so the caller has to run the game for longer than
        // the default 0.1 seconds before it looks.
        seconds = 1.1f;
    });

    // The button gets its data either way, but on a screen that also has an
    // OfferCampaignEventButton the words stay empty and no text is expected from it.
    const char* const event = screen.Get<OfferCampaignEventButton>() ? "" : "LEGACY COLLECTION";
    with(type_identity<LegacyCollectionEventButtonCtrl>(), event, [](auto& it) {
        // An end two days after the server's present time keeps the event running while the test
        // lasts. It must be set before EventReady.
        it.endLegacyCollectionEvent = ServerConfigManager::instance()->Now() + engine::TimeSpan::FromDays(2);
        it.EventReady();
    });

    with(type_identity<DailyLoginPanel>(), "Days on the island: ", [](auto& it) { it.ShowItems(); });
    // Only the start of the text is given, so the expectation does not depend on the total after
    // the slash.
    with(type_identity<DailyTaskEventPanel>(), "0/", [](auto& it) { it.Show(); });
    with(type_identity<EventTaskPanel>(), "", [](auto& it) { it.Init(); });
    with(type_identity<OnOffComponent>(), "", [](auto& it) { it.SetActive(true); });
    with(type_identity<EventRewardItemCtrl>(), "7", [](auto& it) {
        // One control goes through several kinds of reward in turn. The last call carries 7 again,
        // so the awaited "7" also fits what was set last.
        it.SetReward(25, 7);
        it.UpdateRewardGlove(1);
        it.UpdateRewardSkin(25, 1);
        it.UpdateRewardGunPiece(25, 7);
    });

    // ---- Older stores and offers
    Fill<WeaponSaleIAPRecord>(ConfigManager::instance()->configWeaponSaleIAP, "idItem", {});
    // This is the game's own user data and not a copy, so the step set here, and the gun sale set
    // further down, stay in force for later screens.
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    user.piggyBank_CurStep = 4;
    RecommendPackRecord pack;
    pack.name = "Gold plus";
    pack.purchaseId = -1;
    pack.price = 700;
    with(type_identity<PaymentView>(), "New", [](auto& it) {
        it.ShowPayment(), it.SelectTab(TabIndex::Skin);
        DSystem::instance()->SetSubMapState(SubMapState::MAP_STATE_NONE);
    });
    with(type_identity<GuiPayment>(), "", [](auto& it) { it.Init(), it.Object().SetActive(true); });
    // The second Init meets a control that has already been set up, so a repeated start is covered
    // too.
    with(type_identity<BankSkinUICtrl>(), "", [](auto& it) { it.Init(), it.Init(); });
    with(type_identity<SaleCard>(), "",
         [](auto& it) { it.StartOutlineMove(0), it.LoopPlayxValueEffect(), it.UpdateTweenDelay(0, 1); });
    with(type_identity<PromoPackObjectNewCtrl>(), "700", [&](auto& it) {
        it.InitInfo(pack, {}, RecommendPackMng::TYPE::OTHER, engine::TimeSpan::FromMinutes(5));
    });
    // 299.9 seconds are 4 minutes and 59.9 seconds. The words stop after the first digit of the
    // seconds, so the short time the game runs before the check does not change the match.
    with(type_identity<PromoPackObjectCtrl>(), "04 : 5", [](auto& it) { it.backupLifeTime = 299.9f; });
    with(type_identity<ShopSaleCtrl>(), "33%", [&](auto& it) {
        user.idGunSale = 10;
        // The percentage is cut and not rounded: 33.9 has to show as "33%". The end of the sale is
        // given in whole seconds and lies 60 after the present.
        it.ShowSale("", 33.9f, 1200, static_cast<int>(DUtil::GetNumberOfSecondsFromMilestone()) + 60);
    });
    with(type_identity<ShopIAPButtonCtrl>(), "", [](auto& it) { it.Init(10, false); });
    with(type_identity<RedempBoxIconCtrl>(), "", [](auto& it) { it.Refresh(); });
    with(type_identity<SaleoffEventController>(), "", [](auto& it) { it.InitDataEvent(), it.Show(); });
    // Another step may have left gun 10 on sale in the shared user data, so the id goes back to 0
    // before the sale is shown for gun 10.
    with(type_identity<SaleUI>(), "Remaining Time",
         [&](auto& it) { user.idGunSale = 0, it.ShowSale(10, true); });
    with(type_identity<PopupPiggyBank>(), "160", [](auto& it) {
        // Render reads what it shows from the UI state, so the row for level 1 has to be in place
        // before the call.
        GUIManager::UIState()->PopupBiggyBankData.Config =
            ConfigManager::instance()->configPiggyBankInfo()->GetPiggyBankInfoByLevel(1);
        it.Render(GUIManager::UIState());
    });
    with(type_identity<PiggyBankIconCtrl>(), "160",
         [](auto& it) { it.Init([] {}), it.SetStatus(true), it.SetAmount("160"); });
    with(type_identity<PiggyBankUI>(), "157", [](auto& it) { it.Show(157); });
    const auto& drones = ConfigManager::instance()->configDrone()->GetAllConfig();
    // The awaited name comes from the first drone of the table, so renaming or reordering drones
    // does not break the expectation. The table must not be empty, as front() is called even for
    // screens without this view.
    with(type_identity<DroneShopView>(), DUtil::GetString(drones.front()->idName), [&](auto& it) {
        GUIManager::UIState()->DroneShopData.DroneRecords = drones;
        it.PreRender();
    });
    with(type_identity<SponsorTVGui>(), "5+", [](auto& it) {
        // This Fill stands inside the lambda, so the table changes only for a screen with this
        // component. The words of a row follow the column names: "1 1 Icon_Gold0 5" has id 1, type
        // 1, that icon and value 5.
        Fill<ConfigSponsorTVItem>(ConfigManager::instance()->configSponsorTV, "id type icon value",
                                  {"1 1 Icon_Gold0 5", "2 0 Icon_Money0 9", "3 1 Icon_Gold0 5",
                                   "4 1 Icon_Gold0 5", "5 1 Icon_Gold0 5", "6 1 Icon_Gold0 5"});
        it.RenderContents(2), it.DisableButtons(0.05f);
    });
    // An end time of 1 is long past, so the offer should show itself as ended.
    with(type_identity<DialogTechOffer>(), "Ended", [](auto& it) { it.endEventTime = 1; });
    with(type_identity<FreeGoldController>(), "", [](auto& it) { it.SetDisplay(); });
    with(type_identity<OfferCampaignEventButton>(), "", asItIs);
    with(type_identity<PromoteSystemShopView>(), "GET MORE", [](auto& it) { it.OnTabChange(2); });
    // The amount belongs to the first row of the cash table and is awaited with a thousands
    // separator. Changing that row or its place means changing these words.
    with(type_identity<ShopBankItemOffer>(), "12,000", [](auto& it) {
        it.Init({ConfigManager::instance()->configShopBankCashItem()->GetConfigByIndex(0),
                 ShopBankCategoryType::CASH});
    });

    // ---- Older events
    Fill<ConfigSpinRecord>(ConfigManager::instance()->ConfigSpin, "id", {"0"});
    // The columns are separated by blanks, so the dash keeps the place of picName. The first row
    // ends in num 77, which is the text awaited from MysteryEvent. The rows belong to a member and
    // so outlive the constructor.
    mystery.LoadFromString(TableText<ConfigMysteryRewardRecord>(
        "id slotId type picName subId price num", {"0 0 0 - 0 0 77", "1 1 10 AK47 1 0 1", "2 2 11 - 1 0 1"}));
    with(type_identity<MysteryEvent>(), "77", [&](auto& it) {
        it.SetBoard({mystery.records.begin(), mystery.records.end()});
        it.ShowEvent();
    });
    with(type_identity<EventController>(), "12", [](auto& it) {
        const auto event = std::make_shared<EventData>();
        event->isActive = true;
        // The 12 in this requirement is the number awaited on the screen. The event is completed
        // before SetData hands it over.
        event->requireList = {{"egg", "eggA", 12, eEventReward::PayMoney, 3}};
        it.SetData(event);
        it.ShowEvent();
    });
    with(type_identity<EventItemDropController>(), "",
         [](auto& it) { it.Init(GUIManager::instance()->GetSpriteRGBA("Icon_Gold5")); });
    with(type_identity<BossChallengeEventV2>(), "Ends in", asItIs);
    with(type_identity<BossChallengeRewardItem>(), "7", [](auto& it) {
        it.UpdateRewardGlove(1);
        it.UpdateRewardGunPiece(10, 7);
    });
    with(type_identity<EventFirstShowPopUp>(), "Something new", asItIs);
    with(type_identity<BattlePass35>(), "", [](auto& it) { it.Show(); });
    with(type_identity<BattlePassPopupSuccess>(), "", [](auto& it) { it.Show(); });
    with(type_identity<GuiChallengeEvent>(), "Opens at level 1", [](auto& it) { it.Show(); });
    with(type_identity<GuiChallengeSkinItem>(), "0/", [](auto& it) { it.SetData(AnySkin(), true, false); });
    with(type_identity<GuiChallengePopupEvent>(), "+0", [](auto& it) {
        // Show takes no arguments and relies on this static pointer. It points at the table's own
        // row, so it is good only while that row exists.
        ChallengeSkin::Current = &AnySkin();
        it.Show();
    });
    with(type_identity<GuiChallengeCheatPiecePopup>(), "/5", [](auto& it) { it.Show("AK47", 1, 5); });
    with(type_identity<BattlePassX2Token>(), "Six times as many", [](auto& it) { it.Show(); });
    with(type_identity<UpgradeBattlePassPopup>(), "Upgraded", [](auto& it) { it.ShowPopup("Upgraded"); });
    with(type_identity<TrialEventSurvey>(), "Too easy", [&](auto&) {
        // The questions all get the same text and answers, so one pair of words is enough for
        // however many there are.
        for (const auto& question : screen.GetAllBelow<UIQuestion>(true))
            question->Init(1, "How was it?", "Too easy", "Too hard");
    });

    // The board is built around this very view and before Show. It is held in an optional member
    // because only a screen with a SpinView has one, and it lives as long as this object.
    with(type_identity<SpinView>(), "Prize", [&](auto& it) { board.emplace(&it), it.Show(); });
    with(type_identity<SupplyDepotView>(), "No video", asItIs);
    // The text is set last, after the cleaning and the tween, so that it is the one left to be
    // read.
    with(type_identity<WorldTimingGift>(), "04:59",
         [](auto& it) { it.Clean(), it.PlayTextTween(), it.SetText("04:59", engine::Colour::White()); });
}

}  // namespace Orvale::test
