/*
 * Copies the packaged databases into the writable folder, opens them, and answers questions about
 * figures, their pictures and emotes. Outfits' figures, picture substitutes and pose offsets are
 * read into maps when the catalogue is loaded, so those lookups need no query. The other details
 * are queried at each call, except for the two emote lists, which are kept after their first use.
 * The constructor loads everything, so the object can be asked at once.
 */
#include "models/StarAgent.h"

#include "core/files/File.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"
#include "models/CatalogueRow.h"

namespace PvMobile {
namespace {

using engine::Files;
using Row = CatalogueRow;

constexpr int kFirstStar = 301;

// Joins both numbers into one map key: outfit 301 with action 5 gives 30105. Actions must stay
// between 0 and 99, otherwise outfit 1 with action 100 would share the key 200 with outfit 2 and
// action 0.
std::int64_t PoseKey(int packetNo, int action) { return std::int64_t{packetNo} * 100 + action; }

template <class Key, class Value>
Value Find(const std::map<Key, Value>& map, Key key, Value otherwise = {}) {
    const auto found = map.find(key);
    return found == map.end() ? otherwise : found->second;
}

void OpenCopy(Database& database, const std::string& file, const char* caller) {
    const std::string path = Files::WritablePath() + file;
    Velkor::Trace::WriteInfo("StarAgent::%s() dbPath = %s ", caller, path);
    const auto packaged = Files::Read("Lua/SqliteData/" + file);
    // The copy is written only if it is missing or differs from the packaged file, so changes made
    // to the copy don't last. Without a packaged file, whatever copy exists is opened.
    if (packaged && packaged != Files::Read(path)) Velkor::ReplaceFile(path, *packaged, false);  // no flush: a lost copy is made again
    Velkor::Trace::WriteInfo("StarAgent::%s() resultOK = %d ", caller, database.Open(path));
}

// Reads the columns by position, in the order of the struct's members, and leaves out column 0.
// Both `select *` and this list depend on the order of the table's columns.
StarAgent::RolePacket PacketOf(const Row& row) {
    return {row.Int(1), row.Text(2), row.Text(3), row.Int(4),  row.Int(5), row.Int(6),
            row.Int(7), row.Int(8),  row.Int(9),  row.Int(10), row.Int(11)};
}

}

StarAgent::StarAgent() : m_avatarId(engine::KeyValueStore::GetInt("AvatarId", kFirstStar)) { init(); }

void StarAgent::init() {
    ReloadFromSqlite();
    ReloadFromDefaultSqlite();
}

void StarAgent::ReloadFromSqlite() {
    OpenCopy(m_catalogue, "StarAgent.orvel", "ReloadFromSqlite");
    for (const Row& row : Row::All(m_catalogue, "SELECT PacketNo, Role FROM RoleClothesPacketV1")) m_roles[row.Int(0)] = row.Int(1);
    // Columns 8 and 3 are the outfit and the action. If two rows have the same pair, the later one
    // wins.
    for (const Row& row : Row::All(m_catalogue, "SELECT * FROM RoleClothesInfoV1"))
        m_poses[PoseKey(row.Int(8), row.Int(3))] = {row.Point(4), row.Point(6)};
    // This table has a single offset for each pose. It goes into `side`, the member that
    // `getRoleDiffByAction` reads for seat 3.
    for (const Row& row : Row::All(m_catalogue, "SELECT * FROM RoleClothesInfoV1add"))
        m_extraPoses[PoseKey(row.Int(5), row.Int(2))] = {row.Point(3), {}};
    for (const Row& row : Row::All(m_catalogue, "SELECT * FROM RoleConverResource")) m_conversions[row.Int(0)] = row.Int(1);
}

void StarAgent::ReloadFromDefaultSqlite() { OpenCopy(m_defaults, "DefaultSQL.sqlite", "ReloadFromDefaultSqlite"); }

// Figures

StarAgent::RolePacket StarAgent::getPacketByPacketNo(int packetNo) const {
    return PacketOf(Row::First(m_catalogue, "select * from RoleClothesPacketV1 where PacketNo=%d ", packetNo));
}

StarAgent::RolePacket StarAgent::getPacketByDiamondSN(int serial) const {
    RolePacket packet =
        PacketOf(Row::First(m_catalogue, "select * from RoleClothesPacketV1 where DiamondSN1=%d or DiamondSN2=%d", serial, serial));
    // Zero or a negative number selects no offer, so the packet is returned with both pairs as
    // they were read.
    if (serial <= 0 || (serial != packet.diamondSN1 && serial != packet.diamondSN2)) return packet;
    // This must come before the serials are overwritten, since it compares with `diamondSN1`. With
    // the offers 40 for 7 and 41 for 30, a request for 41 sets both durations to 30, and then both
    // serials to 41.
    packet.ownDate1 = packet.ownDate2 = serial == packet.diamondSN1 ? packet.ownDate1 : packet.ownDate2;
    packet.diamondSN1 = packet.diamondSN2 = serial;
    return packet;
}

StarAgent::RoleInfo StarAgent::getRoleInfoByRoleID(int role) const {
    const Row row = Row::First(m_catalogue, "SELECT * FROM RoleInfo where role = %d", role);
    // An unknown figure gets the role -1, not 0 as in an empty packet.
    return row ? RoleInfo{row.Int(0), row.Text(1), row.Int(2), row.Int(3)} : RoleInfo{};
}

int StarAgent::getRoleIndex(int packetNo) const { return Find(m_roles, packetNo); }
// An outfit without an entry uses its own pictures.
int StarAgent::GetConverRolePacketNoForLua(int packetNo) const { return Find(m_conversions, packetNo, packetNo); }

// Pictures of figures

/// True for two figures, which have separate pictures for the left seat. The others' pictures are mirrored there.
bool StarAgent::HasThirdView(int packetNo) const {
    const int role = getRoleIndex(packetNo);
    return role == 25 || role == 26;
}

std::string StarAgent::getPacketFileName(int packetNo, int number, int kind, int part) const {
    const int packet = GetConverRolePacketNoForLua(packetNo);
    // The test uses the converted number, because the files belong to that outfit. Figures without
    // left pictures fall back to the plain ones.
    if (kind == 2 && !HasThirdView(packet)) kind = 0;
    const char* view = kind == 0 ? "" : kind == 2 ? "l" : "d";
    // Outfit 5 with number 3, kind 1 and part 2 gives a name ending in
    // `packet05/PacketNo05d_03_2.png`. With a part below 1, it ends in `PacketNo05d_03.png`.
    return Velkor::Sprintf("Lua/StarResource/packet%02d/PacketNo%02d%s_%02d", packet, packet, view, number) +
           (part < 1 ? ".png" : Velkor::Sprintf("_%d.png", part));
}

engine::Vec2 StarAgent::getRoleDiffByAction(int packetNo, int action, int kind) const {
    if (!m_catalogue.IsOpen()) return {};
    // Only the left seat of a figure with separate pictures uses the extra offsets. A pose that
    // isn't in the chosen map gives zeros.
    const Pose pose = Find(kind == 3 && HasThirdView(packetNo) ? m_extraPoses : m_poses, PoseKey(packetNo, action));
    if (kind == 1 || kind == 3) return pose.side;
    return kind == 0 || kind == 2 ? pose.front : engine::Vec2();
}

engine::Vec2 StarAgent::GetStarIconPos(int packetNo) const {
    const Row row = Row::First(m_catalogue, "select StarIconX, StarIconY from PacketNoPos where PacketNo=%d", packetNo);
    // An empty first column means that there is no position, and gives the zero vector.
    return row.Text(0).empty() ? engine::Vec2() : row.Point(0);
}

engine::Vec2 StarAgent::GetUserIconPos(int packetNo) const {
    const Row row = Row::First(m_catalogue, "select UserIconX, UserIconY from PacketNoPos where PacketNo=%d", packetNo);
    return row.Text(0).empty() ? engine::Vec2() : row.Point(0);
}

StarAgent::PosScale StarAgent::GetAutoPlayPosScale(int packetNo) const {
    const Row row = Row::First(m_catalogue, "select * from AutoPlayPosScale where PacketNo=%d ", packetNo);
    // The catalogue stores the size in percent: 85 becomes 0.85.
    return {row.Int(0), row.Point(1), row.Int(3) * 0.01f};
}

bool StarAgent::IsFileExist(const std::string& name) {
    if (Files::Exists(name)) return true;  // also looks in the writable folder
    Velkor::Trace::WriteInfo("File: %s is not found.", name);
    return false;
}

// Emotes

const std::vector<int>& StarAgent::ReadOnce(std::vector<int>& list, const char* query) const {
    // An empty list means that it hasn't been read yet. The single 0 added below keeps a query
    // without results from being repeated at each call.
    if (!list.empty()) return list;
    for (const Row& row : Row::All(m_catalogue, query)) list.push_back(row.Int(0));
    if (list.empty()) list.push_back(0);
    return list;
}

const std::vector<int>& StarAgent::GetEmotionIconPacketList() {
    return ReadOnce(m_emotePackets, "select PacketIndex from EmotionIconPacketInfo where Enable = 1");
}

const std::vector<int>& StarAgent::GetDiamondNoListOfEmotionIconPacket() {
    return ReadOnce(m_emoteSerials, "select DiamondNo from EmotionIconPacketInfo where DiamondNo != 0");
}

int StarAgent::GetEmotionIconPacketIndexByIndex(int index) {
    // The count must be taken before the element, because `GetNumberOfEmotionIconPacket` fills
    // `m_emotePackets` on first use.
    return index >= 0 && index < GetNumberOfEmotionIconPacket() ? m_emotePackets[static_cast<std::size_t>(index)] : 0;
}

std::string StarAgent::GetTitleByEmotionIconPacketIndex(int packetIndex) const {
    return Row::First(m_catalogue, "select Title from EmotionIconPacketInfo where PacketIndex = %d ", packetIndex).Text(0);
}

std::string StarAgent::GetFlickByEmotionIconPacketIndexAndNumber(int packetIndex, int number) {
    // Packet 3 with number 2 gives `StarsEmoteAnime32.flick`. Numbers must stay below 10,
    // otherwise packet 1 with 12 would get the same name as packet 2 with 2.
    return Velkor::Sprintf("StarsEmoteAnime%d.flick", packetIndex * 10 + number);
}

}
