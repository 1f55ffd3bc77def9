#include "engine/input/Input.h"

#include <algorithm>

#include "core/trace/ExceptionCatcher.h"
#include "engine/Loop.h"
#include "engine/input/Covers.h"
#include "engine/tree/Node.h"
#include "engine/widgets/ScrollView.h"

namespace engine {
namespace {

constexpr std::uint64_t kLongestPause = 400;  // milliseconds between the taps of a double tap; also how long `RefuseTaps` lasts

struct Entry {
    Strong<InputListener> listener;
    Node* node = nullptr;  // null if the listener has a fixed priority
    int priority = 0;

    bool Hears() const { return !node || node->IsEntered(); }
};

/// A listener that has claimed a touch, and its node.
struct Claim {
    Strong<TouchListener> listener;
    Weak<Node> node;
};

struct Finger {
    Touch touch;
    std::vector<unsigned> covers;  // the covers at the point where it came down
    bool isHeldBack = false;       // true if listeners only get the touch once it becomes a drag
    bool onlyScrolls = false;      // true if it rested on a list when another finger came down: it can't tap any more
    Vec2 lay = touch.start;        // the place where it rests; small movements don't change it
    std::uint64_t lastMove = Loop::SeenTime();
    bool hasMoved = false;
    std::vector<Claim> claims = {};
    Weak<Node> scrolls = {};  // the node that has taken the touch over (see `Input::TakeOver`); null if none has

