/*
 * Parses the text of preset tiles into a Layout and builds a complete wall around them. Read()
 * splits the text into named parts and hands the tile lists to ReadTiles(), where an unspecified
 * tile becomes an empty entry. BuildWall() puts the presets in their places, takes them out of a
 * full set, and fills the places that are still empty from the shuffled rest. Bad text ends in an
 * exception, which the caller must catch.
 */
#include "practice/games/mahjong/Layout.h"

#include <sstream>

namespace practice::mahjong {
namespace {

// The position of a word is the player's number in the order of turns.
constexpr std::string_view kPlayers[] = {"me", "right", "across", "left"};
constexpr std::pair<std::string_view, Tiles Layout::*> kLists[] = {
    {"draws", &Layout::draws}, {"tail", &Layout::tail}, {"exchange", &Layout::exchange}, {"gold", &Layout::gold}};

[[noreturn]] void Refuse(const std::string& word) { throw std::invalid_argument("\"" + word + "\" can't be laid"); }

int ReadPlayer(const std::string& word) {
    const auto found = std::ranges::find(kPlayers, word);
    if (found == std::end(kPlayers)) Refuse(word);
    return static_cast<int>(found - kPlayers);
}

Mj::Dice ReadDice(const std::string& word) {
    if (word.size() != 3 || word.find_first_not_of("123456") != word.npos) Refuse(word);
    Mj::Dice dice;
    std::ranges::transform(word, dice.begin(), [](char digit) { return digit - '0'; });
    return dice;
}

}

Tiles ReadTiles(std::string_view text) {
    Tiles tiles;
    std::istringstream words{std::string(text)};
    for (std::string word; words >> word;) {
        if (word.front() == '?') {
            // The limit keeps a huge number from asking for more entries than a wall has.
            tiles.resize(tiles.size() + (word.size() > 1 ? std::min<std::size_t>(std::stoul(word.substr(1)), Wall::kSize) : 1));
            continue;
        }
        const std::size_t suit = std::string_view("mpszf").find(word.back());
        // In "123m", the first character that isn't a digit is at 3, the last place. An unknown
        // letter makes `suit` npos, which is above Flowers, too.
        if (suit > Mj::Flowers || word.size() < 2 || word.find_first_not_of("123456789") != word.size() - 1) Refuse(word);
        for (const char digit : word.substr(0, word.size() - 1)) {
            if (!tiles.emplace_back(Tile::Of(static_cast<int>(suit), digit - '1')).IsTile()) Refuse(word);
        }
    }
    return tiles;
}

Layout Layout::Read(const std::string& text) {
    Layout layout;
    std::istringstream parts(text);
    for (std::string name, rest; std::getline(parts >> std::ws, name, ':');) {
        // A name without a colon swallows the rest of the text, so it is refused here as well.
        if (!std::getline(parts, rest, ';')) Refuse(name);
        const auto list = std::ranges::find(kLists, name, [](const auto& row) { return row.first; });
        std::istringstream words(rest);
        std::string word;
        // A "banker" or "dice" without a word after it runs down to ReadPlayer(), which refuses
        // the name.
        if (list != std::end(kLists)) {
            layout.*list->second = ReadTiles(rest);
        } else if (name == "idle") {
            while (words >> word) layout.isIdle[ReadPlayer(word)] = true;
        } else if (name == "banker" && words >> word) {
            layout.banker = ReadPlayer(word);
        } else if (name == "dice" && words >> word) {
            layout.dice = ReadDice(word);
        } else if ((layout.hands[ReadPlayer(name)] = ReadTiles(rest)).size() > Wall::kHandSize) {
            Refuse(rest);
        }
    }
    return layout;
}

Wall Layout::BuildWall(Chance& chance, int me) const {
    Tiles places(Wall::kSize);
    const auto put = [&](const Tiles& tiles, int first, int step) {
        for (int i = 0; i < std::ssize(tiles); ++i) {
            // Empty entries leave their place to a random tile. A list that runs past the wall
            // makes at() throw.
            if (tiles[i]) places.at(first + i * step) = tiles[i];
        }
    };
    // The wall begins with the dealer's hand. If `me` is 3, player 2 gets hand (3 + 2) % 4 = 1.
    for (int player = 0; player < kSeats; ++player) put(hands[player], (me + player) % kSeats * Wall::kHandSize, 1);
    put(draws, kSeats * Wall::kHandSize, 1);
    put(tail, Wall::kSize - 1, -1);
    put(exchange, Wall::ExchangePlace(me, 0), 1);

    Tiles pool;
    for (int picture = 0; picture < Mj::kPictures; ++picture) pool.insert(pool.end(), picture < kKinds ? 4 : 1, Tile::FromPicture(picture));
    // Each preset tile uses up one copy from the pool, so a fifth copy of the same kind finds none
    // and is refused.
    for (const Tile tile : places) {
        const auto found = std::ranges::find(pool, tile);
        if (found != pool.end())
            pool.erase(found);
        else if (tile)
            Refuse("one more " + tile.Text());
    }
    chance.Shuffle(pool);

    // If draws or replacements are preset, no random flowers come before the end of the preset draws: each would use up a replacement.
    const bool keepsFlowersBack = !draws.empty() || !tail.empty();
    const int quiet = keepsFlowersBack ? kSeats * Wall::kHandSize + static_cast<int>(draws.size()) : 0;
    const auto isPlain = [](Tile tile) { return !tile.IsFlower(); };
    for (int place = 0; place < Wall::kSize; ++place) {
        if (place == quiet) chance.Shuffle(pool);  // without this, the flowers that were kept back would come one after the other
        if (places[place]) continue;
        const auto plain = place < quiet ? std::ranges::find_if(pool, isPlain) : pool.end();
        // The pool is shuffled, so its last tile is a random one. It is also the way out if no
        // plain tile is left.
        const auto next = plain != pool.end() ? plain : pool.end() - 1;
        places[place] = *next;
        pool.erase(next);
    }
    return Wall(std::move(places));
}

}
