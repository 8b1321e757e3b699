#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

// Friends at the social network whom the player could invite. Nothing asks for them.
struct FBUserInfo {
    bool avatarWasSeted() const { return static_cast<bool>(avatar); }

    std::string fbId, fbName, fbAvatarUrl;
    engine::Ref<engine::Picture> avatar = {};
};

struct FBUserList {
    int AddFriend(FBUserInfo info);  // gives how many there are
    bool RemoveFriend(std::string_view id);
    std::string ToDBString() const;  // "a;b;"

    std::vector<FBUserInfo> flist;
    bool isCache = false;
};

struct FacebookFriendList {
    void AddFriendIdToInvitedList(const std::string& id) { AddFriendIdToInvitedList(std::vector{id}); }
    void AddFriendIdToInvitedList(const std::vector<std::string>& ids);
    bool IsIdAvailableInInvitedList(std::string_view id) const;

    FBUserList fbInvitableList, fbMyFriends;
    std::string strInvitedList;  // "a;b"
};

// A friend's row, and the screen of the rows.
class FriendItem : public engine::Component {
    DESCRIBED(engine::Component)
    engine::Ref<engine::Label> lbName;
    engine::Ref<engine::Image> avatar;
    engine::Ref<engine::SceneObject> checkedBox, uncheckedBox;
};

class FriendItemEvent : public engine::Component {
    DESCRIBED(engine::Component)
    static constexpr int REWARDS_FOR_1ST_LOGIN_BY_GOLD = 10;

    engine::Ref<engine::SceneObject> panel, grid, firstTimeReward;
    engine::Ref<FriendItem> item;
    engine::Ref<engine::Button> btnInvite;
    engine::Ref<engine::Label> lbWarning, lbFirstTimeReward;
};

}  // namespace Orvale
