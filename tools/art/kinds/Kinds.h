#pragma once
#include <map>

#include "Row.h"

/// File contents by file name: the file that the row names, and others that belong to it.
using Files = std::map<std::string, std::string>;

/// Makes the files of a row. The ending of the row's name decides which kind it is. Throws std::runtime_error if the row is wrong.
Files Make(const Row& row);

using Kind = Files(const Row& row);
Kind MakePicture, MakeSheet, MakeEmitter, MakeFont, MakeSound, MakeScene, MakeFlick, MakeDatabase;

std::string WithEnding(const std::string& name, std::string_view ending);
std::string FileName(const std::string& name);  // returns the name without its folder
