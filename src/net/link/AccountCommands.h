#pragma once
#include <cstdint>

// The commands between the login screen and the account server. Fields have fixed offsets; those that a short payload lacks are zero.
namespace Pv2 {

enum AccountToUser : std::uint8_t {
    A2U_LOGIN_VALUE = 11,  // payload: a 32-bit value at offset 40
    A2U_GAME_SERVER = 15,  // the user client's login server: name in 32 bytes, address in 16, 16-bit port
    A2U_ASK_TRANSFER = 16,
    A2U_RESUME_PLAY = 30,
    A2U_TRANSFER_RESULT = 31,  // payload: an 8-bit result, and a text from offset 4
};

enum UserToAccount : std::uint8_t {
    U2A_LOGIN_VALUE_TAKEN = 12,  // payload: 4 zero bytes
    U2A_TRANSFER = 31,           // payload: a LOGIN_TRANSFER_REQUEST
};

}
