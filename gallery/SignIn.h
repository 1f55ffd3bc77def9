#pragma once
#include <functional>
#include <string>

namespace engine {
class Node;
}

namespace practice {
class Platform;
}

namespace gallery {

/// For a page whose screen needs the platform: signs a player in at a practice platform of the gallery's own, with the services' models
/// started and their first answers read. While the page shows, the models get their step in every frame.
///     static const Page gift("Gift", [](engine::Node& page) { SignIn(page, "lucky"); page.AddChild(…); }, 2);
void SignIn(engine::Node& page, const std::string& user = "ana");

// While somebody is signed in.
practice::Platform& Platform();
void Await(const std::function<bool()>& condition);  // throws when it doesn't come about

void SignOut();  // before the program ends

}
