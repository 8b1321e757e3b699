/*
 * Puts together the titles and bodies of promotion mails from numbered game texts. The bodies
 * separate their paragraphs with a blank line and close with MailEnd. The one for the battle pass
 * also has a list of three points, each begun by kPoint.
 */
#include "unused/shop/zur_promotions.h"

#include "game/helpers/game_text.h"

namespace Orvale {

using DUtil::GetString, DUtil::ParseString;
using Content = ZURPromotionContent;

namespace {
// Plain char pointers, so each + needs a std::string on one side; kGap + kPoint alone would not
// compile.
constexpr auto kGap = "\n\n", kPoint = "\n - ";
std::string MailEnd() { return kGap + GetString(10589); }
}  // namespace

std::string Content::GetNormalTitle() { return GetString(10592); }

std::string Content::GetNormalContent(const std::string& productName) {
    return ParseString(5304, productName, "") + kGap + GetString(10588) + MailEnd();
}

std::string Content::GetDontEnoughVersionTitle() { return GetString(10594); }
std::string Content::GetDontEnoughVersionContent() { return GetString(10595) + MailEnd(); }

std::string Content::GetBattlePassType() { return GetString(100221); }
std::string Content::GetBattlePassPlusType() { return GetString(100222); }
std::string Content::GetBattlePassTitle(const std::string& passType) { return ParseString(10590, passType); }

std::string Content::GetBattlePassContent(const std::string& passType, const std::string& passName) {
    return ParseString(10593, passType) + kGap + GetString(10584) + kPoint +
           ParseString(10585, "Download Events") + kPoint + GetString(10586) + kPoint +
           ParseString(10587, GetBattlePassType(), passName) + "\n" + ParseString(10591, passType) + kGap +
           GetString(10588) + MailEnd();
}

}  // namespace Orvale
