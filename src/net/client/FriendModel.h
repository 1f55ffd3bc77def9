#pragma once
#include <string>

namespace Pv2 {

/// Knows the user's friends, and the players whose chat the user doesn't want to see. The app has no such model, so no player's
/// chat is hidden. Called on any thread.
class FriendModel {
public:
    virtual ~FriendModel() = default;
    virtual bool IsFriend(const std::wstring& name) const = 0;
    virtual bool IsRejector(const std::wstring& name) const = 0;
};

}
