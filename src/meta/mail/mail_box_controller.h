#pragma once

#include <list>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/core/routine.h"
#include "engine/math/vector.h"
#include "meta/mail/mail_box_data.h"

namespace Orvale {

// The player's mails: up to three that the game writes itself (own_mails.h), and those from the inbox on the
// web. When the player claims a mail from the inbox, the game stores the id of the mail until the inbox has
// confirmed it. So no mail pays twice, even if the connection fails.
class MailBoxController : public Singleton<MailBoxController> {
public:
    MailBoxController();
    ~MailBoxController();

    std::list<MailBoxData> MailDatas;  // the oldest first

    // ---- On entering the game
    void FirstInitMailData();  // begins the list anew with the mails that the game writes itself
    // Registers the player at the inbox, and adds its newest mails.
    static engine::Routine<> FetchInboxAsync();
    // Adds those mails of the inbox that are meant for this player and not claimed yet.
    void InitMailData(const std::vector<DataObject::DbInboxData>& page);
    void PushToMailbox(MailBoxData mail);  // ignores a mail from the inbox that is in the list already

    // ---- Reading and claiming
    void Read(MailBoxData& mail);
    // Gives the player the rewards of the mail, and saves them together with the mark that it is claimed.
    // `places` has one place on the screen for each reward, from which the reward flies into the top bar.
    // False if the mail has no unclaimed reward.
    bool Claim(MailBoxData& mail, const std::vector<engine::Vec3>& places);
    void PushMailChangeToServer();  // tells the inbox which mails were read and claimed

    // ---- The number on the mail button of the top bar
    void RefreshMailCounter();                             // counts again, and shows the number
    static void SetNewMailCounter();                       // shows the last number, without counting
    static bool IsMailNeedCount(const MailBoxData& mail);  // whether this number counts the mail
    int NewMails() const { return newMailCounter; }

    // A web address from the text, or an empty text if there is none.
    static std::string GetLinkFromText(const std::string& text);

private:
    static std::vector<std::string> ClaimedIds();  // claimed mails that the inbox has not confirmed yet
    static void SetClaimedIds(const std::vector<std::string>& ids);
    static void ReportClaimed();  // tells the inbox about these mails

    int newMailCounter = 0;
    std::vector<std::string> readIds;  // read mails that the inbox has not been told about yet
};

}  // namespace Orvale
