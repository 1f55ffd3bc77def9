/*
 * Converts the login record between its fixed byte layout and a struct. Read and Write use the
 * same offsets, so a change to one must be made in the other, too. Texts are padded with zeros,
 * and numbers have their low byte first.
 */
#include "practice/wire/LoginRecord.h"

namespace practice {
namespace {

std::string Text(const Bytes& record, std::size_t offset, std::size_t size) {
    const auto begin = record.begin() + offset;
    // Ends at the first zero, or after `size` bytes if there is none.
    return {begin, std::find(begin, begin + size, 0)};
}

std::uint32_t Number(const Bytes& record, std::size_t offset) {
    // The top byte is widened first, because shifting a value of 128 or more by 24 would overflow
    // an int.
    return record[offset] | record[offset + 1] << 8 | record[offset + 2] << 16 | std::uint32_t{record[offset + 3]} << 24;
}

void Put(Bytes& record, std::size_t offset, std::size_t most, const std::string& text) {
    std::copy_n(text.begin(), std::min(most, text.size()), record.begin() + offset);
}

void Put(Bytes& record, std::size_t offset, std::uint32_t number) {
    for (int i = 0; i < 4; ++i) record[offset + i] = static_cast<std::uint8_t>(number >> 8 * i);
}

}

LoginRecord LoginRecord::Read(ByteView payload) {
    Bytes record(payload.begin(), payload.end());
    // Pads a short payload with zeros and cuts a long one, so the fixed offsets below exist.
    record.resize(kBytes);
    LoginRecord login;
    login.account = Text(record, 2, 17);
    login.password = Text(record, 19, 15);
    // Starts at the same offset as the account but runs across the password's bytes as well, so it
    // is another reading of bytes 2 to 34. Write doesn't store it.
    login.code = Text(record, 2, 33);
    login.value = Number(record, 36);
    login.key = Number(record, 40);
    login.kind = record[44];
    login.permission = record[45];
    return login;
}

Bytes LoginRecord::Write() const {
    Bytes record(kBytes);
    record[0] = 16;
    // Writes at most 16 of the field's 17 bytes, so a zero always ends the text. The password
    // likewise gets 14 of 15.
    Put(record, 2, 16, account);
    Put(record, 19, 14, password);
    Put(record, 36, value);
    Put(record, 40, key);
    record[44] = kind;
    record[45] = permission;
    return record;
}

}
