/*
 * Turns a word into a tone: first by looking it up in a table, then by reading it as hexadecimal
 * digits.
 */
#include "paint/Colours.h"

#include <map>

std::optional<Tone> ToneNamed(const std::string& word) {
    // clang-format off
    static const std::map<std::string, Tone> kTones = {
        {"main", kGold},     {"go", kGreen},    {"plain", kPlain}, {"stop", kRed},    {"gold", kGold},     {"yellow", kGold},
        {"green", kGreen},   {"red", kRed},     {"blue", kBlue},   {"purple", kPurple}, {"orange", kOrange}, {"teal", kTeal},
        {"pink", kPink},     {"brown", kWood},  {"black", kCoal},  {"white", kIvory}, {"grey", kGrey},     {"silver", kSilver},
        {"bronze", kBronze}, {"dim", kDim},     {"night", kPanel},
    };
    // clang-format on
    if (const auto tone = kTones.find(word); tone != kTones.end()) return tone->second;
    // Checking all digits first means that std::stoi cannot throw below.
    if ((word.size() != 7 && word.size() != 9) || word[0] != '#' || word.find_first_not_of("0123456789abcdefABCDEF", 1) != word.npos)
        return {};
    // Alpha is read separately, since eight digits can exceed an int. "80" gives 128/255, about
    // 0.5.
    const double alpha = word.size() == 9 ? std::stoi(word.substr(7), nullptr, 16) / 255.0 : 1;
    const Colour colour = Rgb(std::stoi(word.substr(1, 6), nullptr, 16)).Faint(alpha);
    return Tone{colour, colour.Darker(0.3)};
}
