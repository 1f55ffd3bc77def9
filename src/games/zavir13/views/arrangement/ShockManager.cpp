/*
 * Shakes pictures around their resting positions with a timer that moves them every 0.05 seconds.
 * Starting a shake records where the pictures rest, each tick offsets them from there, and
 * stopping puts them back and can fade them out. The timer's existence is what tells whether a
 * shake is running.
 */
#include "games/zavir13/views/arrangement/ShockManager.h"

#include "core/Random.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

namespace {

constexpr char kTimer[] = "shock";
constexpr int kStrongSteps = 13;

}

void ShockManager::AddShockObject(engine::Node* picture, bool hide) {
    AddChild(picture);
    m_shockObjects.push_back({picture, picture->Position()});
    if (hide) picture->SetVisible(false);
}

bool ShockManager::IsShocking() const { return HasTimer(kTimer); }

void ShockManager::PlayShockEffect(Mode mode) {
    // When a shake is restarted, the pictures first have to return to rest. Otherwise
    // `BackupPosition` would record a shaken position as the resting one, and they would drift a
    // little with each restart.
    if (IsShocking()) {
        Trace::WriteInfo("Shocking now, don't try it again");
        Resume();
    }
    BackupPosition();
    for (const Shaken& shaken : m_shockObjects) {
        shaken.picture->StopAllActions();  // it may still be fading from the last time
        shaken.picture->SetVisible(true);
        shaken.picture->SetOpacity(255);
    }
    m_shockMode = mode;
    m_shockCount = 0;
    Every(kTimer, 0.05f, {this, &ShockManager::Shock});
}

void ShockManager::Shock() {
    const float amplitude = m_shockMode == Strong ? 2.5f : 1;
    const Velkor::UniformRandomFloat swing(-amplitude, amplitude);
    for (const Shaken& shaken : m_shockObjects) shaken.picture->SetPosition(shaken.rest + engine::Vec2{swing.Next(), swing.Next()});
    // A strong shake ends itself at the 13th tick, after about 0.65 seconds.
    if (++m_shockCount >= kStrongSteps && m_shockMode == Strong) StopShockObject(false);
}

void ShockManager::StopShockObject(bool fadeOut) {
    Resume();
    if (!IsShocking()) return Trace::WriteInfo("Not in shock state and try to StopShockObject!");
    EndTimer(kTimer);
    if (!fadeOut) return;
    for (const Shaken& shaken : m_shockObjects) shaken.picture->RunAction(engine::Sequence({engine::FadeOut(0.5f), engine::HideNode()}));
}

void ShockManager::Resume() {
    for (const Shaken& shaken : m_shockObjects) shaken.picture->SetPosition(shaken.rest);
}

void ShockManager::BackupPosition() {
    for (Shaken& shaken : m_shockObjects) shaken.rest = shaken.picture->Position();
}

}
