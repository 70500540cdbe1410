/*
 * Delivers calls bound by name to the components of a node. Invoke tries the target node, while
 * InvokeUpwards climbs from it until some node answers; both log an error if the target exists and
 * nothing answered. SendCall handles SetActive itself, hands other methods to the call targets,
 * and leaves Play and Stop on the remaining components to PlayOrStop.
 */
#include "engine/animation/BoundCall.h"

#include "engine/Log.h"
#include "engine/animation/AuthoredTween.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/audio/AudioSource.h"
#include "engine/drawing/Particles.h"

namespace vellicor::engine {

namespace {

// Returns whether the component answered. Animators and figures pass on the result of their own
// Play, so a clip that a figure lacks counts as unanswered. The other kinds ignore the clip.
bool PlayOrStop(Component* component, bool plays, const std::string& clip) {
    if (auto* animator = dynamic_cast<Animator*>(component)) {
        return plays ? animator->Play(clip) : (animator->Stop(), true);
    }
    if (auto* figure = dynamic_cast<SkeletonGraphic*>(component)) {
        return plays ? figure->SetAnimation(clip, false) : (figure->ClearAnimation(), true);
    }
    if (auto* particles = dynamic_cast<Particles*>(component)) {
        plays ? particles->Play() : particles->Stop();
    } else if (auto* tween = dynamic_cast<AuthoredTween*>(component)) {
        plays ? void(tween->Play()) : tween->Kill();
    } else if (auto* sound = dynamic_cast<AudioSource*>(component)) {
        plays ? sound->Play() : sound->Stop();
    } else {
        return false;
    }
    return true;
}

bool SendCall(Node& node, const BoundCall& call) {
    if (call.Method == "SetActive") {
        // Any text but exactly "false" switches the node on, and so does an empty argument.
        node.SetActive(call.Argument != "false");
        return true;
    }
    bool isAnswered = false, isPlayback = call.Method == "Play" || call.Method == "Stop";
    for (Component* component : node.GetAll<Component>()) {
        // A call made earlier in this loop may have destroyed a later component.
        if (component->IsDestroyed()) continue;
        auto* target = dynamic_cast<ICallTarget*>(component);
        // The loop goes on after an answer, so one Play can start both an animator and a sound of
        // the same node.
        if (target) isAnswered |= target->OnCall(call.Method, call.Argument);
        if (!target && isPlayback) isAnswered |= PlayOrStop(component, call.Method == "Play", call.Argument);
    }
    return isAnswered;
}

void ReportUnanswered(const Node& node, const BoundCall& call) {
    LogError(node.Path() + " can't answer the call " + call.Method + "(" + call.Argument + ")");
}

}  // namespace

void BoundCall::Invoke() const {
    Node* node = Target.Get();
    if (node && !SendCall(*node, *this)) ReportUnanswered(*node, *this);
}

void BoundCall::InvokeUpwards() const {
    for (Node* node = Target.Get(); node; node = node->Parent()) {
        if (SendCall(*node, *this)) return;
    }
    // The calls on the way up may have destroyed the target, so it is looked at again.
    if (Target) ReportUnanswered(*Target, *this);
}

void InvokeAll(std::vector<BoundCall> calls) {
    for (const BoundCall& call : calls) call.Invoke();
}

}  // namespace vellicor::engine
