#pragma once

#include "engine/tween/Tween.h"

namespace vellicor::engine {

// Arranges tweens and callbacks on one timeline. Items can be added until its first step.
//
//     Sequence::Make()
//         ->Append(Tween::ScaleTo(_icon, 1.2f, 0.2f))
//         ->Join(Tween::FadeTo(_icon, 1, 0.1f))
//         ->AppendInterval(0.5f)
//         ->AppendCallback(this, &Badge::Shine)
//         ->SetLink(this);
//
// An item's own delay counts as part of its length. A callback sees the values of its own moment, even in a long frame.
class Sequence : public TweenSetters<Sequence, Tween> {
public:
    using Pointer = std::shared_ptr<Sequence>;
    using TweenPointer = std::shared_ptr<Tween>;

    static Pointer Make();

    // Starts the tween when everything added so far has ended. A null tween is ignored.
    Pointer Append(const TweenPointer& tween);
    // Starts the tween together with the item that was added last.
    Pointer Join(const TweenPointer& tween);
    // Starts the tween at a given time. Whatever falls before time 0 counts as already played.
    Pointer Insert(float time, const TweenPointer& tween);
    // Starts the tween at time 0 and delays everything else.
    Pointer Prepend(const TweenPointer& tween);

    Pointer AppendInterval(float seconds);
    Pointer PrependInterval(float seconds);

    template <class... F>
    Pointer AppendCallback(F&&... call) {
        return PlaceCall(_duration, MakeTweenCall(std::forward<F>(call)...));
    }
    template <class... F>
    Pointer JoinCallback(F&&... call) {
        return PlaceCall(_lastStart, MakeTweenCall(std::forward<F>(call)...));
    }
    template <class... F>
    Pointer InsertCallback(float time, F&&... call) {
        return PlaceCall(ToMicros(time), MakeTweenCall(std::forward<F>(call)...));
    }

private:
    struct Item {
        Micros Start = 0;
        std::shared_ptr<Tween> Part;
        TweenCall Call;
        bool Begun = false;
    };

    void Begin() override;
    void ShowPass(Micros within, TweenTravel& travel) override;
    void BeginPass(bool backwards) override;
    void Prepare(bool atEnd) override;
    void RestoreStart() override;
    void Continue() override;
    Micros NextStop() const override;
    bool IsPointless() const override;
    void KillParts() override;
    void Release() override;

    Pointer Me() { return Shared(this); }
    Pointer Place(Micros start, const TweenPointer& tween);
    bool BendsTime() const { return _ease != Ease::Unset && _ease != Ease::Linear; }
    Pointer PlaceCall(Micros start, TweenCall call);
    void Take(Tween& part);
    Pointer Put(Item item, Micros length);
    void Shift(Micros by);
    void RequireOpen() const;

    Micros NextEvent() const;
    void MoveForwards(Micros to, TweenTravel& travel);
    void MoveBackwards(Micros to, TweenTravel& travel);
    void ShowQuietly(Micros to, TweenTravel travel);

    std::vector<Item> _items;      // in the order of adding, which is the order of applying
    std::vector<uint32_t> _order;  // sorted by start time, then by the order of adding
    size_t _next = 0;              // how many items of _order have begun in a forward pass
    Micros _content = Before;
    Micros _lastStart = 0;
};

}  // namespace vellicor::engine
