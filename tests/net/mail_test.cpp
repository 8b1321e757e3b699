// Mails that the game writes itself, and those of the inbox.
#include <gmock/gmock.h>

#include <set>

#include "debug/look/screen_samples.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/mail/mail_box_controller.h"
#include "meta/mail/mail_box_icon_status.h"
#include "meta/mail/mail_box_rule_filter.h"
#include "meta/mail/mail_box_view.h"
#include "meta/mail/own_mails.h"
#include "tests/support/game_server.h"
#include "tests/support/on_map.h"
#include "tests/support/real_game.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/screens.h"

using namespace Orvale;
using test::GameServer, test::RealGame;
using testing::ElementsAre;

namespace {

std::vector<std::string> Titles() {
    std::vector<std::string> titles;
    for (const MailBoxData& mail : MailBoxController::instance()->MailDatas)
        if (!mail.db_id.empty()) titles.push_back(mail.tittle);
    return titles;
}

class Inbox : public testing::Test {
protected:
    Inbox() { server.Announce(); }

    void AddMail(const std::string& json) { server.Ask("insert into mails (mail) values (?)", {json}); }
    void Enter() {
        const int before = server.TimesAsked("inbox");
        game->GoToMap();
        game->RunUntil([&] { return server.TimesAsked("inbox") > before; }, "the inbox");
        game->Run(0.5f);
    }
    // Reads and claims the only one, and closes the screen.
    void ClaimFirst() {
        auto& mails = MailBoxController::instance()->MailDatas;
        MailBoxData& mail =
            *std::ranges::find_if(mails, [](const MailBoxData& one) { return !one.db_id.empty(); });
        MailBoxController::instance()->Read(mail);
        EXPECT_TRUE(MailBoxController::instance()->Claim(mail, {}));
        MailBoxController::instance()->PushMailChangeToServer();
        game->Run(1);
    }

    GameServer server;
    std::optional<RealGame> game;
};

}  // namespace

TEST_F(Inbox, ShowsWhatIsMeantForThePlayer) {
    AddMail(R"({"title": "Twice", "content": "a", "date_begin": {"_seconds": 9}})");
    AddMail(R"({"title": "Twice", "content": "b", "date_begin": {"_seconds": 1}})");
    AddMail(
        R"({"title": "For the rich", "user_filters": [{"code": "TOTAL_DOLAR_SPEND_HIGHER", "value": "0"}]})");
    AddMail(R"({"title": "First", "more": [1], "rewards": null, "date_begin": {"_seconds": 5}})");
    game.emplace("mission11", R"({"SessionId": 2})");
    Enter();
    EXPECT_THAT(Titles(), ElementsAre("First", "Twice"));
    std::set<int> ids;
    for (const MailBoxData& mail : MailBoxController::instance()->MailDatas)
        EXPECT_TRUE(ids.insert(mail.id).second) << mail.tittle << ": a second mail with id " << mail.id;
    EXPECT_EQ(server.TimesAsked("users"), 1);
}

TEST(MailDates, ReadAsTheLanguageWritesThem) {
    const RealGame game("mission11");
    const DataObject::Timestamp evening{._seconds = 1'798'496'700};
    for (const auto& [language, text] :
         {std::pair("EN", "12/28/2026 - 10:25 PM"), {"DE", "28.12.2026 - 22:25"}}) {
        Look::LoadTextsOf(language);
        EXPECT_EQ(evening.GetString(), text);
    }
}

TEST_F(Inbox, AnOddMailHidesNoOther) {
    for (const char* odd :
         {R"([{"code": "gold", "value": 2.5}])", R"([{"code": "gold", "value": 2147483648}])", R"("none")"})
        AddMail(std::string(R"({"title": "Odd", "rewards": )") + odd + "}");
    AddMail(R"({"title": "Sound", "content": "a"})");
    game.emplace("mission11", R"({"SessionId": 2})");
    Enter();
    DataObject::DbInboxData nameless;
    nameless.title = "Odd";
    MailBoxController::instance()->InitMailData({nameless});
    EXPECT_THAT(Titles(), ElementsAre("Sound"));
    game->Play("tap mailBtn\nwait 1 seconds\ntap mailitems 2\nwait 0.5 seconds");
    const auto& list = MailBoxView::Instance->mailitems;
    EXPECT_FALSE(test::Shows(list[list.Count() - 1].Object(), "AGO")) << "it has no date";
}

TEST_F(Inbox, PaysOnceWhateverBecomesOfTheReport) {
    AddMail(R"({"title": "Gift", "rewards": [{"code": "gold", "value": 5}]})");
    game.emplace("mission11", R"({"SessionId": 2})");
    Enter();
    server.Plan("collected", {GameServer::Trouble::Error, GameServer::Trouble::BreaksOff});
    ClaimFirst();
    EXPECT_EQ(DSystem::instance()->payMoney(), 5);
    server.Ask("delete from mail_states");  // the answer came too late, or not at all
    for (int start = 0; start < 3; ++start) {
        game->Restart();
        Enter();
        EXPECT_THAT(Titles(), ElementsAre()) << start;
    }
    EXPECT_FALSE(engine::SettingsStore::Has("ib_rw_colleted")) << "confirmed at last";
}

TEST_F(Inbox, PaysBehindAnyLinkAndShowsNothingThatItCantPay) {
    AddMail(R"({"title": "Rate us", "content": "Here: market://details?id=orvale ", "status": "Unread",
                "rewards": [{"code": "gold", "value": 5}, {"code": "moonstone", "value": 9}]})");
    game.emplace("mission11", R"({"SessionId": 2})");
    Enter();
    const auto icon = engine::FindAll<MailBoxIconStatus>().front()->Object().GetBelow<IconNotificationCtrl>();
    EXPECT_TRUE(icon && icon->IsActive()) << "its number";
    game->Play(
        "tap mailBtn\nwait 1 seconds\ntap mailitems 2\nwait 0.5 seconds\ntap btnOpenLink\nwait 0.5 seconds");
    game->Play("tap btnclaim\nwait 0.5 seconds");
    EXPECT_EQ(DSystem::instance()->payMoney(), 5);
    EXPECT_EQ(MailBoxController::instance()->MailDatas.back().rewards.size(), 1u);
}

