#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/data/date_time.h"
#include "engine/input/clipboard.h"
#include "engine/services/service.h"

namespace engine {

// Reminders that the device shows while the game is closed. This class only keeps a list of them.
class Notifications : public Service<Notifications> {
    DESCRIBED_RECORD()
public:
    struct Channel {
        std::string id, name, description;
    };
    struct Reminder {
        int id = 0;  // a new reminder replaces the one with the same id
        std::string title, text;
        DateTime time;
    };

    // Names the group in which the device's settings list the game's reminders.
    virtual void SetChannel(Channel next) { channel = std::move(next); }
    virtual bool AreAllowed() const { return areAllowed; }
    virtual void OpenSettings() { areAllowed = true; }  // as if the player allowed reminders there
    virtual void Schedule(Reminder reminder) {
        Cancel(reminder.id);
        scheduled.push_back(std::move(reminder));
    }
    virtual void Cancel(int id) {
        std::erase_if(scheduled, [id](const Reminder& each) { return each.id == id; });
    }
    virtual void CancelAll() { scheduled.clear(); }
    virtual void ClearShown() {}  // removes the reminders that the device is showing

    int Count() const { return static_cast<int>(scheduled.size()); }
    bool areAllowed = true;
    Channel channel;
    std::vector<Reminder> scheduled;
};

// Hands texts and mails to the player's other programs. This class opens mails in a mail program if the game
// has a window, and puts copied texts on the clipboard. Shared texts are only kept.
class Sharing : public Service<Sharing> {
public:
    struct Letter {
        std::string to, subject, body;
    };

    virtual void Share(std::string text) { shared = std::move(text); }
    virtual void Mail(Letter letter);  // opens the mail, so that the player can send it
    virtual void Copy(const std::string& text) { Clipboard::Set(text); }

    std::string shared;  // the last text
    Letter mailed;       // the last mail
};

// Whether the player allows ads that use his data. In some regions the law says that he must be asked. This
// class sends no data to anybody, so it asks nobody unless a script sets `isAsked`. The player's answer is
// stored.
class Consent : public Service<Consent> {
    DESCRIBED_RECORD()
public:
    DESCRIBED_NESTED_ENUM(Answer, int, Unknown = 0, Given = 1, Refused = 2)

    virtual bool HasForm() const { return isAsked; }  // whether players in this region must be asked
    virtual Answer Given() const;                     // the player's answer, which can also be a refusal
    // `error` is empty if the player has answered.
    virtual void ShowForm(std::function<void(const std::string& error)> onEnd);

    bool isAsked = false;
    std::string formError;  // if this is not empty, ShowForm fails with this error
};

}  // namespace engine
