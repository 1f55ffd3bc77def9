#pragma once
#include <string>

namespace engine {

/// False on a phone.
bool IsDesktop();

/// Tells a developer about a mistake in a script, a text file or a table: one line to the log and the terminal. A phone ignores it.
void TellDeveloper(const std::string& line);

}
