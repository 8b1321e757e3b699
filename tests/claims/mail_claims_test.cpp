/*
 * Exercises three popups: the mailbox, the gift code entry and the paid change of name. Each part
 * builds its own rows, which open their screen directly, reach the button by a script of taps and
 * report a short text about the player. The mail rows cut the mailbox down before it is shown, and
 * the gift code rows point the game at a test server that holds their codes.
 */
#include "engine/data/settings_store.h"
#include "engine/input/clipboard.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/mail/mail_box_controller.h"
#include "net/network_infos.h"
#include "tests/claims/claims.h"
#include "tests/support/game_server.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {
namespace {

const DataNetworkTransfer::UserData& Claimer() { return *DSystem::instance()->userData; }

// ---- Mails

std::string ClaimedMails() {
    // The flags follow the stored text directly, one word each, so a player who has claimed only
    // the welcome mail gets "yes no no " after it.
    std::string claimed = engine::SettingsStore::GetText("ib_rw_colleted");
    for (const bool flag :
         {Claimer().IsClaimRewardWelcomeMail, Claimer().IsClaimRewardCompensationMailNewVersion75,
          Claimer().IsClaimRewardCompensationMailNewVersion76})
        claimed += flag ? "yes " : "no ";
    return claimed;
}

// Leaves only this one, so that it is the first.
std::function<void()> OpenMail(int id) {
    return [id] {
        MailBoxController& mails = *MailBoxController::instance();
        // A negative id asks for the mail from outside, which is added here with a db_id.
        if (id < 0)
            mails.InitMailData({{.rewards = {{.code = "cash", .value = 700}, {.code = "gold", .value = 3}},
                                 .title = "From outside",
                                 .status = "Unread",
                                 .db_id = "12"}});
        // A mail goes only if its id differs and it has no db_id. Id 2 keeps local mail 2, while
        // -99 keeps the added mail because of its db_id. This must happen before the view opens,
        // since the script taps the first item.
        std::erase_if(mails.MailDatas,
                      [&](const MailBoxData& mail) { return mail.id != std::abs(id) && mail.db_id.empty(); });
        GUIManager::instance()->ShowView<Screen_MailBoxView>();
    };
}

std::vector<Claim> MailClaims() {
    const auto row = [](const char* name, int id, const char* entries) {
        return Claim{.name = name,
                     .open = OpenMail(id),
                     .reach = "wait 1 seconds\ntap mailitems 1\nwait 0.5 seconds",
                     .button = "btnclaim",
                     .holdings = ClaimedMails,
                     .entries = entries};
    };
    constexpr const char* kOfOldVersion = R"({"NewUserVersion": 74})";
    return {row("Welcome", 0, "{}"), row("Version75", 2, kOfOldVersion), row("FromTheInbox", -99, "{}")};
}

CLAIMS(Mail, MailClaims());

// ---- Gift codes

GameServer& CodeServer() {
    // Created at the first call and then shared by the rows, so the codes they enter are all on
    // one server.
    static GameServer server;
    // The initializer of a static runs once, so later calls do not insert the codes again.
    static const bool isFilled = [] {
        // Spelling out the first pair fixes the element type, so the others can be plain braces.
        // The gift is wrapped in a list, and GOLD is stored as
        // {"rewards":[{"type":1,"amount":50,"name":""}]}.
        for (const auto& [code, gift] : {std::pair("GOLD", R"({"type":1,"amount":50,"name":""})"),
                                         {"CASH", R"({"type":2,"amount":900,"name":""})"},
                                         {"SKIN", R"({"type":4,"amount":1,"name":"AK47"})"}})
            server.Ask("insert into codes values (?, ?)",
                       {code, "{\"rewards\":[" + std::string(gift) + "]}"});
        return true;
    }();
    (void)isFilled;
    return server;
}

std::vector<Claim> GiftCodeClaims() {
    std::vector<Claim> rows;
    // GOLD is pasted from the clipboard and the other two are typed, so both ways of entry are
    // covered. The script taps btnOK to send the code, while the button under test is btnOk, which
    // appears afterwards and differs only in case.
    for (const std::string code : {"GOLD", "CASH", "SKIN"})
        rows.push_back(
            {.name = code,
             .open =
                 [code] {
                     // The settings must be in place before the popup can send a code. As this is
                     // inside `open`, the server starts when a row is played and not when the
                     // table is built.
                     NetworkInfos::Servers() = CodeServer().Settings();
                     engine::Clipboard::Set(code);
                     GUIManager::instance()->ShowView<Popup_GiftCodeView>();
                 },
             .reach = "wait 1 seconds\n" +
                      (code == "GOLD" ? "tap OnPaste\nwait 0.5 seconds" : "tap inputField\ntype " + code) +
                      "\ntap btnOK\nwait for btnOk\nwait 1 seconds",
             .button = "btnOk",
             .holdings =
                 [] {
                     return std::string(DSystem::instance()->isOwnedGunSkin("AK47", 1) ? "skin" : "no skin");
                 }});
    return rows;
}

CLAIMS(GiftCode, GiftCodeClaims());

// ---- The name

std::vector<Claim> NameClaims() {
    // Starts from a known name and 900 payMoney, so a successful change reads Newcomer instead of
    // Oldtimer. The price is not part of the holdings text.
    return {{.name = "Paid",
             .open = [] { GUIManager::instance()->ShowView<Popup_ChangeNameView>(); },
             .reach = "wait 1 seconds\ntap inputName\ntype Newcomer\nwait 0.5 seconds",
             .button = "btnChangeByGold",
             .holdings = [] { return Claimer().playerName; },
             .entries = R"({"playerName": "Oldtimer", "payMoney": "900"})"}};
}

CLAIMS(Name, NameClaims());

}  // namespace
}  // namespace Orvale::test
