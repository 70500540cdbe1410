#pragma once

#include <memory>
#include <vector>

namespace vellicor::engine {

class Node;
class Tween;
class TweenId;

// Runs the application's tweens in the order of creation. A tween created during the step starts in the next frame.
class Tweens {
public:
    ~Tweens();

    void Run();
    // Kills the tweens of destroyed objects. It runs after their OnDestroyed, before their memory is freed.
    void EndOrphans();
    bool HasOrphans() const { return _hasOrphans; }  // as the last run found
    void EndLinkedTo(const Node* disabled);

    void Add(std::shared_ptr<Tween> tween) { _tweens.push_back(std::move(tween)); }
    // These find the tweens with an id or on an object, except items of sequences.
    std::vector<std::shared_ptr<Tween>> Find(const TweenId& idOrTarget) const;
    const std::vector<std::shared_ptr<Tween>>& All() const { return _tweens; }
    int Count() const;  // returns the number of running tweens

private:
    std::vector<std::shared_ptr<Tween>> _tweens;
    std::vector<std::shared_ptr<Tween>> _ended;
    bool _hasOrphans = false;
};

}  // namespace vellicor::engine
