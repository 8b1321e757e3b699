/*
 * Extends a mailbox entry with a promotion's condition and reward id, and declares the functions
 * that build the text of such a mail. They are static and return new strings, so no object is
 * needed, and they don't read the entry.
 */
#pragma once

#include <string>

#include "meta/mail/mail_box_data.h"

// Mails with a promotion. None is ever written.
namespace Orvale {

enum class ZURPromotionCondition { NONE = 0, UNIVERSAL_BATTLE_PASS = 1 };

struct ZURPromotionMailBoxData : MailBoxData {
    ZURPromotionCondition condition = ZURPromotionCondition::NONE;
    std::string ZURPromotionRewardId;
};

struct ZURPromotionContent {
    static std::string GetNormalTitle();
    static std::string GetNormalContent(const std::string& productName);
    static std::string GetDontEnoughVersionTitle();
    static std::string GetDontEnoughVersionContent();
    static std::string GetBattlePassType();
    static std::string GetBattlePassPlusType();
    static std::string GetBattlePassTitle(const std::string& passType);
    static std::string GetBattlePassContent(const std::string& passType, const std::string& passName);
};

}  // namespace Orvale
