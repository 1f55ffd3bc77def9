/*
 * Runs a Lua file and lets its DrawGalleryPage function fill the page; the result stays in a
 * global, which keeps Lua from collecting it.
 */
#include "engine/script/ScriptEngine.h"
#include "gallery/Page.h"

namespace gallery {

static const Page script(
    "Drawn by a script",
    [](engine::Node& page) {
        if (!engine::ScriptEngine::Run("Gallery/Page.lua")) return;
        const auto draw = engine::ScriptEngine::Global("DrawGalleryPage");
        engine::ScriptEngine::SetGlobal("galleryListener", draw.TryCall(engine::ScriptValue(&page, engine::ObjectKind::Engine)));
    },
    0.5f);

}
