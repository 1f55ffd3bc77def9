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

/// For pages that show data of the platform. Starts a practice platform inside the gallery, signs the player in and loads the data of the
/// services. While the page is shown, the services' models are updated in every frame.
///     static const Page gift("Gift", [](engine::Node& page) { SignIn(page, "lucky"); page.AddChild(…); }, 2);
void SignIn(engine::Node& page, const std::string& user = "ana");

// Call `Platform` and `Await` only after `SignIn`.
practice::Platform& Platform();
void Await(const std::function<bool()>& condition);  // waits until the condition is true; throws if it takes too long

void SignOut();  // must be called before the program ends

}
