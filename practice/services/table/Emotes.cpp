/*
 * Lists the sets of emotes, sells them, and passes a player's emote on to one seat or to the whole
 * table. Commands go through the command table to a handler, and the three ways of sending all end
 * in Show, which checks the emote and tells only the sender about a refusal. The owners of a set
 * are stored in the settings that the constructor reads, so a purchase or a won contest changes
 * the same lists that later checks use.
 */
#include "models/wire/table/EmotionRecords.h"
#include "practice/Hub.h"

namespace practice {
namespace {

namespace Code = Pv2::EmotionCode;

/// The emotes that players send each other at a table. They come in sets, called roles here, some of which are for sale.
class Emotes : public PassPart {
public:
    explicit Emotes(Hub& hub) : PassPart(hub, 13) { hub.world.Read("emotes", m_settings); }

    void OnCommand(Seat& seat, const Message& command) override { Dispatch(kCommands, seat, command); }
    // The check for ownership keeps an account from being listed twice when it wins again. The end
    // of a set holds for winners too, since Show checks it for each set that isn't free.
    void OnContestWon(Player& player) override {
        for (Role& role : m_settings.roles) {
            if (!role.limited.empty() && !role.IsOwnedBy(player)) role.owners.push_back(player.account.name);
        }
    }

private:
    // These numbers are sent to the client in EmotionRefuse, so they can't be renumbered on this
    // side alone.
    enum Reason : std::uint32_t { kUnknown = 1, kNotOwned = 2, kNobodyThere = 3 };

    struct Role {
        std::uint8_t id = 0;
        std::wstring name;   // name of its animation, and of the folder with its pictures
        std::wstring title;  // its name in the shop
        // If this isn't empty, the set isn't for sale: winners of contests get it. The text says so to players.
        std::wstring limited;
        std::uint32_t price = 0;
        std::uint32_t days = 30;          // counted from the platform's start; afterwards, this set can only be used if it is free
        std::vector<std::string> owners;  // names of accounts
        std::vector<std::string> faces;

        // A set is free, for sale or limited. Text in `limited` decides first: such a set is
        // neither free nor for sale, whatever its price.
        bool IsFree() const { return !price && limited.empty(); }
        bool IsForSale() const { return price && limited.empty(); }
        bool IsOwnedBy(const Player& player) const { return std::ranges::count(owners, player.account.name) > 0; }
        void Fields(Velkor::FieldVisitor& v) {
            v.U8("id", id);
            v.WideText("name", name);
            v.WideText("title", title);
            v.WideText("limited", limited);
            v.U32("price", price);
            v.U32("days", days);
            v.List16("owners", owners);
            v.List16("faces", faces);
        }
    };
    struct Settings {
        std::vector<Role> roles;

        void Fields(Velkor::FieldVisitor& v) { v.List16("roles", roles); }
    };
    static const Pv2::CommandTable<Emotes, Seat&> kCommands;

    void OnAskRoles(Seat& seat) {
        std::vector<Pv2::NewRoleData> roles;
        for (const Role& role : m_settings.roles) {
            // A limited set gets -1 even if it has a price of 500, since both tests fail for it.
            const int saleState = role.IsFree() ? 0 : role.IsForSale() ? 1 : -1;
            auto& faces = roles
                              .emplace_back(Pv2::NewRoleData{
                                  role.id, role.name, role.title, role.limited, saleState, role.price, 0, 0, EndOf(role), {}})
                              .facials;
            // Faces are numbered from 1 in the order of the settings, because the size is read
            // before the face is added. Show relies on this numbering. An id has 8 bits, so a set
            // can have at most 255 faces.
            for (const std::string& face : role.faces)
                faces.push_back({static_cast<std::uint8_t>(faces.size() + 1), Velkor::WidenString(face), {}, {}});
        }
        Send(seat, Message::Of(Code::Roles, roles));
    }

    void OnAskPaidRoles(Seat& seat) {
        std::vector<Pv2::RolePaidInfo> paid;
        // Sets that have ended are listed as well, together with their end; Show decides whether
        // they can still be used.
        for (const Role& role : m_settings.roles) {
            if (role.IsOwnedBy(seat.player)) paid.push_back({role.id, EndOf(role)});
        }
        Send(seat, Message::Of(Code::PaidRoles, paid));
    }

