/*
 * Gives the mahjong game its compile-time names: paths of pictures, scenes, animations and sounds,
 * format strings for numbered files, and tables of characters, colours and pattern names. The
 * macros above build the paths and are undefined again at the end, so files that include this one
 * don't see them. The arrays are read by position, so the order of their entries is part of their
 * meaning. `Sound` turns a bare file name into a whole path and checks it during compilation. The
 * constants are `inline`, so many source files can include them without duplicate definitions.
 */
#pragma once
#include <array>
#include <string_view>

// The names of folders are macros because the compiler only joins string literals.
#define MJ_GAME "GameResource/LumoMJ/"
// Sounds and music don't build on `MJ_GAME`, so moving the game's folder there moves its pictures
// and scenes but not these.
#define MJ_SOUND "Lua/LumoMjResource/Sound/"
#define MJ_MUSIC "CommonResource/Music/Mj/"
// `MJ_GAME` is expanded where `MJ_TILES` is used, not here, so both must stay defined until the
// last path. The joined result is "GameResource/LumoMJ/Img/AAPLAY/Card/".
#define MJ_TILES MJ_GAME "Img/AAPLAY/Card/"
#define MJ_RESULT MJ_GAME "Img/Play/MjResult/"
#define MJ_FINAL MJ_GAME "Img/Play/MjFinalResult/"
#define MJ_PLAY MJ_GAME "Csd/Play/"

