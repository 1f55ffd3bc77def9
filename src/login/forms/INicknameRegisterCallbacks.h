#pragma once
#include "core/Alive.h"

namespace PvMobile {

/// What the forms for a nickname and for a new account tell their opener. They may outlive it, so they ask whether it still lives.
class INicknameRegisterCallbacks : public Velkor::Watched {
public:
    virtual void OnRegisterNicknameSuccessful() {}
    virtual void OnRegisterNicknameFailed() {}
    virtual void OnCancelRegisterNickname() {}

protected:
    ~INicknameRegisterCallbacks() = default;
};
using NicknameListener = Velkor::WatchedPtr<INicknameRegisterCallbacks>;

}
