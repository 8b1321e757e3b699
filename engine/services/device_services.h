#pragma once

#include <string>
#include <vector>

#include "engine/core/timer.h"
#include "engine/data/date_time.h"
#include "engine/services/service.h"

namespace engine {

// Reminders that show while the game is closed. Locally they are allowed, and only listed.
class Notifications : public Service<Notifications> {
public:
    struct Reminder {
        int id = 0;  // a new one takes the place of one with the same
        std::string title, text;
        DateTime time;
    };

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

    bool areAllowed = true;
    std::vector<Reminder> scheduled;
};

// Hands things to the player's other programs. Locally it keeps the last one of each kind.
class Sharing : public Service<Sharing> {
public:
    struct Letter {
        std::string to, subject, body;
    };

    virtual void Share(std::string text) { shared = std::move(text); }
    virtual void Mail(Letter letter) { mailed = std::move(letter); }
    virtual void Copy(std::string text) { clipboard = std::move(text); }

    std::string shared, clipboard;
    Letter mailed;
};

// The player's say about ads that know him. Locally no data leaves, so nobody has to be asked.
class Consent : public Service<Consent> {
public:
    virtual bool HasForm() const { return false; }
    virtual void ShowForm(std::function<void()> onEnd) { Timer::AfterReal(0, std::move(onEnd)); }
};

}  // namespace engine
