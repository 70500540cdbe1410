/*
 * Plays tweens and callbacks on one shared timeline. While the sequence is open, items go into
 * _items and stretch _duration; Begin then fixes their playing order in _order. ShowPass converts
 * the time within a pass to a content time, and MoveForwards or MoveBackwards steps there from
 * event to event, while ShowQuietly only adjusts values. _content is the content time shown last,
 * and the first _next entries of _order are the ones whose Begun flag is set.
 */
#include "engine/tween/Sequence.h"

#include <algorithm>
#include <numeric>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/tween/Tweens.h"

namespace vellicor::engine {

// ---- Building ----

Sequence::Pointer Sequence::Make() {
    auto sequence = std::make_shared<Sequence>();
    App().GetTweens().Add(sequence);
    return sequence;
}

// Starts at the end of the whole timeline, not of the item added last. After a part of 1 s and an
// Insert of 0.3 s at 0.2 s, Append starts at 1 s but Join at 0.2 s.
Sequence::Pointer Sequence::Append(const TweenPointer& tween) {
    return Place(_duration, tween);
}

Sequence::Pointer Sequence::Join(const TweenPointer& tween) {
    return Place(_lastStart, tween);
}

Sequence::Pointer Sequence::Insert(float time, const TweenPointer& tween) {
    return Place(ToMicros(time), tween);
}

Sequence::Pointer Sequence::Prepend(const TweenPointer& tween) {
    if (!tween) return Me();
    Take(*tween);
    // Makes room before the part goes in at 0. With 1 s already placed, prepending 0.5 s moves
    // that item to 0.5 s and _duration to 1.5 s.
    Shift(tween->Length());
    return Put({0, tween, {}}, tween->Length());
}

Sequence::Pointer Sequence::AppendInterval(float seconds) {
    RequireOpen();
    // The interval counts as the item added last, so a Join after it starts together with the
    // interval.
    _lastStart = _duration;
    _duration += std::max<Micros>(ToMicros(seconds), 0);
    return Me();
}

Sequence::Pointer Sequence::PrependInterval(float seconds) {
    Shift(std::max<Micros>(ToMicros(seconds), 0));
    _lastStart = 0;
    return Me();
}

Sequence::Pointer Sequence::Place(Micros start, const TweenPointer& tween) {
    if (!tween) return Me();
    // Take has to come before Length, because it can change the number of loops and with it the
    // length.
    Take(*tween);
    return Put({start, tween, {}}, tween->Length());
}

Sequence::Pointer Sequence::PlaceCall(Micros start, TweenCall call) {
    RequireOpen();
    return Put({start, {}, std::move(call)}, 0);
}

void Sequence::Take(Tween& part) {
    RequireOpen();
    // These checks come before any change, so a refused part keeps its state.
    if (part._dead || part._parent || &part == this) {
        throw std::logic_error("a sequence takes tweens that still run and belong to no other");
    }
    // An endless part would leave no end for later items to follow, so it plays once.
    if (part._loops < 0) part._loops = 1;
    part._parent = this;
    part._paused = false;
}

Sequence::Pointer Sequence::Put(Item item, Micros length) {
    _lastStart = item.Start;
    _duration = std::max(_duration, item.Start + length);
    _items.push_back(std::move(item));
    return Me();
}

void Sequence::Shift(Micros by) {
    RequireOpen();
    for (Item& item : _items) item.Start += by;
    _duration += by;
}

// Walks up through the parents, so a nested sequence also closes once a sequence around it has
// started or died.
void Sequence::RequireOpen() const {
    for (const Sequence* sequence = this; sequence; sequence = sequence->_parent) {
        if (sequence->_dead || sequence->_started) {
            throw std::logic_error("a sequence can be extended until its first step");
        }
    }
}

// ---- Playing ----

void Sequence::Begin() {
    if (_order.size() == _items.size()) return;
    // Parts may have been changed after they were placed.
    for (const Item& item : _items) {
        if (item.Part) _duration = std::max(_duration, item.Start + item.Part->Length());
    }
    _order.resize(_items.size());
    std::iota(_order.begin(), _order.end(), 0u);
    // The index in the pair settles equal start times in the order of adding.
    std::ranges::sort(_order, {}, [&](uint32_t i) { return std::pair(_items[i].Start, i); });
}

// Puts the content at one end of the timeline without playing it. At the end every item counts as
// begun, so that MoveBackwards can take them back one by one.
void Sequence::Prepare(bool atEnd) {
    _next = atEnd ? _order.size() : 0;
    _content = atEnd ? _duration : Before;
    for (Item& item : _items) {
        item.Begun = atEnd;
        if (!item.Part) continue;
        item.Part->Forget();
        if (!atEnd) item.Part->Reset(false);
    }
}

// A yoyo pass goes on from the values the last pass left. Other kinds first jump to the end values
// when travelling backwards, or return to the start values when travelling forwards, except that a
// forward incremental pass continues the parts from where they are.
void Sequence::BeginPass(bool backwards) {
    if (_loopKind == LoopKind::Incremental && !backwards) {
        Continue();
    } else if (_loopKind != LoopKind::Yoyo) {
        if (backwards) {
            ShowQuietly(_duration, TweenTravel{*this, _changes});
        } else {
            RestoreStart();
        }
    }
    // Going forwards into the way back of a yoyo gives false != true, so the content begins at its
    // end.
    Prepare(backwards != OnWayBack());
}

void Sequence::Continue() {
    for (const Item& item : _items) {
        if (item.Part) item.Part->Continue();
    }
}

void Sequence::RestoreStart() {
    // In reverse order of start, so that where two parts drive the same value, the one that began
    // first has the last word.
    for (size_t i = _order.size(); i-- > 0;) {
        if (const auto& part = _items[_order[i]].Part) part->Reset(true);
    }
}

void Sequence::ShowPass(Micros within, TweenTravel& travel) {
    Micros to = OnWayBack() ? _duration - within : within;
    // Easing is left out at both ends, which keeps them exact. In between it is clamped, since an
    // overshoot would point outside the timeline.
    if (BendsTime() && within > 0 && within < _duration) {
        double length = static_cast<double>(_duration);
        to = static_cast<Micros>(std::clamp(Eased(static_cast<double>(to) / length), 0.0, 1.0) * length);
    }
    TweenTravel inner = travel;
    // Travelling backwards through the way back of a yoyo plays the content forwards.
    inner.Backwards = travel.Backwards != OnWayBack();
    if (inner.Backwards ? to > _content : to < _content) {
        ShowQuietly(to, inner);  // the easing swings back
    } else if (inner.Backwards) {
        MoveBackwards(to, inner);
    } else {
        MoveForwards(to, inner);
    }
}

// The next moment at which stepping must pause: the start of the next item, or a stop inside a
// part that has begun. Never means that nothing is left to wait for.
Micros Sequence::NextEvent() const {
    Micros next = _next < _order.size() ? _items[_order[_next]].Start : Never;
    for (const Item& item : _items) {
        if (!item.Part || !item.Begun) continue;
        Micros stop = item.Start + item.Part->NextStop();
        if (stop > _content) next = std::min(next, stop);
    }
    return next;
}

Micros Sequence::NextStop() const {
    if (_position < _delay || _position >= Length()) return Tween::NextStop();
    Micros start = _delay + _duration * _pass;
    // Events inside such a pass do not map to the outer time by a plain offset, so only the end of
    // the pass is reported.
    if (OnWayBack() || BendsTime()) return start + _duration;
    return start + std::min(_duration, NextEvent());
}

// From event to event, so that whatever begins or is called finds the values of its own moment.
void Sequence::MoveForwards(Micros to, TweenTravel& travel) {
    while (true) {
        // A frame from 0.1 s to 0.5 s with a callback at 0.2 s takes two rounds: the parts advance
        // to 0.2 s, the callback runs, then the parts go on to 0.5 s. The max keeps _content from
        // moving back.
        _content = std::max(_content, std::min(to, NextEvent()));
        for (const Item& item : _items) {
            if (!item.Part || !item.Begun || item.Part->_position >= item.Part->Length()) continue;
            item.Part->Advance(std::min(_content - item.Start, item.Part->Length()), travel);
            if (travel.Stopped()) return;
        }
        while (_next < _order.size() && _items[_order[_next]].Start <= _content) {
            Item& item = _items[_order[_next++]];
            item.Begun = true;
            if (item.Part) {
                item.Part->Advance(std::min(_content - item.Start, item.Part->Length()), travel);
            } else if (travel.TimedCalls && item.Call) {
                Contain(item.Call);
            }
            if (travel.Stopped()) return;
        }
        if (_content >= to) return;
    }
}

void Sequence::MoveBackwards(Micros to, TweenTravel& travel) {
    while (true) {
        // Stops at the start of the item that began last, so that it is taken back before earlier
        // ones move further.
        Micros last = _next > 0 ? _items[_order[_next - 1]].Start : Before;
        _content = std::min(_content, std::max(to, last));
        for (const Item& item : _items) {
            if (!item.Part || !item.Begun) continue;
            item.Part->Retreat(_content - item.Start, travel);
            if (travel.Stopped()) return;
        }
        // An item that starts exactly at the time reached is taken back too, and its callback runs
        // in this direction as well.
        while (_next > 0 && _items[_order[_next - 1]].Start >= _content) {
            Item& item = _items[_order[--_next]];
            item.Begun = false;
            if (item.Part) {
                item.Part->Reset(false);
            } else if (travel.TimedCalls && item.Call) {
                Contain(item.Call);
            }
            if (travel.Stopped()) return;
        }
        if (_content <= to) return;
    }
}

// Values only: what was called stays called.
void Sequence::ShowQuietly(Micros to, TweenTravel travel) {
    travel.Hooks = travel.TimedCalls = false;
    // _next and the Begun flags stay as they are, so a callback already passed does not run again
    // when the easing swings forwards.
    _content = to;
    // Parts that start after this time go back first, latest first; the parts still under way then
    // write over them.
    for (size_t i = _order.size(); i-- > 0;) {
        const Item& item = _items[_order[i]];
        if (item.Part && item.Begun && item.Start > to) item.Part->Retreat(to - item.Start, travel);
    }
    for (const Item& item : _items) {
        if (!item.Part || !item.Begun || item.Start > to) continue;
        Micros time = std::min(to - item.Start, item.Part->Length());
        if (time < item.Part->_position) {
            item.Part->Retreat(time, travel);
        } else if (time > item.Part->_position) {
            item.Part->Advance(time, travel);
        }
    }
}

// ---- Ending ----

bool Sequence::IsPointless() const {
    if (!_hooks.empty()) return false;
    bool hasParts = false;
    for (const Item& item : _items) {
        if (!item.Part || !item.Part->IsPointless()) return false;
        hasParts = true;
    }
    // A sequence without parts, such as a bare interval, does not count as pointless, nor does one
    // with a callback item.
    return hasParts;
}

void Sequence::KillParts() {
    for (const Item& item : _items) {
        if (item.Part) item.Part->KillNow();
    }
}

void Sequence::Release() {
    Tween::Release();
    for (const Item& item : _items) {
        if (item.Part) item.Part->Release();
    }
    _items.clear();
    _order.clear();
    // MoveBackwards reads _order[_next - 1], so the count must not outlast the emptied list.
    _next = 0;
}

}  // namespace vellicor::engine
