/*
 * Steps the outermost tweens once per Run, then sweeps out those that are dead or have become
 * parts of a sequence. Killing only marks a tween, so indexes stay valid while callbacks run, and
 * searches must pass over entries that await the sweep. Run merely notes orphans in _hasOrphans;
 * EndOrphans kills them.
 */
#include "engine/tween/Tweens.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/tween/Sequence.h"

namespace vellicor::engine {

// Callbacks may hold their own tween; letting go of them ends the circle.
Tweens::~Tweens() {
    for (auto tweens = std::move(_tweens); const auto& tween : tweens) tween->Release();
}

void Tweens::Run() {
    const Clock& clock = App().GetClock();
    double scaled = clock.DeltaTime(), unscaled = clock.UnscaledDeltaTime();
    // Tweens added by callbacks wait for the next Run. Access is by index because adding may move
    // the list.
    size_t count = _tweens.size();
    for (size_t i = 0; i < count; ++i) {
        Tween* tween = _tweens[i].get();
        if (tween->_parent || tween->_dead) continue;
        if (tween->IsOrphan()) {
            _hasOrphans = true;
        } else {
            Contain([&] { tween->Step(scaled, unscaled); });
        }
    }
    // Parts live in their sequences.
    size_t kept = 0;
    for (auto& tween : _tweens) {
        if (tween->_parent) {
            tween.reset();
        } else if (tween->_dead) {
            // Live tweens close the gaps in their old order: for live, dead, live the third moves
            // to the second place.
            _ended.push_back(std::move(tween));
        } else if (auto& place = _tweens[kept++]; &place != &tween) {
            place = std::move(tween);
        }
    }
    _tweens.resize(kept);
    if (_ended.empty()) return;
    // Released only after the list is compact, since dropping callbacks can run destructors of
    // what they captured.
    for (auto ended = std::move(_ended); const auto& tween : ended) tween->Release();
    _ended.clear();
}

void Tweens::EndOrphans() {
    _hasOrphans = false;
    for (size_t i = 0; i < _tweens.size(); ++i) {  // grows while it runs
        // The copy holds the tween while its OnKill callbacks run.
        std::shared_ptr<Tween> tween = _tweens[i];
        if (!tween->_dead && !tween->_parent && tween->IsOrphan()) tween->KillNow();
    }
}

void Tweens::EndLinkedTo(const Node* disabled) {
    for (size_t i = 0; i < _tweens.size(); ++i) {
        std::shared_ptr<Tween> tween = _tweens[i];
        if (tween->_endsOnDisable && tween->_link == disabled) tween->Kill();
    }
}

std::vector<std::shared_ptr<Tween>> Tweens::Find(const TweenId& idOrTarget) const {
    std::vector<std::shared_ptr<Tween>> found;
    // An empty id would equal that of every tween without one.
    if (idOrTarget.Empty()) return found;
    for (const auto& tween : _tweens) {
        if (tween->_dead || tween->_parent) continue;
        if (tween->_id == idOrTarget || tween->IsOn(idOrTarget)) found.push_back(tween);
    }
    return found;
}

int Tweens::Count() const {
    return static_cast<int>(std::ranges::count_if(_tweens, [](const auto& t) { return !t->_dead && !t->_parent; }));
}

}  // namespace vellicor::engine
