#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "core/Singleton.h"

namespace Pv2 {

class IUserClient;

/// The store's offer for a limited time.
class DepositFavorModel {
public:
    static DepositFavorModel* Instance() { return Velkor::Singleton<DepositFavorModel>::Instance(); }

    void Init(std::shared_ptr<IUserClient>, std::int16_t /*gameKind*/) {}
    void Process() {}
    void OnReplyLcEncode(const std::string&) {}
    void End() {}
};

}
