#pragma once
#include <map>

#include "Row.h"

/// Bytes by name: the row's own file, and those that belong beside it.
using Files = std::map<std::string, std::string>;

/// By the ending of its name. Throws std::runtime_error when the row says too little.
Files Make(const Row& row);

using Kind = Files(const Row& row);
Kind MakePicture, MakeSheet, MakeEmitter, MakeFont, MakeSound, MakeScene, MakeFlick, MakeDatabase;

std::string WithEnding(const std::string& name, std::string_view ending);
std::string FileName(const std::string& name);  // without its folder