/// Names of many of the game's files, and some of its fixed texts. The names of players' titles, figures and string tables are in
/// app/names/SharedNames.h.
namespace LumoMJ::Res {

inline constexpr char SOUND_ROOT[] = "Sound/";
inline constexpr char CONFIG_ROOT[] = "Config/";
inline constexpr char SCRIPT_ROOT[] = "Lua/";
inline constexpr char COMMON_ROOT[] = "CommonResource/";
inline constexpr char GAME_ROOT[] = "GameResource/";
inline constexpr char ROLE_VOICE_FOLDER[] = "Lua/StarAgentResource/MOT_OS/";
inline constexpr char CARD_VOICE_FOLDER[] = "Lua/CardOSResource/";
inline constexpr char SCRIPT_RESOURCE_FOLDER[] = "Lua/LumoMjResource/";
// This is an array and not a pointer, so `std::size` gives its length at compile time. `Sound`
// depends on that to cut the folder off a path.
inline constexpr char SOUND_FOLDER[] = MJ_SOUND;
inline constexpr char MUSIC_FOLDER[] = MJ_MUSIC;
inline constexpr char COMMON_FINAL_RESULT_FOLDER[] = "CommonResource/MjFinalResult/";
inline constexpr char COMMON_RESULT_FOLDER[] = "CommonResource/MjResult/";
inline constexpr char GAME_FOLDER[] = MJ_GAME;
inline constexpr char IMAGE_FOLDER[] = MJ_GAME "Img/";
inline constexpr char SCENE_FOLDER[] = MJ_GAME "Csd/";

// Index 0 is the morning and index 1 the night, here and in `TABLE_CLOTHS`. Keep both in the same
// order, or one index would pair a morning background with a night cloth. The folder is written
// out because no macro above stands for it.
inline constexpr const char* BACKGROUNDS[] = {"Lua/LumoMjResource/Img/Play/BG_Morning.png", "Lua/LumoMjResource/Img/Play/BG_Night.png"};
inline constexpr const char* TABLE_CLOTHS[] = {MJ_GAME "Img/Play/table_Morning.png", MJ_GAME "Img/Play/table_Night.png"};
// The zero before `%d` is fixed text: 3 gives "clock_03.png", but 10 would give "clock_010.png".
inline constexpr char CLOCK_PICTURE[] = MJ_GAME "Img/Play/Clock/clock_0%d.png";

// Pictures of tiles. `%02d` stands for the tile's picture number.
inline constexpr char TILE_FOLDER[] = MJ_TILES;
// Numbers below ten get a leading zero: 7 gives "Card_000007.png" and 12 gives "Card_000012.png".
inline constexpr char TILE_FACE[] = MJ_TILES "MaIcons/Card_0000%02d.png";
// Shares its folder with `TILE_FACE`, so only the digits 0001 before the number keep the two sets
// apart: tile 7 is "Card_000107.png" here.
inline constexpr char TILE_SEA[] = MJ_TILES "MaIcons/Card_0001%02d.png";
// The left and right views have their own folders as well as their own digits, 0002 and 0003, so a
// new set needs both parts changed.
inline constexpr char TILE_LEFT[] = MJ_TILES "Left/Card_0002%02d.png";
inline constexpr char TILE_RIGHT[] = MJ_TILES "Right/Card_0003%02d.png";
// This path and the next have no placeholder: one picture serves whatever the tile is, so they
// must not get a number to format.
inline constexpr char TILE_STANDING[] = MJ_TILES "Front/Standing/back09.png";
inline constexpr char TILE_COVERED[] = MJ_TILES "Front/Cover/dark08.png";

inline constexpr char BANNER_FOLDER[] = MJ_GAME "Img/Play/Mj/";
inline constexpr char FLOWER_BANNER[] = MJ_GAME "Img/Play/Mj/ChangeFlower.png";
// File numbers start at 01 and indexes at 0, so index 1 is "Replacement02.png". The other numbered
// pairs of pictures in this file follow the same rule.
inline constexpr const char* SEAT_DRAW_CHARACTERS[] = {MJ_GAME "Img/Play/Mj/Replacement01.png", MJ_GAME "Img/Play/Mj/Replacement02.png"};
inline constexpr char SEAT_DRAW_BANNER[] = MJ_GAME "Img/Play/Mj/ReplacementBg.png";

inline constexpr char BOUNCE_FOLDER[] = MJ_GAME "Img/Play/Hoplark/";
inline constexpr char BOUNCE_FRAME[] = MJ_GAME "Img/Play/Hoplark/HopLarkFrame.png";
inline constexpr char BOUNCE_RESULT_FRAME[] = MJ_GAME "Img/Play/Hoplark/HopLarkResultFrame.png";
inline constexpr char BOUNCE_TITLE[] = MJ_GAME "Img/Play/Hoplark/HopLarkTitle.png";
inline constexpr char BOUNCE_ANIMATION[] = MJ_GAME "Img/Play/Hoplark/HopLark.flick";
inline constexpr char BOUNCE_RESULT_ANIMATION[] = MJ_GAME "Img/Play/Hoplark/HopLarkResultAnim.flick";

inline constexpr char RESULT_OK[] = MJ_RESULT "ResultOk.png";
inline constexpr char RESULT_OK_CIRCLE[] = MJ_RESULT "ResultOkCircle.png";
inline constexpr char RESULT_OTHER_FRAME[] = MJ_RESULT "ResultOtherFrame.png";
// Comes from the folder of the player's information, not from `MJ_RESULT` like its neighbours, so
// a change to that macro leaves it where it is.
inline constexpr char RESULT_BANKER[] = MJ_GAME "Img/Play/gameItem/PlayerInfo/Zuang.png";
inline constexpr char RESULT_WON[] = MJ_RESULT "ResultStateHu.png";
inline constexpr char RESULT_SHOT[] = MJ_RESULT "ResultStateLose.png";
inline constexpr char RESULT_SELF_DRAWN[] = MJ_RESULT "ResultStateSelfHu.png";
inline constexpr const char* RESULT_FACING_BODIES[] = {MJ_RESULT "ZoomVMJ_Facade01.png", MJ_RESULT "ZoomVMJ_Facade02.png"};
inline constexpr const char* RESULT_SIDE_BODIES[] = {MJ_RESULT "ZoomVMJ_Profile01.png", MJ_RESULT "ZoomVMJ_Profile02.png"};
inline constexpr const char* RESULT_HIGHLIGHTS[] = {MJ_RESULT "HuCard_EffectBg01.png", MJ_RESULT "HuCard_EffectBg02.png"};

inline constexpr char FINAL_OWN_ROW[] = MJ_FINAL "EndYellowBg.png";
// Both this pair and `FINAL_NO_GO_ON` hold picture 1 at index 0 and picture 2 at index 1, so the
// same index fits either pair.
inline constexpr const char* FINAL_GO_ON[] = {MJ_FINAL "FinalResultGoOn1.png", MJ_FINAL "FinalResultGoOn2.png"};
inline constexpr const char* FINAL_NO_GO_ON[] = {MJ_FINAL "FinalResultNoGoOn1.png", MJ_FINAL "FinalResultNoGoOn2.png"};
inline constexpr char FINAL_LOST_LINK[] = MJ_FINAL "FinalResultState_LoseLink.png";
inline constexpr char FINAL_BANKRUPT[] = MJ_FINAL "FinalResultState_Broken.png";
inline constexpr char FINAL_SHORT_OF_MONEY[] = MJ_FINAL "FinalResultStateLimite.png";

inline constexpr char PUBLIC_SCENE_FOLDER[] = MJ_GAME "Csd/Public/";
inline constexpr char PLAY_SCENE_FOLDER[] = MJ_PLAY;
inline constexpr char PINK_BUTTON_SCENE[] = MJ_GAME "Csd/Public/Btn/Pink104X50Btn.csb";
inline constexpr char DRAWN_HAND_SCENE[] = MJ_PLAY "End/StreamBureau.csb";
inline constexpr char COVER_SCENE[] = MJ_PLAY "AAPLAY/Cover.csb";
inline constexpr char OPEN_SCENE[] = MJ_PLAY "AAPLAY/Open.csb";
inline constexpr char SEA_SCENE[] = MJ_PLAY "AAPLAY/Sea.csb";
inline constexpr char WALL_SCENE[] = MJ_PLAY "AAPLAY/Squat.csb";
inline constexpr char STAND_SCENE[] = MJ_PLAY "AAPLAY/Station.csb";

// The scenes below repeat this folder in their own literals, since an array can't be joined with a
// literal. Changing this constant alone doesn't move them.
inline constexpr char EFFECT_FOLDER[] = MJ_PLAY "Effect/";
/// Scene files of the effects, by `EffectKind`.
inline constexpr const char* EFFECT_SCENES[] = {
    MJ_PLAY "Effect/chi.csb", MJ_PLAY "Effect/pon.csb",    MJ_PLAY "Effect/gon.csb",  MJ_PLAY "Effect/ting.csb",
    MJ_PLAY "Effect/hu.csb",  MJ_PLAY "Effect/Firing.csb", MJ_PLAY "Effect/zimo.csb", MJ_PLAY "Effect/Applique.csb",
};
inline constexpr char EFFECT_ANIMATION_SCENE[] = MJ_PLAY "Effect/EffectAnimation.csb";
inline constexpr char ROBOT_UNDER_SCENE[] = MJ_PLAY "Effect/StarBoss/Robbot_transitions_under.csb";
inline constexpr char ROBOT_UPPER_SCENE[] = MJ_PLAY "Effect/StarBoss/Robbot_transitions_upper.csb";

/// Two pieces for normal games and two for contests. Contests have the same piece twice on purpose.
inline constexpr const char* GAME_MUSIC[] = {MJ_MUSIC "Game_BGM01.mp3", MJ_MUSIC "Game_BGM02.mp3", MJ_MUSIC "Contest_BGM01.mp3",
                                             MJ_MUSIC "Contest_BGM01.mp3"};
inline constexpr char READY_MUSIC[] = MJ_MUSIC "TinMJ_BGM01.mp3";
inline constexpr char RESULT_MUSIC[] = MJ_MUSIC "PlayResult_BGM01.mp3";

// The numbers have gaps, for example between 06 and 09 and between 32 and 45, so an index into
// this list is not a sound's number. Add a file here before naming it in `Sound`. Each entry must
// begin with `MJ_SOUND`, because `Sound` cuts off that many characters without comparing them.
inline constexpr std::string_view SOUNDS[] = {
    MJ_SOUND "sound_05.mp3", MJ_SOUND "sound_06.mp3", MJ_SOUND "sound_09.mp3", MJ_SOUND "sound_10.mp3", MJ_SOUND "sound_11.mp3",
    MJ_SOUND "sound_12.mp3", MJ_SOUND "sound_13.mp3", MJ_SOUND "sound_14.mp3", MJ_SOUND "sound_15.mp3", MJ_SOUND "sound_16.mp3",
    MJ_SOUND "sound_17.mp3", MJ_SOUND "sound_18.mp3", MJ_SOUND "sound_19.mp3", MJ_SOUND "sound_20.mp3", MJ_SOUND "sound_21.mp3",
    MJ_SOUND "sound_22.mp3", MJ_SOUND "sound_23.mp3", MJ_SOUND "sound_24.mp3", MJ_SOUND "sound_25.mp3", MJ_SOUND "sound_26.mp3",
    MJ_SOUND "sound_27.mp3", MJ_SOUND "sound_28.mp3", MJ_SOUND "sound_29.mp3", MJ_SOUND "sound_30.mp3", MJ_SOUND "sound_32.mp3",
    MJ_SOUND "sound_45.mp3", MJ_SOUND "sound_55.mp3", MJ_SOUND "sound_62.mp3",
};
/// Returns the whole path of a sound. A call such as `Sound("sound_27.mp3")` only compiles if the list above contains the file.
consteval const char* Sound(std::string_view file) {
    // The search through the list costs nothing at run time, since a `consteval` function is
    // evaluated wholly by the compiler.
    for (const std::string_view path : SOUNDS) {
        // `std::size` also counts the final null, hence the minus one: the folder has 25
        // characters, the array 26, and `substr(25)` leaves "sound_27.mp3". The whole rest must
        // match, so "27.mp3" finds nothing. `data()` can serve as a C string because each view
        // covers a whole literal, which ends in a null and lives as long as the program.
        if (path.substr(std::size(SOUND_FOLDER) - 1) == file) return path.data();
    }
    // Nothing is thrown at run time. A `throw` can't be part of a constant expression, so reaching
    // it stops the compilation at the call with the wrong name.
    throw "this name isn't in its table";
}
// Sixteen sounds without a gap, so index i is sound number 10 + i: index 0 gives "sound_10.mp3"
// and index 15 gives "sound_25.mp3". Inserting one in the middle would shift all those after it.
inline constexpr const char* COUNTED_SOUNDS[] = {
    Sound("sound_10.mp3"), Sound("sound_11.mp3"), Sound("sound_12.mp3"), Sound("sound_13.mp3"),
    Sound("sound_14.mp3"), Sound("sound_15.mp3"), Sound("sound_16.mp3"), Sound("sound_17.mp3"),
    Sound("sound_18.mp3"), Sound("sound_19.mp3"), Sound("sound_20.mp3"), Sound("sound_21.mp3"),
    Sound("sound_22.mp3"), Sound("sound_23.mp3"), Sound("sound_24.mp3"), Sound("sound_25.mp3"),
};
inline constexpr char GUN_SOUND[] = "CommonResource/CommonGameUI/Sound/SoundGun.mp3";
inline constexpr char STOP_ROLL_SOUND[] = "CommonResource/Sound/Slot/SlotStopRoll.mp3";
inline constexpr char LOSE_MUSIC[] = "CommonResource/Music/MusicLose.mp3";
inline constexpr char WIN_MUSIC[] = "CommonResource/Music/MusicWin.mp3";
inline constexpr char ROLE_INTRO_FOLDER[] = "CDN/Sound/RoleIntro/";
// Takes two numbers, both padded to two digits: 3 and 7 give "R03_MOT07.mp3".
inline constexpr char ROLE_VOICE[] = "Lua/StarAgentResource/MOT_OS/R%02d_MOT%02d.mp3";
// Takes three numbers, of which only the first is padded: 3, 1 and 12 give "R03_1_12.mp3".
inline constexpr char CARD_VOICE[] = "Lua/CardOSResource/R%02d_%d_%d.mp3";

inline constexpr char PLAYER_LABEL[] = "Lumora玩家";
inline constexpr const char* COLOUR_CODES[] = {"#FF0000", "#00FF00", "#0000FF", "#00FFFF", "#FFFF00",
                                               "#808080", "#800080", "#800000", "#000080", "#FFA500"};
// The first four are east, south, west and north, in the order that `TableInfo::setWind` relies on
// when it takes a number modulo 4. The fifth is the word "wind" itself, which that calculation
// can't reach.
inline constexpr const char* WIND_CHARACTERS[] = {"東", "南", "西", "北", "風"};
// Has five pairs, as many as `WIND_CHARACTERS` has characters. A character added there needs a
// pair here if both are read with one index.
inline constexpr std::array<float, 2> WIND_OFFSETS[] = {{0, 20}, {0, 18}, {0, 18}, {0, 16}, {0, 14}};
inline constexpr const char* POSE_NAMES[] = {"Front", "Side", "Hu", "Tin", "Zimo"};
inline constexpr const char* SEAT_ROTATIONS[] = {"RightRotation", "LeftRotation", "Opposite"};

// clang-format off
/// Names of patterns, in another order than in `Mj::Tai` and `Fan`. The app only uses those for the dealer's streak. The other names
/// that players see come from `Tw16MjFanTypeTable`.
inline constexpr const char* PATTERN_NAMES_16[61] = {
    "", "莊家", "自摸", "門清", "門清自摸", "東風", "南風", "西風", "北風", "東風東", "南風南", "西風西",
    "北風北", "花牌", "梅蘭竹菊", "春夏秋冬", "八仙過海", "七搶一", "白板", "青發", "紅中", "小三元", "大三元",
    "海底撈月", "槓上開花", "平胡", "三暗刻", "四暗刻", "五暗刻", "碰碰胡", "全求", "清一色", "混一色", "四槓牌",
    "小四喜", "大四喜", "天胡", "地胡", "天聽", "地聽", "獨聽", "立直", "無字無花", "槓牌", "暗槓", "搶槓胡",
    "聽牌", "屁胡", "莊家連一拉一", "莊家連二拉二", "莊家連三拉三", "莊家連四拉四", "莊家連五拉五", "莊家連六拉六",
    "莊家連七拉七", "莊家連八拉八", "莊家連九拉九", "莊家連十拉十", "金牌", "胡金牌", "胡牌加台",
};
// Index 48 is the name for a streak of one and index 57 that for ten, so a streak of n is at 48 +
// n - 1: three gives index 50. Names inserted before them in `PATTERN_NAMES_16` would require a
// new value here.
inline constexpr int FIRST_STREAK_NAME = 48;  // first of ten names for the dealer's streak
// The empty strings hold the places of numbers without a name, so they can't be removed: 十三么 must
// stay at index 49. The numbering differs from that of `PATTERN_NAMES_16`: 大三元 is 9 here and 22
// there.
inline constexpr const char* PATTERN_NAMES_13[68] = {
    "", "圈風", "門風", "平糊", "門清自摸", "白板", "青發", "紅中", "小三元", "大三元", "海底撈月", "", "",
    "", "對對糊", "", "", "", "", "清一色", "混一色", "", "", "", "二槓", "", "十八羅漢", "小四喜",
    "大四喜", "天胡", "地胡", "", "", "花么", "", "", "", "", "", "", "", "", "清么", "", "",
    "", "", "", "", "十三么", "", "", "", "字一色", "", "", "帶么九", "九子連環", "門前清", "自摸",
    "", "", "", "搶槓胡", "金牌", "胡金牌", "槓上自摸", "屁糊",
};
// clang-format on

}

#undef MJ_GAME
#undef MJ_SOUND
#undef MJ_MUSIC
#undef MJ_TILES
#undef MJ_RESULT
#undef MJ_FINAL
#undef MJ_PLAY
