/*
 * Turns a row of a settings table into a ConfigValue. The row's type decides which member of the
 * union is read, so a row must fill the member that fits its type.
 */
#include "net/settings/ConfigValue.h"

#include <bit>

#include "core/trace/Exception.h"

namespace Pv2 {

ConfigValue ConfigValue::OfTuple(const ConfigTuple& tuple) {
    switch (tuple.type) {
        case 0:
            return OfBool(tuple.key);
        case 1:
            return OfUint(tuple.key);
        case 2:
            return OfSint(tuple.key);
        case 3:
            return OfFloat(tuple.key);
        case 4:
            return OfString(tuple.key);
        case 5:
            return OfWstring(tuple.key);
        case 6:
            return {tuple.key, tuple.word != 0};
        case 7:
            return {tuple.key, tuple.word};
        case 8:
            // The same 32 bits are read as signed, so 0xFFFFFFFF becomes -1.
            return {tuple.key, static_cast<std::int32_t>(tuple.word)};
        case 9:
            // Takes the bits as they are instead of converting the number: 0x3F800000 gives 1.0.
            return {tuple.key, std::bit_cast<float>(tuple.word)};
        case 10:
            return {tuple.key, std::string(tuple.text)};
        case 11:
            return {tuple.key, std::wstring(tuple.wideText)};
    }
    // Reached for a type of 12 or more.
    throw Velkor::Exception(__LINE__, "Pavona2/Common/Configuration", "OfTuple", "Not reached");
}

}
