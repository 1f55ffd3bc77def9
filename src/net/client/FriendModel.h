#pragma once
#include <string>

namespace Pv2 {

/// Who knows the user's friends, and whom he doesn't want to hear. Asked on any thread.
class FriendModel {
public:
    virtual ~FriendModel() = default;
    virtual bool IsFriend(const std::wstring& name) const = 0;
    virtual bool IsRejector(const std::wstring& name) const = 0;
};

}
