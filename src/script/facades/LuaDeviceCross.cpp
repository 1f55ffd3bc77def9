/*
 * Registers GetAppVersion for scripts, which turns the device's version text into one number.
 */
#include "script/facades/LuaDeviceCross.h"

#include <charconv>

#include "app/device/DeviceCross.h"

namespace PvMobile {

void LuaDeviceCross::RegisterLua() { OpenLuaController<LuaDeviceCross>("LuaDeviceCross").Has({{"GetAppVersion", &GetAppVersion}}); }

int LuaDeviceCross::GetAppVersion() {
    std::string digits = DeviceCross::Instance()->GetVersion();
    std::erase(digits, '.');
    int version = 0;
    // If no number can be read, version stays 0.
    std::from_chars(digits.data(), digits.data() + digits.size(), version);
    return version;
}

}
