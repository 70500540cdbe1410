#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/NodeProperty.h"

namespace vellicor::engine {

// Applies clips to a tree of nodes. A property for which the clip has no track returns to its original value.
class ClipPoser {
public:
    explicit ClipPoser(Node* root) : _root(root) {}

    // With a weight below 1 the result lies between the pose that was held and the clip's.
    void Show(const std::shared_ptr<const AnimationClip>& clip, float time, float weight = 1);
    void HoldPose();  // remembers what is shown now, to blend from
    void Release();   // restores all original values
    const std::shared_ptr<const AnimationClip>& Shown() const { return _clip; }

private:
    struct Part {
        std::string Node, Name;
        std::unique_ptr<NodeProperty> Property;  // null if the tree has no such property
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
