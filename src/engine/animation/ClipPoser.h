#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/NodeProperty.h"

namespace vellicor::engine {

// Shows clips on a tree of nodes. What a clip has no track for stands as it stood before any of them was shown.
class ClipPoser {
public:
    explicit ClipPoser(Node* root) : _root(root) {}

    // With a weight below 1 the result lies between the pose that was held and the clip's.
    void Show(const std::shared_ptr<const AnimationClip>& clip, float time, float weight = 1);
    void HoldPose();  // remembers what is shown now, to blend from
    void Release();   // everything as it was
    const std::shared_ptr<const AnimationClip>& Shown() const { return _clip; }

private:
    struct Part {
        std::string Node, Name;
        std::unique_ptr<NodeProperty> Property;  // none when there is no such thing here
        float Rest = 0, Held = 0;
        const AnimationTrack* Track = nullptr;  // of the shown clip
    };

    static float Blended(const Part& part, float value, float weight);
    void Bind();
    Part& Find(const AnimationTrack& track);

    Ref<engine::Node> _root;
    std::shared_ptr<const AnimationClip> _clip;
    bool _isBlending = false;
    std::vector<Part> _parts;  // everything that any shown clip drives
};

}  // namespace vellicor::engine
