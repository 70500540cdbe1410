#pragma once

#include <memory>
#include <vector>

#include "engine/Node.h"
#include "engine/assets/Template.h"

namespace vellicor::engine {
class Particles;
}

namespace vellicor::variants {

// Returns the seconds until the last particle of an effect is gone and its figures have played their first clips.
float EffectLifetime(const Node& effect);
float LastEmissionTime(const Particles& system);

// Reuses the instances of one effect template. An instance that is destroyed with its parent simply leaves the pool.
class EffectPool : public Object {
public:
    // Released instances move under `root`; without one they stay where they were used.
    explicit EffectPool(std::shared_ptr<Template> effect, Node* root = nullptr)
        : _template(std::move(effect)), _root(root) {}

    const Node& Prototype() const { return _template->Prototype(); }

    Node* Acquire(Node* parent);
    static void Play(Node& instance);  // every particle system starts from its beginning
    void PlayAndAutoRelease(Node& instance);
    void Release(Node* instance);  // does nothing for null, or for an instance that is released already
    void Clear();                  // destroys the released instances

private:
    std::shared_ptr<Template> _template;
    Ref<Node> _root;
    std::vector<Ref<Node>> _free;
};

}  // namespace vellicor::variants
