#pragma once
#include "core/records/Fields.h"

namespace Pv2 {

namespace WheelCode {
enum Request : std::uint8_t { AskFreePlate = 100, AskPayPlate, Stopped, Spin, SpinSeen, AskBigPrizes };
enum Answer : std::uint8_t { FreePlate = 100, PayPlate, Spun, NoPlate, Charged, BigPrizes };
}

enum class RefillWheelPrizeType : std::uint32_t { None, Free, FreeExtra, Pay };

struct RefillWheelPrizeInfo {
    std::uint32_t prizeId = 0;
    std::string prizeCode;
    std::wstring name;
    std::uint32_t count = 0;
    bool flag = false;
    RefillWheelPrizeType prizeType = RefillWheelPrizeType::Free;

    void Fields(Velkor::FieldVisitor& v);
};

/// The state of a plate. The wheel has two plates, which are sets of prizes: one for free spins, and one for paid spins.
struct RefillWheelPlateHint {
    std::uint32_t status = 0;       // 1 if the plate is ready for a spin
    std::uint32_t fallIndex = ~0u;  // index of the prize that the spin wins; for a paid spin, it only comes after the payment
    std::uint32_t price = 0;        // diamonds
    std::uint32_t value3 = 0;
    std::uint32_t value4 = 0;
    std::uint32_t value5 = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RefillWheelPlateInfo : RefillWheelPlateHint {
    std::vector<RefillWheelPrizeInfo> prizes;
};

using RefillWheelValuablePlatePrize = std::vector<RefillWheelPrizeInfo>;

struct DiamondComsuptionInfo {
    std::uint16_t kind = 1;
    std::uint32_t amount = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct DiamondComsuptionResult {
    std::uint16_t value = 0;
    std::uint16_t result = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
