#pragma once
#include "core/Alive.h"

namespace PvMobile {

/// The callbacks of the forms for a nickname and for a new account. The forms may outlive the listener, so they keep a NicknameListener,
/// which becomes null when the listener is destroyed.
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