    void GoTo(Vec2 world) {
        constexpr float kTremble = 12;
        touch.previous = std::exchange(touch.location, world);
        if (world.Distance(lay) < kTremble) return;
        lay = world;
        lastMove = Loop::SeenTime();
        hasMoved = true;
    }
    bool Rests() const {
        constexpr std::uint64_t kPause = 500;  // milliseconds: longer than a tap
        return Loop::SeenTime() > lastMove + kPause;
    }
    /// The touch as this listener gets it: for a steady one, a tap ends where it began.
    Touch SeenBy(const TouchListener& listener) const {
        Touch seen = touch;
        if (listener.steady && !hasMoved) seen.location = touch.start;
        return seen;
    }
};

struct Tap {
    Vec2 place;
    std::uint64_t time;  // by `Loop::SeenTime`
    std::vector<unsigned> covers;
};

/// An input event that is still to be handled.
struct Reported {
    std::function<void()> tell;
    std::optional<Input::Phase> phase = {};  // empty unless it is a touch
    int finger = -1;
    bool hasWaited = false;
};

struct State {
    std::vector<Entry> entries;  // in the order of adding
    std::vector<Finger> fingers;
    std::optional<Tap> lastTap;
    std::uint64_t noTapsUntil = 0;
    std::vector<Reported> reported;  // events for the next input step; those that had to wait come first
};

// Never destroyed, since nodes are still deleted while the process ends.
State& All() {
    static auto& state = *new State;
    return state;
}

Entry* Find(const Object* listener) {
    for (Entry& entry : All().entries) {
        if (entry.listener == listener) return &entry;
    }
    return nullptr;
}

template <class Condition>
void RemoveIf(Condition condition) {
    auto& entries = All().entries;
    const auto gone = std::stable_partition(entries.begin(), entries.end(), [&](const Entry& entry) { return !condition(entry); });
    // Destroy the listeners last: they may hold the last reference to an object that then removes listeners of its own.
    const std::vector<Entry> keep(std::make_move_iterator(gone), std::make_move_iterator(entries.end()));
    entries.erase(gone, entries.end());
}

/// Calls `call` with each listener of this type, the front one first, until a call returns true.
template <class Listener, class F>
void Ask(F call) {
    struct Asked {
        Strong<Listener> listener;
        int priority;
        std::vector<std::pair<int, int>> place;
    };
    std::vector<Asked> asked;
    for (const Entry& entry : All().entries) {
        auto* listener = dynamic_cast<Listener*>(entry.listener.Get());
        if (listener && entry.Hears())
            asked.push_back({Strong<Listener>(listener), entry.priority, entry.node ? entry.node->DrawPlace() : decltype(Asked::place)()});
    }
    std::stable_sort(asked.begin(), asked.end(), [](const Asked& a, const Asked& b) {
        return a.priority != b.priority ? a.priority < b.priority : a.place > b.place;  // front first
    });
    for (const Asked& one : asked) {
        const Entry* entry = Find(one.listener);
        if (!entry || !entry->Hears()) continue;  // an earlier listener has removed it, or its node
        const Strong<Node> node(entry->node);
        if (call(*one.listener.Get(), node.Get())) return;
    }
}

template <class F, class... Args>
void CallSafely(F call, Args&&... args) {  // `call` by value, since the listener may replace it during the call
    Velkor::ExceptionCatcher([&] { call(std::forward<Args>(args)...); });
}

Finger* FingerOf(int id) {
    for (Finger& finger : All().fingers) {
        if (finger.touch.id == id) return &finger;
    }
    return nullptr;
}

bool Holds(const Finger& finger, const Object* listener) {
    return std::any_of(finger.claims.begin(), finger.claims.end(), [=](const Claim& claim) { return claim.listener == listener; });
}

bool HoldsAny(const TouchListener& listener) {
    const auto& fingers = All().fingers;
    return std::any_of(fingers.begin(), fingers.end(), [&](const Finger& finger) { return Holds(finger, &listener); });
}

bool IsInside(const Node* node, const Node* around) {
    while (node && node != around) node = node->Parent();
    return node && around;
}

/// True if the node is inside a list that a finger scrolls: other fingers can't press anything there.
bool LiesInScrolling(const Node* node) {
    const auto& fingers = All().fingers;
    return std::any_of(fingers.begin(), fingers.end(),
                       [=](const Finger& finger) { return finger.scrolls != node && IsInside(node, finger.scrolls); });
}

/// False if the listener was removed or its node left the scene while it held the touch.
bool StillHears(const Claim& claim) {
    const Entry* entry = Find(claim.listener);
    return entry && entry->Hears();
}

void Tell(const Claim& claim, Touch touch, Callback<void(Touch&)> TouchListener::* what) {
    const Strong<Node> node(claim.node.Get());
    touch.listening = node;
    CallSafely(claim.listener.Get()->*what, touch);
}

/// Cancels a resting finger's touch for a steady listener, so that the listener can take a new one. Otherwise a thumb that rests on the
/// screen would block it. The new touch must be on the listener's node, unless the listener swallows touches. Returns false if the finger
/// keeps the listener.
bool FreeFromResting(const TouchListener& listener, bool isOnNode) {
    const auto finger = std::ranges::find_if(All().fingers, [&](const Finger& each) { return Holds(each, &listener); });
    if (!listener.steady || !(isOnNode || listener.swallows) || !finger->Rests()) return false;
    const auto held = std::ranges::find(finger->claims, &listener, [](const Claim& each) { return each.listener.Get(); });
    const Claim claim = *held;
    finger->claims.erase(held);
    Tell(claim, finger->SeenBy(listener), &TouchListener::cancelled);
    return true;
}

/// Called before listeners are offered a new touch. Cancels the touches of other fingers that rest on a list without having scrolled it.
/// From then on, these fingers can only scroll, not tap.
void FreeLists() {
    std::vector<std::pair<Claim, Touch>> freed;
    for (Finger& finger : All().fingers) {
        const auto isList = [](const Claim& claim) { return claim.listener->scrolls; };
        const auto zooms = [](const Claim& claim) { return claim.listener->scrolls && claim.listener->claimsSeveral; };
        if (finger.scrolls || !finger.Rests() || std::ranges::none_of(finger.claims, isList)) continue;
        if (std::ranges::any_of(finger.claims, zooms)) continue;  // the new finger may be the second one of a pinch
        finger.isHeldBack = finger.onlyScrolls = true;
        for (const Claim& claim : std::exchange(finger.claims, {})) freed.emplace_back(claim, finger.SeenBy(*claim.listener));
    }
    for (const auto& [claim, touch] : freed) Tell(claim, touch, &TouchListener::cancelled);
}

/// Ends the touch for all listeners that have claimed it.
void Finish(int id, Callback<void(Touch&)> TouchListener::* how) {
    Finger* found = FingerOf(id);
    if (!found) return;
    const Finger finger = std::move(*found);
    All().fingers.erase(All().fingers.begin() + (found - All().fingers.data()));
    for (const Claim& claim : finger.claims)
        Tell(claim, finger.SeenBy(*claim.listener), StillHears(claim) ? how : &TouchListener::cancelled);
}

/// Cancels the touches of listeners that were removed, or whose nodes left the scene, while they held them.
void CancelForgotten() {
    std::vector<std::pair<Claim, Touch>> forgotten;
    for (Finger& finger : All().fingers) {
        std::erase_if(finger.claims, [&](const Claim& claim) {
            if (StillHears(claim)) return false;
            forgotten.emplace_back(claim, finger.touch);
            return true;
        });
    }
    for (const auto& [claim, touch] : forgotten) Tell(claim, touch, &TouchListener::cancelled);
}

/// True for the second half of a double tap if the covers at `world` have changed since the first half: the player meant to tap what was
/// there before.
bool IsMeantForThem(Vec2 world, const std::vector<unsigned>& covers) {
    constexpr float kFarthest = 60;
    const auto& last = All().lastTap;
    return last && Loop::SeenTime() < last->time + kLongestPause && world.Distance(last->place) < kFarthest && covers != last->covers;
}

void AskWhoClaims(int id, Touch touch) {
    const bool onlyScrolls = FingerOf(id)->onlyScrolls;
    FreeLists();
    bool swallowed = false;
    Strong<Node> swallower;
    Ask<TouchListener>([&](TouchListener& listener, Node* node) {
        if (onlyScrolls && !listener.scrolls) return false;
        if (swallowed && !(listener.scrolls && IsInside(swallower, node))) return false;
        if (LiesInScrolling(node) || (!listener.scrolls && ScrollView::IsFlying(node))) return false;
        if (!listener.claimsSeveral && HoldsAny(listener)) {
            const bool isOnNode = !node || Rect({}, node->ContentSize()).Contains(node->WorldToNode(touch.location));
            // A visible listener that swallows touches also blocks the touches that it can't take itself.
            if (!FreeFromResting(listener, isOnNode)) return listener.swallows && isOnNode && (!node || node->IsWholeChainVisible());
        }
        touch.listening = node;
        // If the finger can only scroll, name the list itself as the swallower. The list then doesn't treat the touch
        // as a tap.
        touch.swallower = onlyScrolls ? node : swallower.Get();
        const auto began = listener.began;
        bool claimed = false;
        Velkor::ExceptionCatcher([&] { claimed = began(touch); });
        const Claim claim{Strong<TouchListener>(&listener), Weak<Node>(node)};
        Finger* finger = FingerOf(id);
        if (!finger) {  // all touches were cancelled meanwhile
            if (claimed) Tell(claim, touch, &TouchListener::cancelled);
            return true;
        }
        if (claimed) finger->claims.push_back(claim);
        if (!claimed || !listener.swallows) return false;
        swallowed = true;
        swallower = node;
        return !node;  // continue with the lists around the node; a listener without a node has none
    });
}

/// Thumbs may rest on the black bars beside the design area, so touches there are ignored. But a narrow rim of them counts, for players
/// who just miss a button at the edge.
bool IsTouchable(Vec2 world) {
    constexpr float kRim = 12;
    const Size area = Screen::DesignSize();
    return Rect(-kRim, -kRim, area.width + 2 * kRim, area.height + 2 * kRim).Contains(world);
}

void Begin(int id, Vec2 world, const std::vector<unsigned>& seen) {
    Finish(id, &TouchListener::cancelled);  // in case the end of the finger's last touch was never reported
    if (!IsTouchable(world)) return;
    Touch touch;
    touch.id = id;
    touch.location = touch.previous = touch.start = world;
    const std::vector<unsigned> covers = Covers::At(world);
    const bool hasBeenCovered = !std::ranges::includes(seen, covers);  // true if a cover has appeared while the touch waited
    const bool isHeldBack = hasBeenCovered || IsMeantForThem(world, covers) || Loop::SeenTime() < All().noTapsUntil;
    All().fingers.push_back({touch, covers, isHeldBack});
    if (!isHeldBack) AskWhoClaims(id, touch);
}

void Move(int id, Vec2 world) {
    constexpr float kDragBegins = 30;  // points; in a quick tap, the finger slips by less
    Finger* finger = FingerOf(id);
    if (!finger || (finger->isHeldBack && world.Distance(finger->touch.start) < kDragBegins)) return;
    if (std::exchange(finger->isHeldBack, false)) AskWhoClaims(id, finger->touch);
    finger = FingerOf(id);
    if (!finger) return;
    finger->GoTo(world);
    const Finger now = *finger;
    for (const Claim& claim : now.claims) {
        finger = FingerOf(id);
        if (!finger) return;
        const bool counts = now.hasMoved || !claim.listener->steady;
        // An earlier listener of this loop may have taken the touch over, so that this one no longer holds it.
        if (counts && Holds(*finger, claim.listener) && StillHears(claim)) Tell(claim, now.touch, &TouchListener::moved);
    }
}

void End(int id, Vec2 world, Callback<void(Touch&)> TouchListener::* how) {
    if (Finger* finger = FingerOf(id)) {
        finger->GoTo(world);
        if (!finger->isHeldBack) All().lastTap = {world, Loop::SeenTime(), finger->covers};
    }
    Finish(id, how);
}

/// Queues an event: the next input step calls this callback of every listener of the type.
template <class Listener, class... Args>
void Report(Callback<void(Args...)> Listener::* what, const std::type_identity_t<std::decay_t<Args>>&... args) {
    All().reported.push_back({[=] {
        Ask<Listener>([&](Listener& listener, Node*) {
            CallSafely(listener.*what, args...);
            return false;
        });
    }});
}

template <class Listener>
Listener* MakeListener() {
    auto* listener = new Listener;
    listener->ReleaseLater();
    return listener;
}

}

TouchListener* TouchListener::Create() { return MakeListener<TouchListener>(); }
MouseListener* MouseListener::Create() { return MakeListener<MouseListener>(); }
KeyListener* KeyListener::Create() { return MakeListener<KeyListener>(); }
TiltListener* TiltListener::Create() { return MakeListener<TiltListener>(); }

Vec2 Touch::LocationIn(const Node& node) const { return node.WorldToNode(location); }

void Input::Add(InputListener* listener, Node* node) {
    const Strong<InputListener> keep(listener);
    Remove(listener);
    node->m_listens = true;
    All().entries.push_back({keep, node, 0});
}

void Input::Add(InputListener* listener, int priority) {
    const Strong<InputListener> keep(listener);
    Remove(listener);
    All().entries.push_back({keep, nullptr, priority});
}

void Input::Remove(Object* listener) {
    RemoveIf([=](const Entry& entry) { return entry.listener == listener; });
}

void Input::RemoveAll(const Node* node) {
    RemoveIf([=](const Entry& entry) { return entry.node == node; });
}

void Input::CleanUp(const Node* node) {
    RemoveIf([=](const Entry& entry) { return entry.node == node && !entry.listener->staysWithNode; });
}

void Input::CancelTouches() {
    while (!All().fingers.empty()) Finish(All().fingers.front().touch.id, &TouchListener::cancelled);
}

void Input::TakeOver(const Touch& touch) {
    Finger* finger = FingerOf(touch.id);
    if (!finger || !touch.listening) return;
    std::vector<Claim> others;
    std::erase_if(finger->claims, [&](const Claim& claim) {
        const bool isOther = claim.node != touch.listening &&
                             (IsInside(claim.node, touch.listening) || (claim.listener->scrolls && IsInside(touch.listening, claim.node)));
        if (isOther) others.push_back(claim);
        return isOther;
    });
    finger->scrolls = touch.listening;
    const Touch now = finger->touch;
    for (const Claim& claim : others) Tell(claim, now, &TouchListener::cancelled);
}

void Input::RefuseTaps() { All().noTapsUntil = Loop::SeenTime() + kLongestPause; }

bool Input::WantsTilt() {
    const auto& entries = All().entries;
    return std::any_of(entries.begin(), entries.end(),
                       [](const Entry& entry) { return entry.Hears() && dynamic_cast<TiltListener*>(entry.listener.Get()); });
}

void Input::InjectTouch(Phase phase, Vec2 world, int id) {
    const auto tell = [=, seen = Covers::At(world)] {
        switch (phase) {
            case Phase::Began:
                return Begin(id, world, seen);
            case Phase::Moved:
                return Move(id, world);
            case Phase::Ended:
                return End(id, world, &TouchListener::ended);
            case Phase::Cancelled:
                return End(id, world, &TouchListener::cancelled);
        }
    };
    All().reported.push_back({tell, phase, id});
}

void Input::InjectMouse(const MouseEvent& event) {
    All().reported.push_back({[event = MouseEvent(event)]() mutable {
        Ask<MouseListener>([&](MouseListener& listener, Node*) {
            const Callback<void(MouseEvent&)>* calls[] = {&listener.moved, &listener.down, &listener.up, &listener.wheel};
            CallSafely(*calls[event.kind], event);
            return event.stop;
        });
    }});
}

void Input::InjectKey(int code, bool pressed) { Report(pressed ? &KeyListener::pressed : &KeyListener::released, code); }
void Input::InjectText(const std::string& utf8) { Report(&KeyListener::typed, utf8); }
void Input::InjectComposition(const std::string& utf8) { Report(&KeyListener::composing, utf8); }
void Input::InjectTilt(float x, float y, float z) { Report(&TiltListener::tilted, x, y, z); }

void Input::Reset() {
    const auto fingers = std::exchange(All().fingers, {});  // destroyed last, since they may hold the last reference to a node
    const auto reported = std::exchange(All().reported, {});
    All().lastTap.reset();
    All().noTapsUntil = 0;
    RemoveIf([](const Entry& entry) { return !entry.node; });
}

void Input::ForgetReported() { const auto reported = std::exchange(All().reported, {}); }

void Input::Dispatch() {
    bool hasTapped = false, waits = false;
    // Events that are injected during this loop are left for the next frame.
    for (Reported& report : std::exchange(All().reported, {})) {
        // If a touch begins after a tap in the same frame, it waits for the next frame, and so does all that follows: the tap may change
        // what is on the screen. A touch waits only once, or quick taps on a slow phone would fall further and further behind. Fingers that
        // are already down never wait, or their taps would become long presses.
        waits = waits || (hasTapped && report.phase == Phase::Began && !report.hasWaited);
        if (waits && !FingerOf(report.finger)) {
            report.hasWaited = true;
            All().reported.push_back(std::move(report));
            continue;
        }
        hasTapped = hasTapped || report.phase == Phase::Ended;
        report.tell();
    }
    CancelForgotten();
}

}
