/*
 * Keeps lists of friends and a text of the ids already invited, joined by semicolons. The two
 * widgets here are only described, with no behaviour of their own.
 */
#include "unused/services/friend_list.h"

#include <algorithm>

#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(FriendItem, lbName, avatar, checkedBox, uncheckedBox)
DESCRIBE(FriendItemEvent, panel, grid, firstTimeReward, item, btnInvite, lbWarning, lbFirstTimeReward)

int FBUserList::AddFriend(FBUserInfo info) {
    flist.push_back(std::move(info));
    return static_cast<int>(flist.size());
}

bool FBUserList::RemoveFriend(std::string_view id) {
    const auto found = std::ranges::find(flist, id, &FBUserInfo::fbId);
    if (found == flist.end()) return false;
    // Removes the first match only; AddFriend doesn't check for duplicates.
    flist.erase(found);
    return true;
}

std::string FBUserList::ToDBString() const {
    std::string ids;
    for (const FBUserInfo& each : flist) ids += each.fbId + ";";
    return ids;
}

void FacebookFriendList::AddFriendIdToInvitedList(const std::vector<std::string>& ids) {
    if (ids.empty()) return;
    // The separator goes in only when something is there already: "a;b" with c and d becomes
    // "a;b;c;d". Ids given twice are kept twice.
    strInvitedList += (strInvitedList.empty() ? "" : ";") + engine::Join(ids, ";");
}

bool FacebookFriendList::IsIdAvailableInInvitedList(std::string_view id) const {
    return strInvitedList.find(id) != std::string::npos;
}

}  // namespace Orvale
