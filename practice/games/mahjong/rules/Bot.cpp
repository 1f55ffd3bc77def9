#include "practice/games/mahjong/rules/Bot.h"

#include <algorithm>

namespace practice::mahjong {

Play Bot::OnTurn(Mj::ClaimFlags offers) const {
    if (offers & Mj::Claim::SelfDraw) return {Play::Win};
    const int sets = m_hand.SetsToMake();
    for (const Tile tile : offers& Mj::Claim::OwnKong ? m_hand.OwnKongs() : Tiles()) {
        const int held = m_hand.concealed[tile.Index()];
        const int after = Missing(With(m_hand.concealed, tile.Index(), -held), sets - (held == 4));
        if (after <= Missing(m_hand.concealed, sets)) return {Play::OwnKong, tile};
    }

    const Tile tile = Worst(m_hand);
    if (!(offers & Mj::Claim::Ready)) return {Play::Discard, tile};
    int chances = 0;
    for (const Tile wait : Waits(With(m_hand.concealed, tile.Index(), -1))) chances += Unseen(wait.Index());
    return {chances >= 3 && m_chance.OneIn(2) ? Play::Declare : Play::Discard, tile};
}

Play Bot::OnTile(Tile tile, Mj::ClaimFlags offers) const {
    if (offers & Mj::Claim::Win) return {Play::Win};
    if (m_hand.melds.empty() && m_chance.OneIn(3)) return {};  // sometimes keeps the hand concealed, which earns tai

    int fewest = Missing(m_hand.concealed, m_hand.SetsToMake());
    const auto missingAfter = [&](Meld meld) { return Missing(m_hand.WithoutPartners(meld, tile), m_hand.SetsToMake() - 1); };
    if (offers & Mj::Claim::Kong && missingAfter(Meld::Of(Meld::ExposedKong, tile)) <= fewest) return {Play::Kong};

    Play best;
    const auto weigh = [&](Play play, Meld meld) {
        if (missingAfter(meld) >= fewest) return;
        fewest = missingAfter(meld);
        best = play;
    };
    if (offers & Mj::Claim::Pon) weigh({Play::Pon}, Meld::Of(Meld::Pon, tile));
    for (const int type : {Mj::ChowType::Middle, Mj::ChowType::Highest, Mj::ChowType::Lowest}) {
        if (offers & Mj::Claim::Chow && m_hand.MayChow(tile, type)) weigh({Play::Chow, tile, type}, Meld::OfChow(tile, type));
    }
    return best;
}

Tiles Bot::GiveAway(int count) const {
    Hand hand = m_hand;
    Tiles tiles;
    while (std::ssize(tiles) < count) hand.Throw(tiles.emplace_back(Worst(hand)));
    return tiles;
}

// Returns the tile that the bot needs least. Of several tiles that delay the hand equally, it is the one that fits its neighbours worst.
Tile Bot::Worst(const Hand& hand) const {
    Tile worst;
    std::pair<int, int> least;
    for (int kind = kKinds - 1; kind >= 0; --kind) {
        if (!hand.MayThrow(Tile::FromIndex(kind))) continue;
        const Counts rest = With(hand.concealed, kind, -1);
        const std::pair loss(Missing(rest, hand.SetsToMake()), Promise(rest, kind));
        if (worst && loss >= least) continue;
        worst = Tile::FromIndex(kind);
        least = loss;
    }
    return worst;
}

// How well a tile of this kind goes with what is held and with what may still come.
int Bot::Promise(const Counts& held, int kind) const {
    constexpr int kOfHeld[] = {12, 10, 5};  // value of a held tile, by the distance between its rank and that of `kind`
    int promise = 0;
    for (int other = std::max(kind - 2, 0); other <= std::min(kind + 2, kKinds - 1); ++other) {
        if (other != kind && (kind >= kFirstWind || other / 9 != kind / 9)) continue;
        promise += Unseen(other) + (held[other] > 0 ? kOfHeld[std::abs(other - kind)] : 0);
    }
    return promise;
}

}
