/*
 * Makes sounds by calculation, without any recordings. MakeSound reads a role and perhaps a length
 * from the row, creates a silent Track of that length, lets the role's function add notes and
 * noises to it, and returns the result as a WAVE file. Everything added goes through Track::Add,
 * which mixes it into the same samples, so sounds may overlap. Random choices come from the
 * track's one generator, seeded from the row's name, so changing the number or order of Chance
 * calls changes everything random that follows.
 */
#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

#include "kinds/Kinds.h"

namespace {

constexpr int kRate = 22050;
constexpr double kTurn = 2 * std::numbers::pi;

/// A sound that is being made. Times are in seconds, and pitches in semitones above middle C.
class Track {
public:
    // The track keeps a reference to the row, which must outlive it. The remainder plus 1 keeps
    // the seed between 1 and 65521.
    Track(const Row& row, double seconds)
        : row(row), length(seconds), m_samples(static_cast<std::size_t>(seconds * kRate)), m_dice(Hash(row.name) % 65521 + 1) {}

    /// Adds a note that fades like that of a bell. Its pitch changes by `slide` until the end.
    void Note(double start, double lasts, double pitch, double loud, double slide = 0) {
        // The phase is summed up sample by sample, so that a sliding pitch bends smoothly.
        // Calculating it from the time and the current pitch would distort the slide.
        double phase = 0;
        Add(start, lasts, [&](double share) {
            phase += kTurn * Frequency(pitch + slide * share) / kRate;
            const double wave = std::sin(phase) + 0.3 * (1 - share) * std::sin(2 * phase) + 0.1 * (1 - share) * std::sin(3 * phase);
            // The first factor rises within 1/400 of a second, about 55 samples, to avoid a click
            // at the start. The last one brings the note to silence at its end, where the
            // exponential alone would still leave 3 percent.
            return wave * loud * std::min(1.0, share * lasts * 400) * std::exp(-3.5 * share) * (1 - share);
        });
    }

    /// Adds a noise: a rumble if `bright` is near 0, and a hiss if it is 1. `peak` is the fraction of its length at which it is loudest.
    void Noise(double start, double lasts, double bright, double loud, double peak = 0.02) {
        double level = 0;
        Add(start, lasts, [&](double share) {
            // Moves the level by the fraction `bright` toward a random value from -1 to 1. Small
            // fractions smooth out fast changes, which leaves the low frequencies; 1 keeps the
            // plain noise.
            level += (Chance() * 2 - 1 - level) * bright;
            // Dividing by the root makes up for the smaller swing of smoothed noise, so `bright`
            // must be above 0. The loudness is a squared ramp: with a peak of 0.3, it is a quarter
            // at 0.15, full at 0.3, and zero at the end.
            return level / std::sqrt(bright) * loud * std::pow(share < peak ? share / peak : (1 - share) / (1 - peak), 2);
        });
    }

    /// Adds a vowel: overtones that are strongest around two frequencies, the formants.
    void Syllable(double start, double lasts, double pitch, double slide, std::pair<double, double> formants) {
        double phase = 0, weights[16];
        for (int i = 0; i < 16; ++i) {
            // An overtone right at the formant gets 1, and one that is 130 Hz away gets a half.
            // The weights follow the starting pitch and stay fixed during the slide.
            const auto near = [&](double formant) { return 1 / (1 + std::pow(((i + 1) * Frequency(pitch) - formant) / 130, 2)); };
            weights[i] = near(formants.first) + 0.5 * near(formants.second) + (i == 0 ? 0.5 : 0);
        }
        Add(start, lasts, [&](double share) {
            phase += kTurn * Frequency(pitch + slide * share) / kRate;
            double wave = 0;
            for (int i = 0; i < 16; ++i) wave += weights[i] * std::sin((i + 1) * phase);
            // Rises during the first tenth and falls during the last third.
            return wave * 0.35 * std::min({1.0, share * 10, (1 - share) * 3});
        });
    }

    /// Starts notes one after the other. Each of them rings until the end of the sound.
    void Tune(std::initializer_list<double> pitches, double loud) {
        // The extra 1 leaves the last note at least one step to ring. Four pitches in 1 second
        // start 0.16 apart; in 0.5 seconds, they start 0.1 apart.
        const double step = std::min(0.16, length / static_cast<double>(pitches.size() + 1));
        double start = 0;
        for (const double pitch : pitches) Note(start, length - start, pitch + key, loud), start += step;
    }

    double Chance() { return static_cast<double>(m_dice() % 10000) / 10000; }

