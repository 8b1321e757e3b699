#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/data/date_time.h"
#include "engine/input/clipboard.h"
#include "engine/services/service.h"

namespace engine {

// Reminders that show while the game is closed. Locally they are allowed, and only listed.
class Notifications : public Service<Notifications> {
    DESCRIBED_RECORD()
public:
    struct Channel {
        std::string id, name, description;
    };
    struct Reminder {
        int id = 0;  // a new one takes the place of one with the same
        std::string title, text;
        DateTime time;
    };

    virtual void SetChannel(Channel next) { channel = std::move(next); }  // through which all come
    virtual bool AreAllowed() const { return areAllowed; }
    virtual void OpenSettings() { areAllowed = true; }
    virtual void Schedule(Reminder reminder) {
        Cancel(reminder.id);
        scheduled.push_back(std::move(reminder));
    }
    virtual void Cancel(int id) {
        std::erase_if(scheduled, [id](const Reminder& each) { return each.id == id; });
    }
    virtual void CancelAll() { scheduled.clear(); }
    virtual void ClearShown() {}

    int Count() const { return static_cast<int>(scheduled.size()); }
    bool areAllowed = true;
    Channel channel;
    std::vector<Reminder> scheduled;
};

// Hands things to the player's other programs. Without a window it only keeps the last one of each kind.
class Sharing : public Service<Sharing> {
public:
    struct Letter {
        std::string to, subject, body;
    };

    virtual void Share(std::string text) { shared = std::move(text); }
    virtual void Mail(Letter letter);  // opens it for him to send
    virtual void Copy(const std::string& text) { Clipboard::Set(text); }

    std::string shared;
    Letter mailed;
};

// The player's say about ads that know him. He is asked where the law wants it. Locally no data leaves, so
// nobody has to be, unless a script moves him there. What he has said lasts.
class Consent : public Service<Consent> {
    DESCRIBED_RECORD()
public:
    DESCRIBED_NESTED_ENUM(Answer, int, Unknown = 0, Given = 1, Refused = 2)

    virtual bool HasForm() const { return isAsked; }  // in his region
    virtual Answer Given() const;
    // `error` is empty when he has answered.
    virtual void ShowForm(std::function<void(const std::string& error)> onEnd);

    bool isAsked = false;
    std::string formError;  // of the next forms
};

}  // namespace engine
