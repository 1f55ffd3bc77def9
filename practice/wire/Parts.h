#pragma once
#include "practice/wire/Message.h"

namespace practice {

/// Sends a list in commands with at most `perPart` records each. The last one ends with the trailer. An empty list takes one command.
template <class T, class Trailer, class Send>
void SendParts(std::uint8_t type, std::uint32_t serial, const std::vector<T>& items, std::size_t perPart, const Trailer& trailer,
               Send send) {
    std::size_t at = 0;
    do {
        const std::size_t count = std::min(std::max<std::size_t>(perPart, 1), items.size() - at);
        const std::vector<T> part(items.begin() + at, items.begin() + at + count);
        at += count;
        const bool last = at == items.size();
        const std::uint8_t flag = last;
        // `part` is written as a 16-bit count, followed by the records.
        send(last ? Message::Of(type, serial, flag, part, trailer) : Message::Of(type, serial, flag, part));
    } while (at < items.size());
}

}