    std::string Wave() const {
        std::string wave;
        // Writes the lowest byte first, as WAVE demands, whatever the machine's own byte order.
        const auto number = [&wave](std::size_t value, int bytes) {
            for (int i = 0; i < bytes; ++i) wave += static_cast<char>(value >> (8 * i));
        };
        wave += "RIFF";
        // Counts all bytes after this field: 36 of headers and two per sample. Half a second has
        // 11025 samples, which gives 22086.
        number(36 + m_samples.size() * 2, 4);
        wave += "WAVEfmt ";
        // plain samples of 16 bits, one channel
        for (const auto& [value, bytes] : {std::pair(16, 4), {1, 2}, {1, 2}, {kRate, 4}, {kRate * 2, 4}, {2, 2}, {16, 2}})
            number(value, bytes);
        wave += "data";
        number(m_samples.size() * 2, 4);
        // Overlapping notes can add up to more than 1. The hyperbolic tangent bends them softly
        // below 1, so values stay within 11000 and fit 16 bits. Negative numbers wrap in the cast,
        // and their low two bytes are the two's complement that the format needs: -1 becomes
        // -8378, stored as 46 DF.
        for (const double sample : m_samples) number(static_cast<std::size_t>(std::lround(std::tanh(sample) * 11000)), 2);
        return wave;
    }

    const Row& row;
    const double length;
    /// Depends on the name, so that sounds with the same role can differ a little.
    const double key = static_cast<double>(Hash(row.name) % 5) - 2;

private:
    // Twelve semitones double the frequency: 0 gives 261.63 Hz, and 12 gives 523.26 Hz.
    static double Frequency(double pitch) { return 261.63 * std::exp2(pitch / 12); }

    // Calls `shape` once per sample, in order, with the share of the duration that has passed,
    // from 0 to just below 1. The shapes above carry a phase or level from call to call and depend
    // on that order.
    template <class Shape>
    void Add(double start, double lasts, Shape shape) {
        const auto first = static_cast<std::size_t>(start * kRate);
        // A sound that would run past the end is squeezed, not cut: its share still gets to nearly
        // 1, so it fades out in time. If it starts at or after the end, the count is not positive
        // and nothing is added.
        const double count = std::min(lasts, length - start) * kRate;
        for (std::size_t i = 0; static_cast<double>(i) < count && first + i < m_samples.size(); ++i)
            m_samples[first + i] += shape(static_cast<double>(i) / count);
    }

