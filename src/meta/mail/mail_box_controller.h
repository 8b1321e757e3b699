#pragma once

#include <list>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/core/routine.h"
#include "engine/math/vector.h"
#include "meta/mail/mail_box_data.h"

namespace Orvale {

// The player's mails: up to three that the game writes itself (own_mails.h), and those of the inbox on the
// web. A claimed mail of the inbox is remembered here until the inbox has confirmed it, so that none pays
// twice.
class MailBoxController : public Singleton<MailBoxController> {
public:
    MailBoxController();
    ~MailBoxController();

    std::list<MailBoxData> MailDatas;  // the oldest first

    // ---- On entering the game
    void FirstInitMailData();
    static engine::Routine<> FetchInboxAsync();  // registers the player, and fetches the first page
    void InitMailData(const std::vector<DataObject::DbInboxData>& page);
    void PushToMailbox(MailBoxData mail);

    // ---- Reading and claiming
    void Read(MailBoxData& mail);
    // Pays and marks it as claimed in one step. The notices fly from these places.
    bool Claim(MailBoxData& mail, const std::vector<engine::Vec3>& places);
    void PushMailChangeToServer();  // when the screen has closed

    // ---- How many want attention, for the top bar
    void RefreshMailCounter();
    static void SetNewMailCounter();  // tells the last count again
    static bool IsMailNeedCount(const MailBoxData& mail);
    int NewMails() const { return newMailCounter; }

    // The first address in a text, without what follows it.
    static std::string GetLinkFromText(const std::string& text);

private:
    static std::vector<std::string> ClaimedIds();  // not confirmed yet
    static void SetClaimedIds(const std::vector<std::string>& ids);
    static void ReportClaimed();

    int newMailCounter = 0;
    std::vector<std::string> readIds;  // not reported yet
};

}  // namespace Orvale
