#pragma once

namespace engine {

/// The codes of the keys that `KeyListener` reports. The desktop host uses the same numbers.
struct Key {
    enum Code : int {
        Backspace = 1,
        Delete = 2,
        Return = 3,
        Escape = 4,
        Home = 5,
        End = 6,
        Tab = 8,
        Left = 26,
        Right = 27,
        Up = 28,
        Down = 29,
        PadEnter = 35,
    };
};

}
