#pragma once
#include "roles/Look.h"

// The role of a row in resources/art is the word that says what to draw, such as "button". These functions draw the roles. Look.cpp has the
// table of all roles.
namespace roles {

using Role = void(Canvas&, const Look&);

Role Ground, Table, Felt, Panel, Bar, Inset, Plate, Paper, Cell, Frame, Ring, Line, Fill, Mask, Bubble;  // defined in Surfaces.cpp
Role Button, Tab, TickBox, Tick, Switch, Progress, Knob, Lever, Arrow;                                   // defined in Controls.cpp
Role Disc, Badge, Ribbon, Banner, Stamp, TitleWords, Words, Digits, Icon, Avatar, Figure, Wheel, Dial;   // defined in Emblems.cpp
Role Light, Rays, Beam, Spark, Halo;                                                                     // defined in Lights.cpp
Role Card, Suit, Chip, Die, Coin, Heap;                                                                  // defined in Pieces.cpp
Role Tile;                                                                                               // defined in Tiles.cpp

}

// Drawing functions that several roles use.
void DrawGlow(Canvas& canvas, Box box, Colour colour);
void DrawSpark(Canvas& canvas, Box box, Colour colour);
void DrawGoldRing(Canvas& canvas, Box box, double width, Tone tone = kEdge);

bool IsCard(const std::string& code);
void DrawCard(Canvas& canvas, Box box, const std::string& code, Tone back = kRed);
void DrawSuit(Canvas& canvas, Box box, char suit, std::optional<Tone> tone = {});
void DrawChip(Canvas& canvas, Box box, const std::string& value, std::optional<Tone> tone = {});
void DrawDie(Canvas& canvas, Box box, const std::string& value);
void DrawCoin(Canvas& canvas, Box box, Tone tone = kGold, const std::string& says = "$");
bool IsTile(const std::string& name);
void DrawStandingTile(Canvas& canvas, Box box, const std::string& name);

/// Draws a sign: a small picture such as an emoji, a tick or a card, a short text, or a group of these. `lettering` is the style of texts,
/// and of marks such as the tick.
void DrawSign(Canvas& canvas, const std::string& sign, Box box, const Lettering& lettering);
/// The ratio of width to height of a sign.
double RatioOf(const std::string& sign);
bool IsGroup(const std::string& sign);
