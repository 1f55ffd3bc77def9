/*
 * Plays flick animations in two independent slots and reports their end to one receiver. Starting
 * an animation stores it in its slot, sets it up, starts it and adds it to the parent. Its end
 * leads to a handler that calls the receiver, first without and then with the two texts. Both
 * slots share the receiver and the texts, so a start with texts in one slot also changes what the
 * other one reports. The slots hold weak references, so the code tests them before use.
 */
#include "ui/motion/FlickAnimationPanel.h"

#include "core/Singleton.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"

namespace PvMobile {

using engine::FlickAnimation;
using engine::Node;
using engine::Vec2;

FlickAnimationPanel* FlickAnimationPanel::Instance() { return Velkor::Singleton<FlickAnimationPanel>::Instance(); }

// --- The main animation

void FlickAnimationPanel::PlayMain(Node* parent, int z, bool loop, unsigned framesPerSecond, const std::string& file, bool tells) {
    FlickAnimation* animation = AnimationCreater::GetFlick(file);
    // The slot changes even if the file gave no animation. A previous animation is not removed
    // here; it just can no longer be reached through the panel.
    m_main = animation;
    if (!animation || !parent) return;
    animation->SetAnchor(0.5f, 0.5f);
    animation->SetPosition(DisplayFix::Center());
    animation->SetFrame(0);
    if (framesPerSecond) animation->SetFrameRate(static_cast<float>(framesPerSecond));
    // Without `tells`, the end of the animation doesn't reach the receiver.
    if (tells) animation->OnFinished({m_alive, [this] { OnFlickFinish(); }});
    animation->SetLooped(loop);
    animation->Start();
    parent->AddChild(animation, z);
}

void FlickAnimationPanel::FlickPlay(Node* layer, int z, unsigned framesPerSecond, const std::string& file) {
    // `FlickStop` needs this layer to remove the animation from it.
    m_playLayer = layer;
    PlayMain(layer, z, false, framesPerSecond, file, false);
}

void FlickAnimationPanel::FlickPlayAnimOnClippingNode(Node* node, int z, bool loop, unsigned framesPerSecond, const std::string& file) {
    PlayMain(node, z, loop, framesPerSecond, file, false);
}

void FlickAnimationPanel::FlickPlayAnimOnLayer(Node* layer, int z, bool loop, unsigned framesPerSecond, const std::string& file) {
    PlayMain(layer, z, loop, framesPerSecond, file, false);
}

void FlickAnimationPanel::FlickPlayWithCallback(Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                                                const std::string& second) {
    // Stored before the start, because `OnFlickFinish` reads the texts when the animation ends.
    // The rate 0 passed below keeps that of the file.
    m_first = first;
    m_second = second;
    PlayMain(parent, z, loop, 0, file, true);
}

FlickAnimation* FlickAnimationPanel::SetFLICKAnimated(const std::string& file, bool loop) {
    FlickAnimation* animation = AnimationCreater::GetFlick(file);
    m_main = animation;
    if (!animation) return nullptr;
    animation->SetLooped(loop);
    animation->Start();
    return animation;
}

void FlickAnimationPanel::SetPosition(Vec2 position) {
    if (m_main) m_main->SetPosition(position);
}

void FlickAnimationPanel::SetPosition(const Node* layer, Vec2 fraction) { SetPosition(DisplayFix::Percent(layer, fraction)); }

void FlickAnimationPanel::SetVisible(bool visible) {
    if (m_main) m_main->SetVisible(visible);
}

void FlickAnimationPanel::FlickStop() {
    if (!m_main || !m_playLayer) return;
    m_playLayer->RemoveChild(m_main);
    m_main = nullptr;
    // Forgets the receiver too, so it has to be set again before the next start with a callback.
    m_receiver = nullptr;
}

// The receiver may start the next animation, so the members are updated before it is called.
void FlickAnimationPanel::OnFlickFinish() {
    // Works on copies: a receiver that starts another animation in `OnAnimFinish` overwrites the
    // members, but the second call must still get the texts of the animation that has ended.
    const auto receiver = m_receiver;
    const std::string first = m_first, second = m_second;
    if (!receiver) return;
    if (m_main) {
        // Detaches the handler, so this animation reports its end to the receiver once, even if it
        // is looped. The receiver is cleared before the call and not after it, or one that is set
        // during `OnAnimFinish` would be lost.
        m_main->OnFinished({});
        m_receiver = nullptr;
    }
    receiver->OnAnimFinish();
    // Tested again, because the receiver may have been destroyed during its first call. Both texts
    // must be filled, otherwise the second call is left out.
    if (receiver && !first.empty() && !second.empty()) receiver->OnAnimFinishCallback(first, second);
}

// --- The "only" animation

void FlickAnimationPanel::FlickOnlyPlayWithCallback(Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                                                    const std::string& second) {
    FlickOnlyStop();
    FlickLoop2PlayWithCallback(parent, z, loop, file, first, second);
}

void FlickAnimationPanel::FlickLoop2PlayWithCallback(Node* parent, int z, bool loop, const std::string& file, const std::string& first,
                                                     const std::string& second) {
    m_first = first;
    m_second = second;
    FlickAnimation* animation = AnimationCreater::GetFlick(file);
    // Takes over the slot without removing the previous animation. `FlickOnlyStop` then acts on
    // the new one.
    m_only = animation;
    if (!animation || !parent) return;
    animation->SetAnchor(0, 0);
    animation->SetPosition(0, 0);
    animation->SetFrame(0);
    animation->OnFinished({m_alive, [this] { OnOnlyFlickFinish(); }});
    animation->SetLooped(loop);
    animation->Start();
    parent->AddChild(animation, z);
}

void FlickAnimationPanel::FlickOnlyStop() {
    if (m_only) m_only->RemoveFromParent();
    m_only = nullptr;
}

void FlickAnimationPanel::OnOnlyFlickFinish() {
    const auto receiver = m_receiver;
    const std::string first = m_first, second = m_second;
    if (!receiver) return;
    const bool hasTexts = !first.empty() && !second.empty();
    // With texts, the receiver is told once and then forgotten. Without them it stays registered
    // and is told about later ends too. Clearing it before the call lets `OnAnimFinish` register a
    // new one.
    if (hasTexts) m_receiver = nullptr;
    receiver->OnAnimFinish();
    if (receiver && hasTexts) receiver->OnAnimFinishCallback(first, second);
}

}