TEST_F(Inbox, OutlastsAnyAnswer) {
    AddMail(R"({"title": "Gift"})");
    for (const auto trouble : {GameServer::Trouble::OtherPage, GameServer::Trouble::Rubbish,
                               GameServer::Trouble::Error, GameServer::Trouble::Nothing}) {
        for (const char* question : {"users", "updateinbox", "inbox"}) server.Plan(question, {trouble});
        game.emplace("mission11", R"({"SessionId": 2})");
        Enter();
        EXPECT_THAT(Titles(), ElementsAre());
        EXPECT_EQ(MailBoxController::instance()->MailDatas.size(), 1u);
        game.reset();
    }
}

TEST(OwnMails, GoThreeDaysAfterTheyAreClaimed) {
    RealGame game("mission11");
    game.GoToMap();
    MailBoxController& mails = *MailBoxController::instance();
    ASSERT_EQ(mails.MailDatas.size(), 1u);
    mails.Claim(mails.MailDatas.front(), {});
    for (const auto& [days, count] : {std::pair(2.9, 1u), {0.2, 0u}}) {
        engine::WallClock::Advance(engine::TimeSpan::FromDays(days));
        game.Restart();
        game.GoToMap();
        EXPECT_EQ(MailBoxController::instance()->MailDatas.size(), count) << days;
    }
    EXPECT_EQ(DSystem::instance()->payMoney(), 10);
}

TEST(OwnMails, OweThosePlayersWhoLackPowerSinceAnOlderVersion) {
    RealGame game(
        "mission11",
        R"({"NewUserVersion": 74, "BattleCompleted": "1|299|", "highestMissionWonId": 299, "GunLevel": 40})");
    game.GoToMap();
    const std::int64_t owed = OwnMails::CalculateCompensationCashNewVersion76();
    EXPECT_GT(owed, 0);
    EXPECT_EQ(MailBoxController::instance()->MailDatas.size(), 3u);
    DSystem::instance()->userData->gameMoney += owed - 1;
    EXPECT_NEAR(static_cast<double>(OwnMails::CalculateCompensationCashNewVersion76()), 1.0, 1.0);
}

TEST(MailRules, HideWhatTheyDontKnow) {
    RealGame game("mission11");
    game.GoToMap();
    const std::tuple<const char*, const char*, bool> cases[] = {{"GAME_VERSION_HIGHER", "247019266", true},
                                                                {"GAME_VERSION_HIGHER", "247019267", false},
                                                                {"GAME_VERSION", "247019267", true},
                                                                {"GAME_VERSION_LOWER", "x", false},
                                                                {"TOTAL_DOLAR_SPEND", "0", true},
                                                                {"USER_TYPE", "free", true},
                                                                {"USER_TYPE", "Free", false},
                                                                {"TARGET_USER", "organic", true},
                                                                {"GAME_VERSION_ODD", "1", false},
                                                                {"SHOE_SIZE", "44", false}};
    for (const auto& [code, value, isFor] : cases)
        EXPECT_EQ(MailBoxRuleFilter::IsMatchFilter(code, value), isFor) << code << " " << value;
}

TEST(Links, EndWithTheAddress) {
    const std::pair<const char*, const char*> cases[] = {
        {"See https://a.example/x\nBye", "https://a.example/x"},
        {"<b>https://a.example</b>", "https://a.example"},
        {"https://b.example and http://a.example now", "http://a.example"},
        {"market://details?id=x", "market://details?id=x"},
        {"No link", ""}};
    for (const auto& [text, link] : cases) EXPECT_EQ(MailBoxController::GetLinkFromText(text), link);
}