    std::vector<double> m_samples;
    std::minstd_rand m_dice;
};

void Clack(Track& t, double at, double pitch) {
    t.Noise(at, 0.025, 0.7, 0.6);
    t.Note(at, 0.06, pitch + t.key, 0.7);
}

void Voice(Track& t) {
    constexpr std::pair<double, double> kVowels[] = {{800, 1200}, {500, 1900}, {320, 2300}, {500, 900}, {350, 800}};
    const auto syllables = Characters(t.row.Option("says", t.row.BaseName().substr(0, 2)));
    const double each = t.length / static_cast<double>(syllables.size());
    double start = 0;
    for (const std::string& syllable : syllables) {
        // Different digits of the hash choose pitch, slide and vowel, so the same syllable always
        // sounds the same within a role. A hash of 27 gives pitch 3, slide 0.5 and the second
        // vowel.
        const auto hash = Hash(syllable);
        t.Syllable(start, each * 0.92, (t.row.Has("low") ? -11 : 0) + static_cast<double>(hash % 4),
                   static_cast<double>(hash / 4 % 4) * 2.5 - 4.5, kVowels[hash / 16 % 5]);
        start += each;
    }
}

/// Broken chords with a random melody above them. The music has whole bars, so that it can be repeated.
void Music(Track& t) {
    constexpr double kChords[4][3] = {{0, 4, 7}, {-3, 0, 4}, {-7, -3, 0}, {-5, -1, 2}}, kScale[] = {7, 9, 12, 14, 16, 19, 21};
    // Rounds to whole groups of 8 beats, one chord each, and then fits the beat to the length.
    // 19.2 seconds give 64 beats of 0.3 seconds; 10 seconds give 32 of 0.3125.
    const int beats = 8 * std::max(1, static_cast<int>(std::lround(t.length / 2.4)));
    const double beat = t.length / beats;
    int step = 2;
    for (int i = 0; i < beats; ++i) {
        const double* chord = kChords[i / 8 % 4];
        if (i % 4 == 0) t.Note(i * beat, 4 * beat, chord[0] - 12 + t.key, 0.25);
        // Plays the chord's notes in the order 0, 1, 2, 1.
        t.Note(i * beat, 2.5 * beat, chord[i % 4 == 3 ? 1 : i % 4] + t.key, 0.1);
        // The melody plays on each even beat, and on about three of ten odd ones.
        if (i % 2 && t.Chance() < 0.7) continue;
        // Moves by -2 to 2 places. The limits are the first and last index of kScale.
        step = std::clamp(step + static_cast<int>(t.Chance() * 5) - 2, 0, 6);
        t.Note(i * beat, 3 * beat, kScale[step] + t.key, 0.15);
    }
}

struct Role {
    // The length if the row gives none. 0 makes MakeSound derive it from the text to be spoken.
    double seconds;
    void (*play)(Track&);
};

// clang-format off
const std::map<std::string, Role> kRoles = {
    {"click",   {0.08, [](Track& t) { t.Note(0, 0.06, 19 + t.key, 0.7, -5); }}},
    {"tick",    {0.08, [](Track& t) { t.Note(0, 0.03, 31 + t.key, 0.6); }}},
    {"pop",     {0.15, [](Track& t) { t.Note(0, 0.14, 5 + t.key, 0.8, 16); }}},
    {"card",    {0.14, [](Track& t) { t.Noise(0, 0.12, 0.55 + t.key / 20, 0.55, 0.3); }}},
    {"shuffle", {0.7,  [](Track& t) { for (double at = 0; at < t.length; at += 0.05) t.Noise(at, 0.05, 0.6, 0.45, 0.2); }}},
    {"tile",    {0.12, [](Track& t) { Clack(t, 0, 22); }}},
    {"chip",    {0.18, [](Track& t) { Clack(t, 0, 40), Clack(t, 0.06, 43); }}},
    {"dice",    {0.7,  [](Track& t) { for (double at = 0; at < t.length; at += 0.04 + at * 0.2 * t.Chance()) Clack(t, at, 24 + 8 * t.Chance()); }}},
    {"coins",   {0.9,  [](Track& t) { for (double at = 0; at < t.length; at += 0.03 + 0.06 * t.Chance()) t.Note(at, 0.2, 36 + 9 * t.Chance(), 0.35); }}},
    {"spin",    {1.5,  [](Track& t) { for (double at = 0; at < t.length; at += 0.075) t.Note(at, 0.06, 12 + std::fmod(at * 40, 9) + t.key, 0.45); }}},
    {"alarm",   {0.6,  [](Track& t) { for (double at = 0; at < t.length - 0.05; at += 0.2) t.Note(at, 0.16, 23 + t.key, 0.7); }}},
    {"whoosh",  {0.4,  [](Track& t) { t.Noise(0, t.length, 0.15, 0.6, 0.55); }}},
    {"boom",    {0.6,  [](Track& t) { t.Noise(0, t.length, 0.04, 0.9), t.Note(0, t.length, -14 + t.key, 0.9, -14); }}},
    {"chime",   {0.7,  [](Track& t) { t.Tune({19, 24}, 0.5); }}},
    {"win",     {1.0,  [](Track& t) { t.Tune({12, 16, 19, 24}, 0.45); }}},
    {"fanfare", {1.8,  [](Track& t) { t.Tune({7, 12, 16, 19, 16, 19, 24, 28}, 0.35); }}},
    {"loss",    {1.0,  [](Track& t) { t.Tune({7, 3, 0, -5}, 0.45); }}},
    {"voice",   {0,    Voice}},
    {"music",   {19.2, Music}},
};
// clang-format on

}

// All sounds are WAVE files: programs recognise the format by the first bytes, not by the file's name.
Files MakeSound(const Row& row) {
    const Role* role = nullptr;
    std::optional<double> seconds;
    // Roles and lengths may come in any order; the last of each wins.
    for (const std::string& word : row.Without({"says", "low", "high"}).words) {
        if (kRoles.contains(word))
            role = &kRoles.at(word);
        else if (seconds = NumberIn(word); !seconds || *seconds <= 0 || *seconds > 120)
            row.Complain("\"" + word + "\" is no sound's role and no length in seconds");
    }
    if (!role) row.Complain("needs a role");
    // The row's length comes first, then the role's. A voice gets 0.18 seconds per character and
    // 0.1 more, so two characters make 0.46 seconds.
    Track track(row, seconds.value_or(role->seconds ? role->seconds
                                                    : 0.1 + 0.18 * static_cast<double>(Characters(row.Option("says", "..")).size())));
    role->play(track);
    return {{row.name, track.Wave()}};
}
