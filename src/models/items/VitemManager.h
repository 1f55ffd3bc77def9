#pragma once
#include <map>
#include <mutex>

#include "core/Singleton.h"
#include "models/wire/items/InventoryRecords.h"

namespace PvMobile {

/// What the client knows of one kind of item.
struct VitemInfo {
    VitemInfo() = default;
    explicit VitemInfo(const Pv2::VitemAttribute& attribute);

    std::uint32_t byte1 = 0;
    std::uint32_t byte2 = 0;  // whether the item can be sold
    std::uint32_t value = 0;  // coins that a sale brings
    std::uint32_t vitemId = Pv2::kNoVitem;
    std::wstring name;
    std::wstring text2;  // description
    std::wstring text3;  // how players get the item
    Velkor::DateTime date = Velkor::DateTime::MinValue();
};

/// The kinds of items that the client knows (thread-safe), and how many of each the player has (main thread only).
class VitemManager {
public:
    static VitemManager* Instance() { return Velkor::Singleton<VitemManager>::Instance(); }

    void AddVitemInfo(const VitemInfo& info);  // does nothing if the item is known
    void UpdateVitemInfo(std::uint32_t id, const VitemInfo& info);
    bool RemoveVitemInfo(std::uint32_t id);
    bool FindVitemInfo(std::uint32_t id, VitemInfo& out) const;
    bool IsVitemInfoExisted(std::uint32_t id) const;
    int GetVitemId(const std::string& prizeCode) const;  // -1 if the prize isn't an item

    void UpdateVitemCount(const std::vector<Pv2::VitemData>& stacks);
    int GetVitemCount(std::uint32_t id) const;

    bool m_hasUnclaimedPrize = false;  // true if the player has items to claim

private:
    mutable std::mutex m_mutex;
    std::map<std::uint32_t, VitemInfo> m_infos;
    std::map<std::uint32_t, int> m_counts;
};

}