    void OnPurchase(Seat& seat, const Pv2::PurchaseRequest& request) {
        Player& player = seat.player;
        Role* const role = FindRole(request.roleId);
        // The null test must stay first, as an unknown id gives no set to look at.
        const bool isOnOffer = role && role->IsForSale() && !role->IsOwnedBy(player) && m_hub.calendar.Now() < EndOf(*role);
        // The money is compared before anything changes: with 499 coins, a set for 500 is neither
        // paid nor added.
        if (isOnOffer && player.Money() >= role->price && !Refusal(player, Code::PaidRoles)) {
            player.Pay(-std::int64_t{role->price});
            role->owners.push_back(player.account.name);
        }
        // The owned sets are the answer in either case; after a purchase that didn't go through,
        // the list is simply unchanged.
        OnAskPaidRoles(seat);
    }

    void OnToAll(Seat& seat, const Pv2::EmotionRequest& face) { Show(seat, Code::ToAll, face, seat.room.TableOf(seat)); }
    void OnToGroup(Seat& seat, const Pv2::EmotionRequest& face) { Show(seat, Code::ToGroup, face, seat.room.TableOf(seat)); }

    void OnToSomeone(Seat& seat, const Pv2::EmotionToSomeone& request) {
        std::vector<Seat*> target = seat.room.TableOf(seat);
        // Only seats at the sender's own table remain, so an account that sits elsewhere counts as
        // nobody there. Show would accept an empty list without a word, hence the refusal before
        // it.
        std::erase_if(target, [&](const Seat* other) { return other->player.account.id != request.accountId; });
        const Pv2::EmotionRequest face{request.roleId, request.facialId};
        if (target.empty()) return Refuse(seat, face, kNobodyThere);
        Show(seat, Code::ToSomeone, face, target);
    }

    void Show(Seat& seat, std::uint8_t code, const Pv2::EmotionRequest& face, const std::vector<Seat*>& seats) {
        const Role* const role = FindRole(face.roleId);
        if (const auto refusal = Refusal(seat.player, Code::Refused)) return Refuse(seat, face, *refusal);
        // Ids start at 1, so the upper bound is included: with 8 faces, 8 is valid and 9 isn't.
        // This line also rules out a null role for the lines below.
        if (!role || face.facialId == 0 || face.facialId > role->faces.size()) return Refuse(seat, face, kUnknown);
        // The last moment still counts for using a set, whereas OnPurchase sells it only before
        // that moment.
        const bool isHis = role->IsOwnedBy(seat.player) && m_hub.calendar.Now() <= EndOf(*role);
        if (!role->IsFree() && !isHis) return Refuse(seat, face, kNotOwned);
        for (Seat* other : seats) {
            if (other != &seat) Send(*other, Message::Of(code, Pv2::EmotionInfo{seat.player.account.id, face.roleId, face.facialId}));
        }
    }

    void Refuse(Seat& seat, const Pv2::EmotionRequest& face, std::uint32_t reason) {
        Send(seat, Message::Of(Code::Refused, Pv2::EmotionRefuse{face.roleId, face.facialId, reason}));
    }

    // Returns null for an unknown id. The pointer leads into the settings, and stays valid because
    // no roles are added or removed after construction.
    Role* FindRole(std::uint8_t id) {
        const auto found = std::ranges::find(m_settings.roles, id, &Role::id);
        return found == m_settings.roles.end() ? nullptr : &*found;
    }

    // The end is the same for all owners, however late they got the set.
    Velkor::DateTime EndOf(const Role& role) const { return m_hub.calendar.Start() + std::chrono::days(role.days); }

    Settings m_settings;
};

// clang-format off
const Pv2::CommandTable<Emotes, Seat&> Emotes::kCommands = {
    {Code::Roles,     &Emotes::OnAskRoles},
    {Code::PaidRoles, &Emotes::OnAskPaidRoles},
    {Code::Purchase,  &Emotes::OnPurchase},
    {Code::ToAll,     &Emotes::OnToAll},
    {Code::ToGroup,   &Emotes::OnToGroup},
    {Code::ToSomeone, &Emotes::OnToSomeone},
};
// clang-format on

const Module::Kind s_kind = Module::Kind::Of<Emotes>("emotes");

}
}
