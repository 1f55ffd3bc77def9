#pragma once
#include <string>
#include <string_view>

#include "Canvas.h"
#include "Row.h"

/// Makes the file, and others that belong beside it, at `path`. Throws std::runtime_error when the row says too little.
using Maker = void (*)(const Row& row, const std::string& path);

void MakePicture(const Row& row, const std::string& path);
void MakeSheet(const Row& row, const std::string& path);  // or a particle list
void MakeFont(const Row& row, const std::string& path);
void MakeSound(const Row& row, const std::string& path);
void MakeScene(const Row& row, const std::string& path);
void MakeFlick(const Row& row, const std::string& path);
void MakeDatabase(const Row& row, const std::string& path);

// What they share.
[[noreturn]] void Complain(const Row& row, const std::string& what);
std::pair<int, int> SizeOf(const Row& row);  // from the word "WIDTHxHEIGHT"
void DrawPicture(Canvas& canvas, const Row& row, int x, int y, int width, int height);
void WriteFile(const std::string& path, std::string_view bytes);
std::string WithEnding(const std::string& path, std::string_view ending);
